/*
 * Opens and closes a screen by asking the ScreenManager, which calls back SetOpen and SetClosed to
 * switch the holder and fire the events. A screen opened above another starts nearly transparent,
 * and OnFrame fades it in. OnFrame also closes the top screen on the back button, unless it
 * captures keys or is the base.
 */
#include "game/tools/ui/screens/MenuScreen.h"

#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/ui/screens/ScreenManager.h"

DEFINE_FIELDS(MenuScreen, holder, pauseWhileOpen, capturesKeys, buttonToSelect)
COMPONENT(MenuScreen)

void MenuScreen::Open() {
    ScreenManager::main->OpenScreen(*this);
    if (!holder || ScreenManager::main->StackCount() < 2) return;
    CanvasGroup* group = holder->Get<CanvasGroup>();
    (group ? *group : holder->Add<CanvasGroup>()).opacity = 0.1f;
}

void MenuScreen::Close(CloseMode mode) {
    ScreenManager& manager = *ScreenManager::main;
    if (manager.currentScreen != this) return;
    if (mode == CloseMode::Current) manager.CloseCurrent();
    if (mode == CloseMode::Stack) manager.CloseStack();
}

bool MenuScreen::TakesKeys() const {
    // The key press that opened the screen still counts as down in the same frame, so keys are
    // taken from the next frame on.
    return ScreenManager::main && ScreenManager::main->currentScreen == this && openedFrame != Clock::frame;
}

void MenuScreen::SelectButton(SceneObject& button) { buttonToSelect = button; }

bool MenuScreen::IsOpen() const { return holder && holder->activeSelf(); }

bool MenuScreen::IsBackButtonPressed() {
    if (Input::IsTextEdited()) return false;
    return Input::WentDown(Key::Gamepad0 + 1) || Input::WentDown(Key::Escape);
}

void MenuScreen::OnStart() {
    // A screen that was opened before its OnStart ran stays visible.
    if (holder && !(ScreenManager::main && ScreenManager::main->currentScreen == this)) holder->SetActive(false);
}

void MenuScreen::FadeIn() const {
    constexpr double fadeTime = 0.12;
    CanvasGroup* group = IsOpen() ? holder->Get<CanvasGroup>() : nullptr;
    // Unscaled time, because an open screen may have paused the game. At 0.03 seconds a frame each
    // step adds 0.25, so 0.1 reaches 1 in four frames.
    if (group) group->opacity = std::min(group->opacity + float(Clock::unscaledFrameStep / fadeTime), 1.0f);
}

// The key that opened a screen never closes it.
void MenuScreen::OnFrame() {
    FadeIn();
    if (TakesKeys() && !capturesKeys && ScreenManager::main->StackCount() > 1 && IsBackButtonPressed()) Close();
}

void MenuScreen::SetOpen() {
    openedFrame = Clock::frame;
    if (holder) holder->SetActive(true);
    onOpen();
}

void MenuScreen::SetClosed() {
    // Listeners run while the holder is still active.
    onClose();
    if (holder) holder->SetActive(false);
}
