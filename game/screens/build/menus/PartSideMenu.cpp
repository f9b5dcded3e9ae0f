/*
 * Builds the column of keys and their popups, keeps both in step with the selection, and switches
 * between the sub-menus. A click on a key runs through ToggleSubMenu into SetSubMenu, which closes
 * what is open, reads the selected skins again and opens the wanted sub-menu if CanOpen agrees.
 * UpdateSelectMenu follows a change of selection: it shows the keys that apply, renews their
 * pictures, and closes a sub-menu that the new selection can't support. The painting code shares
 * subMenuState, selectedSkins and onSubMenuClosed with it, so the order of steps in SetSubMenu
 * matters to both.
 */
#include "game/screens/build/menus/PartSideMenu.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/tools/Covers.h"
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/parts/shapes/CoverModule.h"
#include "game/ships/parts/shapes/SkinModule.h"
#include "game/tools/paint/ColorPicker.h"
#include "game/tools/paint/ColorPreviewShader.h"
#include "game/tools/paint/ColorSwatchButton.h"

COMPONENT(PartSideMenu)

namespace {
constexpr HudPlace place{{Corner::topLeft, {344, 20}, {96, 480}}, {Corner::bottomLeft, {232, 20}, {96, 480}}};
// To the right of the keys; upright above them, over the list of parts
constexpr float popupWidth = 440;
// Tied to the place of the keys. In landscape they end at 344 + 96 = 440, so 452 leaves a gap of
// 12; upright they end at 20 + 480 = 500, so 512 leaves the same gap. The height is 0 because the
// content sets it.
constexpr HudPlace popups{{Corner::topLeft, {452, 20}, {popupWidth, 0}},
                          {Corner::bottomLeft, {20, 512}, {popupWidth, 0}}};
constexpr int columns = 4;
}

// Building

PartSideMenu& PartSideMenu::AddTo(RectTransform& bay) {
    PartSideMenu& menu = bay.object().AddChild("Part Side Menu").Add<PartSideMenu>();
    menu.AddKeys(bay);
    menu.AddPopups(bay);
    PopupManager::Register(menu);
    // Comes last because it needs the finished keys. With nothing selected it hides those that
    // have nothing to act on.
    menu.UpdateSelectMenu({});
    return menu;
}

void PartSideMenu::AddKeys(RectTransform& bay) {
    keys = KeyGroup::AddTo(bay, place);
    keys->object().SetSiblingIndex(0);  // the list of categories opens above them
    keys->keyHeight = Look::touch;
    partMenuButton = keys->Add("part-info");
    partMenuButton->onClick.Add(this, [this] { ToggleSubMenu(SideMenuState::PartMenu); });
    crewMenuButton = keys->Add("crew");
    crewMenuButton->onClick.Add(this, [this] { ToggleSubMenu(SideMenuState::CrewMenu); });
    coverToggleButton = keys->Add("cover");
    coverToggleButton->onClick.Add(this, &PartSideMenu::CycleCover);
    patternButton = AddKey("Pattern", SideMenuState::Pattern);
    patternPreview = &Make::Image(patternButton->rect(), Sprite::Box(8), {});
    // The pointer to member tells the painting code which of the two colours a key changes, so one
    // set of functions serves both. Colour 1 must stay at index 0, because UpdateSelectMenu tells
    // the keys apart by their place in the array.
    colorKeys[0] = {&SkinModule::color1, SideMenuState::Color1, AddKey("Color 1", SideMenuState::Color1)};
    colorKeys[1] = {&SkinModule::color2, SideMenuState::Color2, AddKey("Color 2", SideMenuState::Color2)};
    for (ColorKey& key : colorKeys) {
        key.preview = &Make::Image(key.button->rect(), Sprite::Disc(), {});
        // A plain start value; UpdateSelectMenu puts in the real colour once a selected skin uses
        // this slot.
        ColorPreviewShader::ApplyToGraphic(*key.preview, ColorExtended());
    }
    for (ImageElement* picture : {patternPreview.get(), colorKeys[0].preview.get(), colorKeys[1].preview.get()})
        picture->rect().Pin(Corner::centre, {0, 0}, {56, 56});
}

// Its picture shows the paint itself.
UIButton& PartSideMenu::AddKey(const std::string& name, SideMenuState state) {
    UIButton& key = keys->Add("colour");
    key.object().name = name;
    // Hidden, not removed, so that the preview made by the caller can take its place on the key.
    key.object().FindChild("Icon")->SetActive(false);
    key.onClick.Add(this, [this, state] { ToggleSubMenu(state); });
    return key;
}

namespace {
RectTransform& AddPopup(RectTransform& bay) {
    RectTransform& panel = Make::Panel(bay, popups.landscape, popups.portrait);
    Make::InColumn(panel, 12, Look::margin);
    panel.object().Add<FitToContent>().width = false;
    panel.object().SetActive(false);
    return panel;
}

RectTransform& AddGrid(RectTransform& panel) {
    RectTransform& rect = Make::Area(panel);
    Grid& grid = rect.object().Add<Grid>();
    grid.columns = columns;
    grid.cellSize = Vector2(ColorSwatchButton::size);
    // Shares what the four swatches leave of the inner width among the three gaps between them, so
    // that a full row reaches from margin to margin.
    grid.spacing = Vector2((popupWidth - 2 * Look::margin - columns * ColorSwatchButton::size) / (columns - 1));
    return rect;
}
}

