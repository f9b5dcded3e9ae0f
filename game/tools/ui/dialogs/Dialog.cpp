/*
 * Builds a dialog as a menu screen of its own on the canvas of the main screen manager's scene.
 * New makes it, AddText and AddAnswer fill it, and Open hands it to its screen. OnLateFrame
 * destroys it as soon as the stack no longer holds that screen, so it must be opened before the
 * next late frame.
 */
#include "game/tools/ui/dialogs/Dialog.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Scene.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(Dialog)

namespace {
RectTransform& CanvasOf(Scene& scene) {
    if (SceneObject* canvas = scene.FindRoot("Canvas")) return *canvas->Get<RectTransform>();
    return Canvas::New(scene).rect();
}
}

Dialog& Dialog::New(const std::string& name) {
    // ScreenManager::main must be set here, as it is used without a check.
    MenuScreen& screen = Make::Screen(CanvasOf(ScreenManager::main->object().scene()), name);
    Dialog& dialog = screen.object().Add<Dialog>();
    dialog.screen = screen;
    dialog.column = Make::Dialog(screen);
    dialog.scrolling = Make::List(*dialog.column);
    return dialog;
}

TextElement& Dialog::AddText(const Caption& text, float size) {
    RectTransform& area = Make::Area(list());
    Make::InColumn(area).padding = {Look::margin, 24, Look::margin, 12};
    TextElement& element = Make::Text(area, text, size);
    element.font = Look::textFont;
    element.align = TextElement::Align::Centre;
    return element;
}

UIButton& Dialog::AddAnswer(RectTransform& place, const Caption& text, Make::Purpose purpose, CloseMode closeMode,
                            std::function<void()> action, const std::string& icon) {
    UIButton& button = Make::Button(place, text, purpose, icon);
    button.onClick.Add(this, [this, closeMode, action = std::move(action)] {
        // Closing comes first, so a screen that the action opens isn't there yet when Close runs.
        Close(closeMode);
        if (action) action();
    });
    // The first answer becomes the selected one, unless a button was chosen before.
    if (!screen->buttonToSelect) screen->SelectButton(button.object());
    return button;
}

void Dialog::Open() { screen->Open(); }

void Dialog::OnLateFrame() {
    if (!ScreenManager::main || !ScreenManager::main->StackContains(*screen)) object().Destroy();
}
