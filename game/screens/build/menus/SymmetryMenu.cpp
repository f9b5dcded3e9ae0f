/*
 * Offers the radial counts and the mirror in a panel and passes the choice to BuildSymmetry. The
 * key opens the panel through Toggle; an option runs Choose, which sets the symmetry, closes the
 * panel and attaches a single selected part again so that its copies follow. The marks aren't set
 * by Choose: ShowChoice listens to onConfigurationChanged, so changes made elsewhere show as well.
 */
#include "game/screens/build/menus/SymmetryMenu.h"

#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildHints.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/tools/ui/Make.h"

COMPONENT(SymmetryMenu)

namespace {
constexpr float padding = 6;
// Sized for four columns and two rows: 4 × 96 + 2 × 6 = 396 leaves 24 for three gaps, and 2 × 96 +
// 2 × 6 = 204 leaves 8 for one.
constexpr Place landscape{Corner::bottomRight, {344, 128}, {420, 212}},
    portrait{Corner::bottomRight, {128, 320}, {420, 212}};

// The name is both the picture and the key in options, so it must be unique: radial 3 gives
// "symmetry-3", while the mirror ignores its count.
std::string IconOf(SymmetryMode mode, int count) {
    return "symmetry-" + (mode == SymmetryMode::Mirror ? "mirror" : std::to_string(count));
}
}

SymmetryMenu& SymmetryMenu::AddTo(RectTransform& bay, UIButton& key, PartBuilder& builder) {
    SymmetryMenu& made = bay.object().AddChild("Symmetry Menu").Add<SymmetryMenu>();
    made.builder = builder;
    made.icon = key.object().FindChild("Icon")->Get<ImageElement>();
    made.menu = Make::Panel(bay, landscape, portrait);
    Grid& grid = Make::Area(*made.menu).object().Add<Grid>();
    grid.object().Get<RectTransform>()->Fill(padding);
    grid.columns = 4;
    grid.cellSize = {96, 96};
    grid.spacing = {Look::gap, Look::gap};
    for (const int count : BuildSymmetry::SymmetryCounts) made.AddOption(SymmetryMode::Radial, count);
    made.AddOption(SymmetryMode::Mirror, 2);
    made.menu->object().SetActive(false);
    key.onClick.Add(&made, &SymmetryMenu::Toggle);
    builder.symmetry->onConfigurationChanged.Add(&made, &SymmetryMenu::ShowChoice);
    PopupManager::Register(made);
    // Needs the builder, the icon and all options in place.
    made.ShowChoice();
    return made;
}

void SymmetryMenu::AddOption(SymmetryMode mode, int count) {
    const std::string name = IconOf(mode, count);
    UIButton& option = Make::LampKey(*menu->object().GetBelow<Grid>(true)->object().Get<RectTransform>(), name);
    option.object().name = name;
    options[name] = option;
    option.onClick.Add(this, [this, mode, count] { Choose(mode, count); });
}

void SymmetryMenu::Choose(SymmetryMode mode, int count) {
    builder->symmetry->SetConfiguration(mode, count, true);
    Close();
    const auto& selected = builder->selectedParts();
    // Null when several parts or none are selected, or when the part isn't in the active build;
    // then only later placements use the new symmetry.
    BuildNode* node = selected.size() == 1 ? builder->build_Holder.TryGetNode(*selected.front()) : nullptr;
    if (const auto connection = node ? BuildSymmetry::TryGetAttachData(*node) : std::nullopt)
        builder->Reattach(*connection);
}

void SymmetryMenu::Toggle() {
    // Read before all popups close, this one among them; otherwise the key could never close its
    // own menu.
    const bool wasOpen = IsOpen();
    PopupManager::CloseAllPopups();
    menu->object().SetActive(!wasOpen);
    if (!wasOpen) BuildHints::OnSymmetryMenuOpened();
}

void SymmetryMenu::Close() { menu->object().SetActive(false); }
bool SymmetryMenu::IsOpen() const { return menu->object().activeSelf(); }

void SymmetryMenu::ShowChoice() {
    const std::string chosen = IconOf(builder->symmetry->mode(), builder->symmetry->SymmetryCount());
    icon->sprite = Sprite::Icon(chosen);
    for (const auto& [name, option] : options) {
        option->SetOutline(name == chosen);
        option->SetLamp(name == chosen);
    }
}