void PartSideMenu::AddPopups(RectTransform& bay) {
    // Serves both the part keys and the crew key, so those two menus can't be open side by side.
    partInfoMenu = PartMenu::AddTo(bay, PartMenu::Build);
    texturesMenu = AddPopup(bay);
    texturesHolder = AddGrid(*texturesMenu);
    colorMenu = AddPopup(bay);
    RectTransform& colors = *colorMenu;
    builtInColorsHolder = AddGrid(colors);
    Make::Divider(colors);
    customColorsHolder = AddGrid(colors);
    createButton = Make::Cell(*customColorsHolder);
    createButton->object().name = "Create Color";
    Make::Icon(createButton->rect(), "plus", 40);
    RectTransform& changes = Make::Answers(colors);
    editButton = Make::Cell(changes);
    deleteButton = Make::Cell(changes);
    editButton->object().name = "Edit Color";
    deleteButton->object().name = "Delete Color";
    Make::Icon(editButton->rect(), "rename", 40);
    Make::Icon(deleteButton->rect(), "delete", 40);
    for (const Ref<UIButton>& key : {editButton, deleteButton}) key->object().Add<LayoutItem>().height = 72;
    colorPickerMenu = ColorPicker::AddTo(bay, popups.landscape, popups.portrait);
}

// Selection

std::vector<Part*> PartSideMenu::WithCopies(const std::vector<Part*>& parts) {
    // The given parts stay in front and in order, so the first selected part is still front().
    // Copies follow without duplicates: if A has the copies B and C, and A and B are selected, the
    // result is A, B, C. The loop runs over the given parts and not over this list, since growing
    // it would invalidate the iterators.
    std::vector<Part*> all = parts;
    for (const Part* part : parts)
        for (Part* copy : BuildManager::main->builder->symmetry->GetSymmetricalParts(*part))
            if (std::ranges::find(all, copy) == all.end()) all.push_back(copy);
    return all;
}

std::vector<Part*> PartSideMenu::SelectedWithCopies() {
    return WithCopies(BuildManager::main->builder->selectedParts());
}

std::vector<Ref<SkinModule>> PartSideMenu::SkinsOf(const std::vector<Part*>& parts) {
    std::vector<Ref<SkinModule>> skins;
    for (const Part* part : parts)
        for (SkinModule* skin : part->GetModules<SkinModule>()) skins.push_back(skin);
    return skins;
}

void PartSideMenu::UpdateSelectMenu(const std::vector<Part*>& left) {
    // The copies are included because a preview also reaches them; otherwise they would keep a
    // colour that was only being tried out.
    for (const Ref<SkinModule>& skin : SkinsOf(WithCopies(left))) skin->ApplySkin();
    const std::vector<Part*> parts = SelectedWithCopies();
    selectedSkins = SkinsOf(parts);
    keys->Show(*partMenuButton, !parts.empty());
    keys->Show(*crewMenuButton, SelectedCrew());
    // Judged by the first selected part, which is also the one whose branch CycleCover acts on.
    keys->Show(*coverToggleButton, !parts.empty() && parts.front()->GetModule<CoverModule>());

    // The first skin that passes the test stands for the whole selection in the key's picture.
    // Null means that no skin uses this kind of paint, and the key is hidden.
    const auto first = [&](bool (SkinModule::*uses)() const) {
        const auto found = std::ranges::find_if(selectedSkins, [uses](const auto& skin) { return ((*skin).*uses)(); });
        return found == selectedSkins.end() ? nullptr : found->get();
    };
    const SkinModule* pattern = first(&SkinModule::UsesPatternTexture);
    keys->Show(*patternButton, pattern);
    // Without a texture the key keeps its last picture.
    if (pattern && pattern->patternTexture)
        ColorPreviewShader::ApplyToGraphic(*patternPreview, *pattern->patternTexture);
    for (ColorKey& key : colorKeys) {
        const SkinModule* skin = first(&key == colorKeys ? &SkinModule::UsesColor1 : &SkinModule::UsesColor2);
        keys->Show(*key.button, skin);
        if (skin) ColorPreviewShader::ApplyToGraphic(*key.preview, skin->*key.slot);
    }
    // A sub-menu that still suits the selection stays open, for example the colours when the
    // player goes from one painted part to another.
    if (!CanOpen(subMenuState)) Close();
}

