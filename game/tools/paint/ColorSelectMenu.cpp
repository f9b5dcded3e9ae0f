/*
 * Runs two screens: one to choose a colour, and one with the picker to mix it. Opening the choice
 * stores the lists and the callback, and the screen's onOpen then has Refresh build the swatches.
 * A standard colour is applied at the first click, while a custom one is only selected, for the
 * buttons to apply, edit or delete. New and edited colours come back from the picker's screen, go
 * into the collection, which saves them, and lead to another Refresh.
 */
#include "game/tools/paint/ColorSelectMenu.h"

#include "game/tools/localisation/Loc.h"
#include "game/tools/paint/ColorPalettes.h"
#include "game/tools/paint/ColorPicker.h"
#include "game/tools/paint/ColorSwatchButton.h"
#include "game/tools/ui/Make.h"

COMPONENT(ColorPickerMenu)
COMPONENT(ColorSelectMenu)

// The picker

namespace {
constexpr Place middle{Corner::centre, {0, 0}, {480, 0}};
}

ColorPickerMenu& ColorPickerMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Color Picker Menu");
    Make::Touch(Make::Content(screen)).canBeSelected = false;  // nothing behind it is pressed
    ColorPickerMenu& menu = screen.object().Add<ColorPickerMenu>();
    main = menu;
    menu.menuScreen = screen;
    menu.picker = ColorPicker::AddTo(Make::Content(screen), middle, middle);
    // A screen closed in some other way than by the picker's buttons counts as cancelled. After
    // those buttons the picker is no longer open, and nothing happens here.
    screen.onClose.Add(&menu, [&menu] {
        if (menu.picker->IsOpen()) menu.picker->Close(false);
    });
    return menu;
}

void ColorPickerMenu::Open(const ColorExtended& color, const std::string& confirmText, Picked picked) {
    menuScreen->Open();
    picker->Open(color, confirmText, {}, [this, picked](bool confirmed, const ColorExtended& chosen) {
        // The screen may be what closed the picker, hence the question. It closes before picked is
        // called, so whatever picked does finds the picker's screen gone.
        if (menuScreen->IsOpen()) menuScreen->Close();
        if (confirmed) picked(chosen);
    });
}

// The choice

namespace {
RectTransform& AddGrid(RectTransform& sheet) {
    RectTransform& area = Make::Area(sheet);
    Grid& grid = area.object().Add<Grid>();
    grid.columns = 7;
    grid.cellSize = Vector2(ColorSwatchButton::size);
    grid.spacing = Vector2(Look::gap);
    return area;
}
}

ColorSelectMenu& ColorSelectMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Color Select Menu");
    ColorSelectMenu& menu = screen.object().Add<ColorSelectMenu>();
    main = menu;
    menu.menuScreen = screen;
    RectTransform& sheet = Make::Dialog(screen);
    Make::Text(sheet, Loc::Color, Look::name);
    menu.standardColorsHolder = AddGrid(sheet);
    Make::Divider(sheet);
    menu.customColorsHolder = AddGrid(sheet);
    // This button shares the grid with the custom swatches, but is not among swatches, so Refresh
    // leaves it alive and only moves it.
    menu.addCustomColorButton = Make::Cell(*menu.customColorsHolder);
    menu.addCustomColorButton->object().name = "Create Color";
    Make::Icon(menu.addCustomColorButton->rect(), "plus", 40);
    menu.addCustomColorButton->onClick.Add(&menu, &ColorSelectMenu::AddCustomColor);

    RectTransform& changes = Make::Answers(sheet);
    menu.editButton = Make::Key(changes, "rename");
    menu.editButton->onClick.Add(&menu, &ColorSelectMenu::EditSelected);
    menu.deleteButton = Make::Key(changes, "delete");
    menu.deleteButton->onClick.Add(&menu, &ColorSelectMenu::DeleteSelected);
    for (const Ref<UIButton>& key : {menu.editButton, menu.deleteButton})
        key->object().Get<LayoutItem>()->height = Look::touch;
    RectTransform& answers = Make::Answers(sheet);
    Make::Button(answers, Loc::Cancel).onClick.Add(&screen, [&screen] { screen.Close(); });
    menu.applyButton = Make::Button(answers, Loc::Apply, Make::Main);
    // Reads the selection at the time of the click. Refresh enables the button only with a valid
    // index, so the access stays within the list.
    menu.applyButton->onClick.Add(
        &menu, [&menu] { menu.Choose(menu.menuCustomColors->colors[std::size_t(menu.selectedIndex)]); });
    screen.onOpen.Add(&menu, &ColorSelectMenu::Refresh);
    // AddCustomColor and EditSelected reach the picker through ColorPickerMenu::main, which is set
    // here.
    ColorPickerMenu::AddTo(canvas);
    return menu;
}

