// Every widget in every state, to look at and to play with: ./play --scene Widgets
#include "engine/canvas/Canvas.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Shelf.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/dialogs/InfoMenu.h"
#include "game/tools/ui/dialogs/LoadingMenu.h"
#include "game/tools/ui/dialogs/MenuGenerator.h"
#include "game/tools/ui/dialogs/TextInputMenu.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/input/Joystick.h"
#include "game/tools/ui/input/KeyBinding.h"
#include "game/tools/ui/input/KeybindingElement.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "game/tools/ui/widgets/SelectionGroup.h"
#include "game/tools/ui/widgets/TextInputElement.h"

namespace {
// A glass panel with a caption above it. Places are units from the upper left.
RectTransform& Exhibit(RectTransform& sheet, const char* caption, const Rect& place) {
    // The caption takes the 40 units above the place, so rows of exhibits must leave that much
    // room between them.
    TextElement& text = Make::Text(sheet, caption, 22, Look::mist);
    text.rect().Pin(Corner::topLeft, {place.x + 3, place.y - 40}, {600, 40});
    return Make::Panel(sheet, {Corner::topLeft, {place.x, place.y}, place.size()});
}

// Dialogs, opened by the six buttons

void AskForName() { TextInputMenu::Open({.title = Loc::Rename, .confirmText = Loc::Rename, .text = "Moon lander"}); }
void ShowChoices() {
    // Leaves the action of each option unset: this dialog is here for its looks.
    const auto option = [](const char* text, bool enabled = true) {
        return MenuGenerator::Option{.text = text, .enabled = enabled};
    };
    // The two empty entries split the five choices into groups of two, two and one. One choice is
    // disabled to show that state as well.
    MenuGenerator::Open("Retry flight?", {option("Revert to launch"), option("Revert to build"), std::nullopt,
                                          option("Revert 30 seconds"), option("Revert 3 minutes", false), std::nullopt,
                                          option("Cancel")});
}
void ShowHelp() {
    TextPopupMenu::ShowText(
        "<b>Thrust</b> is a measure of how hard a rocket engine can push.\n\n"
        "Under Earth gravity, an engine with 1t of thrust can lift 1t of mass.");
}
void AskToDelete() {
    ConfirmMenu::Open({.text = "Delete world?", .confirmText = Loc::Delete, .purpose = Make::Destroys});
}

Task<> Load() {
    // The task has to be kept, as EndTask needs it to know what to end. Progress stands at 43
    // percent for the whole two seconds, so the bar can be looked at in peace.
    const auto task = LoadingMenu::main->StartTask({.name = "Loading terrain", .progress = [] { return 0.43; }});
    co_await RealSeconds(2);
    LoadingMenu::main->EndTask(task);
}

// Builds the screen and hands it back without opening it; the Launch button from AddButtons does
// that. Only Resume and Load quicksave have an action.
MenuScreen& AddShelf(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Shelf");
    Shelf& shelf = Shelf::New(Make::Content(screen));
    UIButton& resume = shelf.Add("play", "Resume", Make::Main);
    // screen is a reference to the menu itself and not a local object, so the capture stays good
    // after this function returns.
    resume.onClick.Add(&screen, [&] { screen.Close(); });
    shelf.Add("retry", "Retry flight");
    shelf.Add("tracker", "Flight tracker");
    shelf.Add("quicksave", "Create quicksave");
    shelf.Add("quicksave-load", "Load quicksave").onClick.Add([] { LoadingMenu::main->Start(Load()); });
    shelf.Add("build-bay", "Build new rocket");
    shelf.Add("space-centre", "Exit to space centre");
    shelf.Add("settings", "Settings").SetEnabled(false);
    shelf.Add("cheats", "Cheats");
    screen.SelectButton(resume.object());
    return screen;
}

// Left column

void AddButtons(RectTransform& sheet, MenuScreen& shelf) {
    // One row per button: the caption names the state or purpose on show, and open is what a click
    // does.
    const struct {
        const char *caption, *text;
        Make::Purpose purpose;
        std::function<void()> open;
    } buttons[] = {
        {"Button", "Rename", Make::Plain, AskForName},       {"Glow", "Retry", Make::Plain, ShowChoices},
        {"Disabled", "Continue", Make::Plain, AskForName},   {"Main choice", "Save", Make::Main, ShowHelp},
        {"Destroys", "Delete", Make::Destroys, AskToDelete}, {"Burns", "Launch", Make::Burns, [&] { shelf.Open(); }}};
    for (int i = 0; i < 6; ++i) {
        const auto& [caption, text, purpose, open] = buttons[i];
        // Three to a row, 226 wide with a gap of 16. Button 4 is in column 1 of the second row: x
        // = 32 + 242 = 274, y = 219.
        UIButton& button = Make::Button(
            Exhibit(sheet, caption, {32 + (i % 3) * 242.0f, i < 3 ? 54.0f : 219.0f, 226, 116}), text, purpose);
        button.rect().Fill(10);
        button.onClick.Add(open);
        // Calls the handler directly so that the glow shows from the start, although Build gives
        // the real selection to another button.
        if (i == 1) button.OnSelect();
        if (i == 2) button.SetEnabled(false);
    }
}

void AddKeys(RectTransform& sheet) {
    // Keys are 96 wide with a gap of 16, so number 2 starts at 32 + 224 = 256.
    const auto place = [](int number) { return Rect{32 + number * 112.0f, 383, 96, 96}; };
    Make::Key(Exhibit(sheet, "Key", place(0)), "pause");
    UIButton& key = Make::LampKey(Exhibit(sheet, "Off", place(1)), "rcs");
    // The lambda keeps its own copy of the lamp's state between clicks, which is why it is
    // mutable. It begins at false to agree with the unlit key.
    key.onClick.Add([&key, on = false]() mutable { key.SetLamp(on = !on); });
    Make::LampKey(Exhibit(sheet, "On", place(2)), "rcs").SetLamp(true);
    UIButton& glowing = Make::LampKey(Exhibit(sheet, "Glow", place(3)), "rcs");
    glowing.SetLamp(true);
    glowing.OnSelect();
    Make::LampKey(Exhibit(sheet, "Disabled", place(4)), "rcs").SetEnabled(false);
    Make::LampKey(Exhibit(sheet, "Outline", place(5)), "mode-docking").SetOutline(true);
}

void AddValues(RectTransform& sheet) {
    RectTransform& toggles = Exhibit(sheet, "Toggle", {32, 529, 244, 80});
    Make::Toggle(toggles).button->rect().Pin(Corner::left, {10, 0}, {104, 60});
    ToggleButton& on = Make::Toggle(toggles);
    // Pinned to the right edge, the 10 counts inwards, which mirrors the toggle on the left.
    on.button->rect().Pin(Corner::right, {10, 0}, {104, 60});
    on.SetValue(true);
    RectTransform& slider = Make::Area(Exhibit(sheet, "Slider", {292, 529, 436, 80}));
    slider.Fill(10);
    Make::Slider(slider).Set(0.6f);

    RectTransform& options = Exhibit(sheet, "Option selector: at its first option, between", {32, 658, 700, 100});
    // Lets the two selectors share the width of the panel.
    Make::InRow(options).stretchWidth = true;
    Make::Options(options, {"Low", "Medium", "High"});
    // Index 1 is Medium, which has a neighbour on both sides. The selector before it stays at its
    // first option.
    Make::Options(options, {"Low", "Medium", "High"}).Select(1);
}

void AddRows(RectTransform& sheet) {
    RectTransform& panel = Exhibit(sheet, "Rows: drag them, select one", {32, 807, 700, 164});
    RectTransform& frame = Make::Area(panel);
    frame.Fill(10);
    // Four rows of 68 need 272 units, but the frame is only 164 - 20 = 144 high, so there is
    // something to drag.
    RectTransform& list = Make::List(frame);
    SelectionGroup& group = list.object().Add<SelectionGroup>();
    for (const char* name : {"High pass", "Before Moon burn", "Low pass", "On the launch pad"}) {
        UIButton& row = Make::ListRow(list, 68);
        Make::Text(row.rect(), name).rect().Fill(28, 0, 20, 0);
        // A row takes part in the selection only once it is in the group's elements.
        group.elements.push_back(row.rect());
    }
}

// Middle column

void AddBars(RectTransform& sheet) {
    RectTransform& panel = Exhibit(sheet, "Fuel and heat", {778, 54, 260, 176});
    const struct {
        const char* icon;
        float share;
        Colour colour;
    } bars[] = {{"fuel", 0.93f, Look::paper}, {"rcs", 0.7f, Look::paper}, {"temperature", 0.4f, Look::coral}};
    for (int i = 0; i < 3; ++i) {
        Make::Icon(panel, bars[i].icon, 32).rect().Pin(Corner::topLeft, {18, 20 + i * 52.0f}, {32, 32});
        ImageElement& bar = Make::Bar(panel, bars[i].colour);
        // Make::Bar returns the part that fills up, so it is the parent around it that has to be
        // placed. Icon and bar share a middle line: 20 + 16 and 29 + 7 are both 36.
        bar.rect().parent()->Pin(Corner::topLeft, {65, 29 + i * 52.0f}, {178, 14});
        bar.fillAmount = bars[i].share;
    }
}

void AddTexts(RectTransform& sheet) {
    RectTransform& field = Make::Area(Exhibit(sheet, "Text field", {778, 290, 370, 116}));
    field.Fill(10);
    Make::Field(field).backText_Optional = "Moon";
    RectTransform& hint = Exhibit(sheet, "One-time hint", {778, 460, 370, 108});
    ImageElement& icon = Make::Icon(hint, "info", 44);
    icon.rect().Pin(Corner::left, {21, 0}, {44, 44});
    icon.colour = Look::sky;
    Make::Text(hint, "Press to fire the next stage", Look::second).rect().Fill(84, 0, 16, 0);
    // The stick comes back as its own component, so its rectangle is fetched from the object it
    // sits on.
    Make::Stick(sheet).object().Get<RectTransform>()->Pin(Corner::topLeft, {823, 620}, {280, 280});
    RectTransform& keys = Exhibit(sheet, "", {778, 920, 370, 76});
    Make::InRow(keys, 0);
    for (const char* icon : {"warp-slower", "warp-faster", "morning"}) {
        // Only "morning" begins with an m, so the divider comes between the two warp keys and it.
        // Another icon with that first letter would get a divider too.
        if (icon[0] == 'm') Make::Divider(keys);
        Make::Key(keys, icon);
    }
}

// Right column

void AddInfoMenu(RectTransform& sheet) {
    // The height of 0 is only a start: FitToContent sets it from the rows, while width = false
    // keeps the 440 units.
    RectTransform& panel = Exhibit(sheet, "Info menu", {1184, 454, 440, 0});
    Make::InColumn(panel, 0, Look::margin);
    panel.object().Add<FitToContent>().width = false;
    InfoMenu& menu = panel.object().Add<InfoMenu>();
    // Static, because the menu's callbacks read and write these values long after this function
    // has returned.
    static bool isOn = true;
    static float limit = 0.8f;
    menu.Open([&] {
        menu.DrawTitle("Vacuum engine");
        menu.DrawStat(
            "Thrust:", [] { return "14t"; }, false, HelpType::Thrust);
        menu.DrawBullet("+ Burns in space");
        menu.DrawInfo([] { return "No crew airlock!"; }, false, InfoType::Warning);
        menu.DrawCheckbox(
            "Engine On", [] { return isOn; }, [](bool on) { isOn = on; });
        menu.DrawSlider({.label = "Throttle limit", .get = [] { return limit; }, .set = [](float to) { limit = to; }});
    });
}

void AddKeybinding(RectTransform& sheet, MenuScreen& screen) {
    // Static for the same reason: the callback given to Initialize returns a reference to it. Its
    // auto& matters, since plain auto would return a copy and changes would be lost.
    static KeyBinding binding = KeyBinding::WithCtrl(Key::Z);
    RectTransform& panel = Exhibit(sheet, "Key setting", {1640, 454, 128, 96});
    UIButton& button = Make::Touch(Make::Area(panel));
    TextElement& text = Make::Text(button.rect(), "", 18);
    text.align = TextElement::Align::Centre;
    KeybindingElement& row = button.object().Add<KeybindingElement>();
    // Button and text are handed over before Initialize, so that they are there when the row is
    // set up.
    row.button = button;
    row.text = text;
    row.Initialize(
        *screen.holder, []() -> auto& { return binding; });
}

void AddPopup(RectTransform& sheet) {
    RectTransform& popup =
        Exhibit(sheet, "Stabilization popup: a column per axis, a row per sense", {1184, 54, 584, 348});
    const struct {
        const char *icon, *name;
    } modes[] = {{"stabilize", "Auto"},           {"stabilize-off", "None"},    {"maneuver", "Maneuver"},
                 {"target-relative", "Relative"}, {"prograde", "Prograde"},     {"normal", "Normal"},
                 {"radial-in", "Radial In"},      {"target", "Target"},         {"retrograde", "Retrograde"},
                 {"anti-normal", "Anti-Normal"},  {"radial-out", "Radial Out"}, {"anti-target", "Anti-Target"}};
    Grid& grid = popup.object().Add<Grid>();
    // The cells fill the panel: 4 * 133 + 3 * 10.5 + 20 = 583.5 of 584 across, and 3 * 103 + 2 *
    // 9.5 + 20 = 348 down. The twelve modes are listed row by row, so their order decides which
    // column each is in.
    grid.columns = 4;
    grid.cellSize = {133, 103};
    grid.spacing = {10.5f, 9.5f};
    grid.padding = {10, 10, 10, 10};
    SelectionGroup& group = popup.object().Add<SelectionGroup>();
    for (const auto& [icon, name] : modes) {
        UIButton& key = Make::LampKey(popup, icon, name);
        group.elements.push_back(key.rect());
        // Without its first letter the ending fits both Target and Anti-Target. With Maneuver that
        // makes three disabled keys; Relative stays enabled.
        if (std::string_view(name).ends_with("arget") || std::string_view(name) == "Maneuver") key.SetEnabled(false);
    }
}

// All of it is shown, however small: three columns abreast, or on an upright screen two of them below the first.
void Build(Scene& scene) {
    Canvas& canvas = Canvas::New(scene);
    Camera& camera = scene.Add("Camera").Add<Camera>();
    camera.clear = CameraClear::Colour;
    camera.background = Look::Rgb(0x36414B);
    MenuScreen& base = Make::Screen(canvas.rect(), "Widgets");
    // This screen is the scene itself and stays open beneath the dialogs, so it must not hold up
    // the game.
    base.pauseWhileOpen = false;
    scene.Add("Background").Add<ScreenInputs>([&](ScreenInputs& background) { background.owner = base; });
    scene.Add("ScreenManager").Add<ScreenManager>().Initialize(base);
    const bool isUpright = Screen::IsPortrait();
    // The size the board is laid out for, and how often it fits into the canvas each way.
    const Vector2 all = isUpright ? Vector2(1060, 2000) : Vector2(1800, 1012.5f), room = canvas.rect().size() / all;
    RectTransform& board = Make::Area(Make::Content(base));
    board.SetPivot(Corner::topLeft);
    board.Pin(Corner::topLeft, {0, 0}, all);
    // Takes the tighter direction and never enlarges. A wide canvas of 1440 x 1012.5 gives 0.8 and
    // 1, so the board is drawn at 0.8.
    board.transform().SetLocalScale(Double3::one * std::min({room.x, room.y, 1.0f}));
    // Exhibits keep their places from the wide layout. On an upright screen the whole sheet is
    // shifted instead: opposite margins get opposite signs, so it moves without changing size.
    const auto column = [&](Vector2 moved) -> RectTransform& {
        RectTransform& sheet = Make::Area(board);
        if (isUpright) sheet.Fill(moved.x, -moved.y, -moved.x, moved.y);
        return sheet;
    };
    // With these shifts the middle column starts at 778 - 746 = 32 and the right one at 1184 - 740
    // = 444, both 990 lower. The popup then ends at 444 + 584 = 1028, within the 1060 of the
    // upright board.
    RectTransform &left = column({0, 0}), &middle = column({-746, 990}), &right = column({-740, 990});
    AddButtons(left, AddShelf(canvas.rect()));
    AddKeys(left);
    AddValues(left);
    AddRows(left);
    AddBars(middle);
    AddTexts(middle);
    AddPopup(right);
    AddInfoMenu(right);
    AddKeybinding(right, base);
    // The shelf's Load quicksave goes through LoadingMenu::main, so one is made here if there is
    // none yet.
    if (!LoadingMenu::main) LoadingMenu::New(canvas.rect());
    // Has to come after AddButtons. The path depends on the names that the panel and button
    // objects carry, so renaming either breaks this lookup.
    base.SelectButton(left.object().FindPath("Panel/Button")->GetBelow<UIButton>(true)->object());
}

AT_START { Scenes::Register("Widgets", Build); };
}
