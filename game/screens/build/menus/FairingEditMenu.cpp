/*
 * Shows a column of keys beside a selected fairing and applies each press to all the fairings
 * handed to Show. The first of them leads: its profile decides where the keys stand, which of them
 * are shown or lit, and which way a toggle goes. Each key runs its action through UndoManager and
 * then refreshes the menu, because the action may change what the keys should show. Close empties
 * the list, after which UpdateUI does nothing.
 */
#include "game/screens/build/menus/FairingEditMenu.h"

#include "engine/graphics/Camera.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/tools/ui/Make.h"

COMPONENT(FairingEditMenu)

FairingEditMenu& FairingEditMenu::AddTo(RectTransform& bay) {
    RectTransform& panel = Make::Panel(bay, {Corner::centre, {0, 0}, {Look::touch, 0}});
    panel.object().name = "Fairing Menu";
    Make::InColumn(panel, 0);
    // Only the height follows the keys, so it shrinks when some are hidden. The width stays at one
    // key.
    panel.object().Add<FitToContent>().width = false;
    FairingEditMenu& menu = bay.object().Add<FairingEditMenu>();
    // This has to be set before the first AddKey, which puts its key into the holder.
    menu.buttonsHolder = panel;
    menu.addLayerButton = menu.AddKey("plus", false, &FairingEditMenu::AddLayer);
    menu.removeLayerButton = menu.AddKey("minus", false, &FairingEditMenu::RemoveLayer);
    menu.removeConeButton = menu.AddKey("close", false, &FairingEditMenu::RemoveCone);
    menu.sharpEndButton = menu.AddKey("nose-sharp", true, &FairingEditMenu::ToggleSharp);
    menu.roundedEndButton = menu.AddKey("nose-rounded", true, &FairingEditMenu::ToggleRounded);
    menu.toggleInteriorButton = menu.AddKey("interior", true, &FairingEditMenu::ToggleInterior);
    panel.object().SetActive(false);
    return menu;
}

UIButton& FairingEditMenu::AddKey(const std::string& icon, bool isMode, void (FairingEditMenu::*action)()) {
    UIButton& key = isMode ? Make::LampKey(*buttonsHolder, icon) : Make::Key(*buttonsHolder, icon);
    key.object().name = icon;
    key.object().Get<LayoutItem>()->height = Look::touch;
    key.onClick.Add(this, [this, action] {
        // The modules are gathered at the press, not when the key is made, since the selection
        // changes in between. All fairings go into one record, so they are undone together.
        UndoManager::Modules modules;
        for (const Ref<FairingModule>& fairing : fairings) modules.push_back(fairing.get());
        UndoManager::RecordPartChange(modules, [this, action] { (this->*action)(); });
        UpdateUI();
    });
    return key;
}

void FairingEditMenu::Show(const std::vector<FairingModule*>& selected) {
    fairings.assign(selected.begin(), selected.end());
    buttonsHolder->object().SetActive(true);
    UpdateUI();
}

void FairingEditMenu::Close() {
    fairings.clear();
    buttonsHolder->object().SetActive(false);
}

void FairingEditMenu::UpdateUI() {
    // The lead fairing can be gone while the menu is still open.
    if (fairings.empty() || !fairings.front()) return;
    const FairingModule& fairing = *fairings.front();
    const FairingProfile& profile = fairing.profile;
    PlaceBeside(fairing);
    const bool hasNose = profile.coneMode != ConeMode::None;
    const auto show = [](UIButton& key, bool on, bool usable) {
        key.object().SetActive(on);
        // This runs every frame, so SetEnabled is called only when the state really changes.
        if (key.ButtonEnabled() != usable) key.SetEnabled(usable);
    };
    // Layers can be changed only without a nose. With one, both layer keys give way to the key
    // that removes it. At the upper limit, or with a single point left, the key stays visible but
    // cannot be pressed.
    show(*addLayerButton, !hasNose, int(profile.points.size()) < FairingProfile::mostLayers);
    show(*removeLayerButton, !hasNose, profile.points.size() > 1);
    show(*removeConeButton, hasNose, true);
    sharpEndButton->SetOutline(profile.coneMode == ConeMode::Sharp);
    roundedEndButton->SetOutline(profile.coneMode == ConeMode::Rounded);
    toggleInteriorButton->SetOutline(fairing.ShowsInterior());
}

void FairingEditMenu::PlaceBeside(const FairingModule& fairing) {
    const std::vector<Camera*>& cameras = Camera::All();
    if (cameras.empty()) return;
    const Double3 seen = cameras.front()->WorldToScreen(fairing.GetOutwardPosition(-1, 0.5f));
    const Vector2 place = buttonsHolder->parent()->ToLocal({float(seen.x), float(seen.y)});
    // The holder's middle goes half a key and a margin to the left of the point, so the keys do
    // not cover it.
    buttonsHolder->SetLocalPosition({place.x - Look::touch / 2 - Look::margin, place.y});
}

// What the keys do

void FairingEditMenu::AddLayer() {
    // Each fairing uses its own measures: the new point takes over its present top width, and a
    // base radius of 2 passes 1 as the second value.
    for (const Ref<FairingModule>& fairing : fairings)
        fairing->AddPoint(fairing->profile.TopWidth(), 0.5f * fairing->baseRadius);
}

void FairingEditMenu::RemoveLayer() {
    for (const Ref<FairingModule>& fairing : fairings) {
        // The key is enabled by the lead fairing alone, so each copy is checked again here and
        // keeps at least one point.
        if (fairing->profile.points.size() > 1) fairing->profile.points.pop_back();
        fairing->UpdateMeshesAndMass();
    }
}

void FairingEditMenu::SetConeMode(ConeMode mode) {
    for (const Ref<FairingModule>& fairing : fairings) {
        fairing->profile.SetConeMode(mode);
        fairing->UpdateMeshesAndMass();
    }
}

void FairingEditMenu::ToggleConeMode(ConeMode mode) {
    // The lead's mode decides for all. If it is already sharp, pressing sharp removes every nose;
    // if it is rounded, all become sharp.
    SetConeMode(fairings.front()->profile.coneMode == mode ? ConeMode::None : mode);
}
void FairingEditMenu::RemoveCone() { SetConeMode(ConeMode::None); }
void FairingEditMenu::ToggleSharp() { ToggleConeMode(ConeMode::Sharp); }
void FairingEditMenu::ToggleRounded() { ToggleConeMode(ConeMode::Rounded); }

void FairingEditMenu::ToggleInterior() {
    // Read once before the loop, so that all fairings end up in the same state even if they
    // differed before.
    const bool shown = fairings.front()->ShowsInterior();
    for (const Ref<FairingModule>& fairing : fairings) fairing->SetInterior(!shown);
}