void ColorSelectMenu::Open_ForAstronaut(Apply apply) {
    ColorPalettes& palettes = *ColorPalettes::main;
    OpenWith(palettes.standardColors_Astronaut, palettes.customColors_Astronaut, std::move(apply));
}
void ColorSelectMenu::Open_ForParts(Apply apply) {
    ColorPalettes& palettes = *ColorPalettes::main;
    OpenWith(palettes.standardColors_Parts, palettes.customColors_Parts, std::move(apply));
}

// The standard colours are copied, but the custom collection is kept by pointer, so that changes
// reach the palettes; it must outlive its use here. All of this has to be set before the screen
// opens, because Refresh runs on opening.
void ColorSelectMenu::OpenWith(const std::vector<ColorExtended>& standard, CustomColorCollection& custom, Apply apply) {
    menuStandardColors = standard;
    menuCustomColors = &custom;
    onApply = std::move(apply);
    selectedIndex = -1;
    menuScreen->Open();
}

void ColorSelectMenu::Refresh() {
    const int count = int(menuCustomColors->colors.size());
    // An index past the end would otherwise leave the buttons enabled for a colour that isn't
    // there.
    if (selectedIndex >= count) selectedIndex = -1;
    for (const Ref<UIButton>& button : {applyButton, editButton, deleteButton}) button->SetEnabled(selectedIndex >= 0);
    for (const Ref<ColorSwatchButton>& swatch : swatches)
        if (swatch) swatch->object().Destroy();
    swatches.clear();
    for (const ColorExtended& color : menuStandardColors)
        AddSwatch(*standardColorsHolder, color, [this, color] { Choose(color); });
    for (int i = 0; i < count; ++i) {
        // The click keeps a position and not a colour. That works because every change to the list
        // from this menu is followed by a Refresh, which makes new swatches with new positions.
        AddSwatch(*customColorsHolder, menuCustomColors->colors[std::size_t(i)], [this, i] { ToggleSelection(i); });
        swatches.back()->SetSelected(i == selectedIndex);
    }
    // New swatches are added behind the plus button, so it has to move back to the end each time.
    addCustomColorButton->object().SetSiblingIndex(customColorsHolder->object().childCount() - 1);
}

// What a swatch does may be its own end: that waits until the click is over.
void ColorSelectMenu::AddSwatch(RectTransform& grid, const ColorExtended& color, std::function<void()> onClick) {
    ColorSwatchButton& swatch = ColorSwatchButton::AddTo(grid);
    swatch.SetColor(color);
    swatch.button->onClick.Add(this, std::move(onClick));
    swatches.push_back(swatch);
}

// The screen closes first, so that onApply can open another one.
void ColorSelectMenu::Choose(const ColorExtended& color) {
    menuScreen->Close();
    if (onApply) onApply(color);
}

void ColorSelectMenu::ToggleSelection(int index) {
    // A second click on the same swatch takes the selection back. With 2 selected, a click on 2
    // gives -1 and one on 4 gives 4.
    selectedIndex = selectedIndex == index ? -1 : index;
    Refresh();
}

void ColorSelectMenu::AddCustomColor() {
    // Mixing starts from plain white: no saturation, full value, neither smooth nor metal. Add
    // appends, so an existing selection still points to the same colour.
    ColorPickerMenu::main->Open({0, 0, 1, 0, 0}, Loc::Create(), [this](const ColorExtended& color) {
        menuCustomColors->Add(color);
        Refresh();
    });
}

void ColorSelectMenu::EditSelected() {
    // A copy, since the list may change before the player confirms. Replace looks for an exactly
    // equal colour, and this one comes from the list itself.
    const ColorExtended old = menuCustomColors->colors[std::size_t(selectedIndex)];
    ColorPickerMenu::main->Open(old, Loc::Apply(), [this, old](const ColorExtended& color) {
        menuCustomColors->Replace(old, color);
        Refresh();
    });
}

void ColorSelectMenu::DeleteSelected() {
    menuCustomColors->RemoveAt(selectedIndex);
    // Otherwise the colour that moves up into the gap would be selected, and a second click would
    // delete it too.
    selectedIndex = -1;
    Refresh();
}