bool PartSideMenu::CanOpen(SideMenuState state) const {
    const auto any = [&](bool (SkinModule::*uses)() const) {
        // Unlike in UpdateSelectMenu, the list may be older here and a skin may be gone, hence the
        // null check.
        return std::ranges::any_of(selectedSkins, [uses](const auto& skin) { return skin && ((*skin).*uses)(); });
    };
    switch (state) {
        case SideMenuState::Closed: return true;
        case SideMenuState::Pattern: return any(&SkinModule::UsesPatternTexture);
        case SideMenuState::Color1: return any(&SkinModule::UsesColor1);
        case SideMenuState::Color2: return any(&SkinModule::UsesColor2);
        case SideMenuState::PartMenu: return !BuildManager::main->builder->selectedParts().empty();
        case SideMenuState::CrewMenu: return SelectedCrew();
    }
    return false;
}

CrewModule* PartSideMenu::SelectedCrew() {
    const std::vector<Part*>& selected = BuildManager::main->builder->selectedParts();
    // Null also when nothing is selected, so the result can serve as a yes or no for the key and
    // for CanOpen.
    return selected.empty() ? nullptr : selected.front()->GetModule<CrewModule>();
}

void PartSideMenu::CycleCover() {
    const PartBuilder& builder = *BuildManager::main->builder;
    if (!builder.selectedParts().empty()) Covers::Toggle(*builder.TryGetBranch(*builder.selectedParts().front()));
}

// Sub-menus

void PartSideMenu::ToggleSubMenu(SideMenuState wanted) {
    // Has to be read first: this menu is a registered popup itself, so closing all popups resets
    // the state. Without the old value, a second click on the same key would open the menu again
    // instead of leaving it closed.
    const SideMenuState before = subMenuState;
    PopupManager::CloseAllPopups();
    SetSubMenu(before == wanted ? SideMenuState::Closed : wanted, -1, false);
}

float PartSideMenu::PaintingReach() const {
    const bool isPainting = subMenuState == SideMenuState::Pattern || subMenuState == SideMenuState::Color1 ||
                            subMenuState == SideMenuState::Color2;
    // In landscape 452 + 440 = 892, upright 20 + 440 = 460. The part and crew menus count as 0.
    return isPainting ? (Screen::IsPortrait() ? popups.portrait : popups.landscape).distance.x + popupWidth : 0;
}

bool PartSideMenu::OnEmptyClick() {
    // With a sub-menu open, the first click on empty space only closes it, and the selection
    // stays; the next click may clear the selection.
    if (subMenuState == SideMenuState::Closed) return true;
    Close();
    return false;
}

// Closing the picker or deciding about a colour may lead back here: then the outer call goes on from what it finds.
void PartSideMenu::SetSubMenu(SideMenuState state, int swatch, bool isRebuild) {
    // Its closing runs the callback from NoticeItsEnd, which sets the state to Closed. That must
    // happen before the new state is written, or it would be overwritten.
    partInfoMenu->Close();
    if (colorPickerMenu->IsOpen()) colorPickerMenu->Close(false);
    // The callback is taken out before it runs, so a nested call can't run it twice. It also has
    // to run before OpenColors, which resets the selectedIndex that it reads.
    if (const auto tell = std::exchange(onSubMenuClosed, {})) tell(isRebuild);
    for (const Ref<RectTransform>& popup : {texturesMenu, colorMenu}) popup->object().SetActive(false);
    // Read after the closing steps and before CanOpen, which judges by this list. A state that the
    // selection can't support ends as Closed, with no outline on any key.
    selectedSkins = SkinsOf(SelectedWithCopies());
    subMenuState = CanOpen(state) ? state : SideMenuState::Closed;
    partMenuButton->SetOutline(subMenuState == SideMenuState::PartMenu);
    crewMenuButton->SetOutline(subMenuState == SideMenuState::CrewMenu);
    if (subMenuState == SideMenuState::PartMenu) OpenPartMenu();
    if (subMenuState == SideMenuState::CrewMenu) OpenCrewMenu();
    patternButton->SetOutline(subMenuState == SideMenuState::Pattern);
    if (subMenuState == SideMenuState::Pattern) OpenPatterns();
    for (ColorKey& key : colorKeys) {
        key.button->SetOutline(subMenuState == key.state);
        // The swatch number matters only here; the other sub-menus ignore it. No more than one key
        // can match the state.
        if (subMenuState == key.state) OpenColors(key, swatch);
    }
}

void PartSideMenu::OpenPartMenu() {
    partInfoMenu->Open(SelectedWithCopies(), false);
    NoticeItsEnd(*partMenuButton);
}

void PartSideMenu::OpenCrewMenu() {
    // Not null here, since SetSubMenu keeps this state only after CanOpen has found a crew module.
    SelectedCrew()->OpenSeatMenu(*partInfoMenu);
    NoticeItsEnd(*crewMenuButton);
}

// It also closes by itself, when one of its parts is gone.
void PartSideMenu::NoticeItsEnd(UIButton& key) {
    // Keeps the state true when the menu goes without SetSubMenu. Otherwise IsOpen would still say
    // yes, and the next click on the key would only close a menu that is no longer there.
    partInfoMenu->menu->onClose.push_back([this, &key] {
        subMenuState = SideMenuState::Closed;
        key.SetOutline(false);
    });
}
