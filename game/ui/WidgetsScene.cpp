// Every widget in every state, to look at and to play with: ./play --scene Widgets
#include "engine/canvas/Canvas.h"
#include "engine/scene/Scene.h"
#include "game/localisation/Loc.h"
#include "game/ui/ConfirmMenu.h"
#include "game/ui/ScreenInputs.h"
#include "game/ui/ScreenManager.h"
#include "game/ui/TextPopupMenu.h"

namespace {
// A glass panel with a caption above it. Places are units from the upper left.
RectTransform& Exhibit(RectTransform& sheet, const char* caption, const Rect& place) {
    // The caption is 40 units high and starts 40 above the panel, so it ends where the panel
    // begins. Places therefore need that much room above them.
    TextElement& text = Make::Text(sheet, caption, 22, Look::mist);
    text.rect().Pin(Corner::topLeft, {place.x + 3, place.y - 40}, {600, 40});
    return Make::Panel(sheet, {Corner::topLeft, {place.x, place.y}, place.size()});
}

// Lays out six buttons in two rows of three. Columns are 242 apart, which is the panel's width of
// 226 and a gap of 16; the fifth button (i = 4) lands at x = 32 + 242 = 274, y = 219.
void AddButtons(RectTransform& sheet) {
    const struct {
        const char *caption, *text;
        Make::Purpose purpose;
    } buttons[] = {{"Button", "Rename", Make::Plain},      {"Glow", "Rename", Make::Plain},
                   {"Disabled", "Rename", Make::Plain},    {"Main choice", "Save", Make::Main},
                   {"Destroys", "Delete", Make::Destroys}, {"Burns", "Launch", Make::Burns}};
    for (int i = 0; i < 6; ++i) {
        const auto& [caption, text, purpose] = buttons[i];
        RectTransform& panel = Exhibit(sheet, caption, {32 + (i % 3) * 242.0f, i < 3 ? 54.0f : 219.0f, 226, 116});
        UIButton& button = Make::Button(panel, text, purpose);
        button.rect().Fill(10);
        // The states go by position in the table above, so reordering its entries means changing
        // these indices too.
        if (i == 1) button.SetGlow(true);
        if (i == 2) button.SetEnabled(false);
        if (i == 4)
            button.onClick.Add([] {
                // Opens a real confirmation, so that the popup can be tried as well; no action is
                // passed for the answer.
                ConfirmMenu::Open({.text = "Delete world?", .confirmText = Loc::Delete, .purpose = Make::Destroys});
            });
    }
}

// Shows a plain key and the states of a lamp key. The panels are 96 wide and 112 apart, which
// leaves 16 between them.
void AddKeys(RectTransform& sheet) {
    Make::Key(Exhibit(sheet, "Key", {32, 383, 96, 96}), "pause");
    Make::LampKey(Exhibit(sheet, "Off", {144, 383, 96, 96}), "rcs");
    Make::LampKey(Exhibit(sheet, "On", {256, 383, 96, 96}), "rcs").SetLamp(true);
    // Lamp and glow are separate children of a button, so both can be lit at once.
    UIButton& glowing = Make::LampKey(Exhibit(sheet, "Glow", {368, 383, 96, 96}), "rcs");
    glowing.SetLamp(true);
    glowing.SetGlow(true);
    Make::LampKey(Exhibit(sheet, "Disabled", {480, 383, 96, 96}), "rcs").SetEnabled(false);
    UIButton& chosen = Make::LampKey(Exhibit(sheet, "Outline", {592, 383, 96, 96}), "mode-docking");
    // The key must have a child of exactly this name, as the result is used directly.
    chosen.object().FindChild("Outline")->SetActive(true);
}

// Shows the widgets that hold a value, then a list with one row selected. Each is set from code to
// the state its caption names.
void AddValues(RectTransform& sheet) {
    RectTransform& toggles = Exhibit(sheet, "Toggle", {32, 529, 244, 80});
    // Two toggles share one panel: 10 + 104 units from either side of its 244 leave 16 between
    // them.
    Make::Toggle(toggles).object().Get<RectTransform>()->Pin(Corner::left, {10, 0}, {104, 60});
    ToggleButton& on = Make::Toggle(toggles);
    on.object().Get<RectTransform>()->Pin(Corner::right, {10, 0}, {104, 60});
    on.SetValue(true, false, false);
    UISlider& slider = Make::Slider(Exhibit(sheet, "Slider", {292, 529, 436, 80}));
    slider.Set(0.6f);

    RectTransform& options = Exhibit(sheet, "Option selector: at its first option, between", {32, 658, 700, 100});
    Make::InRow(options).stretchWidth = true;
    Make::Options(options, {"Low", "Medium", "High"});
    // Index 1 is the middle one of three, so there is an option to go to on both sides.
    Make::Options(options, {"Low", "Medium", "High"}).Select(1);

    RectTransform& list = Exhibit(sheet, "Row, selected row", {32, 807, 700, 164});
    Make::InColumn(list, Look::gap, 10);
    for (const char* name : {"High pass", "Before Moon burn"}) {
        UIButton& row = Make::ListRow(list, 68);
        Make::Text(row.rect(), name).rect().Fill(28, 0, 20, 0);
    }
    // Index 2 is the third child. For it to be the second of the two rows, one child must already
    // be in the panel before them, so a change to what a panel is made of shifts this index.
    list.object().child(2).FindChild("Outline")->SetActive(true);
}

// Builds from the outside in: canvas, base screen, the input reader and screen manager that work
// on that screen, and finally the exhibits on its content sheet.
void Build(Scene& scene) {
    Canvas& canvas = Canvas::New(scene);
    canvas.object().Add<ImageElement>().colour = Look::Rgb(0x36414B);
    MenuScreen& base = Make::Screen(canvas.rect(), "Widgets");
    // A screen that paused the game while open would keep the clock stopped here, since this one
    // is the base.
    base.pauseWhileOpen = false;
    scene.Add("Background").Add<ScreenInputs>().owner = base;
    scene.Add("ScreenManager").Add<ScreenManager>().Initialize(base);
    RectTransform& sheet = Make::Content(base);
    AddButtons(sheet);
    AddKeys(sheet);
    AddValues(sheet);
}

// Registers the scene while statics are initialised, so no other code has to call Build by name.
// The comma expression gives the constant a value whatever Register returns.
[[maybe_unused]] const bool registered = (Scenes::Register("Widgets", Build), true);
}
