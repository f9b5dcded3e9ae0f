/*
 * Lets the player choose what attitude control holds and keeps the keys in step with what is
 * possible. The choice is stored in the player's inputs, so the menu reads it back from there and
 * shows the right mode after a change of craft. Clicks go through OnModeButtonClicked to
 * SetSAS_Mode, and clicks on disabled keys to a message that gives the reason. OnLateFrame enables
 * and hides keys each frame from the same conditions. Desktops have no popup and no quick keys, so
 * code shared with phones tests for them.
 */
#include "game/screens/flight/controls/StabilizationMenu.h"

#include <algorithm>

#include "game/screens/flight/FlightUI.h"
#include "game/screens/flight/controls/ControlModeSelector.h"
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/ships/players/Player.h"
#include "game/ships/rockets/NoControlMsg.h"
#include "game/space/planets/FlownSpeed.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/Navigation.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(StabilizationMenu)

StabilizationMenu& StabilizationMenu::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    StabilizationMenu& menu = area.object().Add<StabilizationMenu>();
    main = menu;
    if (Platform::IsPC()) menu.BuildGrid(area);
    else menu.BuildKeys(area), menu.BuildPopup(area);
    // Both ways of building create this button through AddModes, so it can be bound only after
    // them.
    menu.targetRelativeButton->onClick.Add(&menu, &StabilizationMenu::ToggleTargetRelative);
    menu.targetRelativeButton->onClickDisabled.Add(&menu, &StabilizationMenu::OnTargetRelativeDisabled);
    menu.SetMenuOpen(false);
    PopupManager::Register(menu);
    return menu;
}

bool StabilizationMenu::IsFor(const Player* shown) const {
    if (!FlightPanel::IsFor(shown)) return false;
    const Control_Mode mode = shown->inputs->control_Mode;
    // Desktops leave out docking alone; phones show the menu in direct and aircraft mode, which
    // leaves out the rover as well.
    return Platform::IsPC() ? mode != Control_Mode::Docking
                            : mode == Control_Mode::Direct || mode == Control_Mode::Aircraft;
}

void StabilizationMenu::SetTarget(Player* next) {
    // A player without inputs counts as none, so the other methods can use player->inputs after
    // testing just the player.
    player = next && next->inputs ? next : nullptr;
    ShowStatus();
}

void StabilizationMenu::SetSAS_Mode(Mode mode, bool showMsg) {
    if (player) player->inputs->sas_Mode = mode;
    ShowStatus();
    if (showMsg) MsgDrawer::ShowMsg(Loc::Sas_Mode().ToString() + ": " + NameOf(mode));
}

std::string StabilizationMenu::NameOf(Mode mode) const {
    if (mode == Mode::Stabilize) return Loc::Auto_Stabilization();
    if (mode == Mode::NoStabilization) return Loc::No_Stabilization();
    // The result of the search is used without a test for the end. This holds because AddModes
    // puts every mode of its table into elements; a mode added to the enum needs a row there too.
    return std::ranges::find(elements, mode, &StabilizationModeButton::mode)->title();
}

void StabilizationMenu::SetMenuOpen(bool open) {
    // There is no popup on desktops; there the call closes nothing and just refreshes the lamps.
    if (popupWindow) popupWindow->object().SetActive(open);
    // Opening this popup closes that of the control modes, so the two do not stand open together.
    if (open && FlightUI::main) FlightUI::main->controlModeDrawer->ClosePopup();
    ShowStatus();
}

bool StabilizationMenu::IsOpen() const { return popupWindow && popupWindow->object().activeSelf(); }

void StabilizationMenu::LetGoOfDirection() {
    if (player) player->inputs->LetGoOfDirection();
    ShowStatus();
}

// Choosing

void StabilizationMenu::BindModeButton(UIButton& button, Mode mode, bool toggle) {
    button.onClick.Add(this, [this, mode, toggle] { OnModeButtonClicked(mode, toggle); });
    button.onClickDisabled.Add(this, [this, mode] { OnModeButtonDisabled(mode); });
}

void StabilizationMenu::OnModeButtonClicked(Mode mode, bool toggle) {
    // Quick keys toggle, popup and grid keys do not. With Prograde held, a tap on its quick key
    // goes back to Stabilize, while a tap on its popup key chooses Prograde again.
    const bool isSecondTap = toggle && player && mode == CurrentMode();
    SetSAS_Mode(isSecondTap ? Mode::Stabilize : mode, true);
    SetMenuOpen(false);
}

void StabilizationMenu::OnModeButtonDisabled(Mode mode) {
    SetMenuOpen(false);
    const std::string refusal = Loc::Cannot_Lock_Sas_Direction();
    // Lack of control is tested first because it disables every mode, whatever else is missing.
    // The target modes come before the test for motion, since they need a target but no speed.
    if (!HasControl()) NoControlMsg::Show();
    else if (mode == Mode::Target || mode == Mode::AntiTarget)
        MsgDrawer::ShowMsg(refusal + ":\n" + Loc::No_Target().ToString());
    else if (!IsMoving()) MsgDrawer::ShowMsg(Loc::Cannot_Lock_While_Stationary());
    else if (mode == Mode::Maneuver) MsgDrawer::ShowMsg(refusal + ":\n" + Loc::No_Maneuver().ToString());
}

// Directions against the target

void StabilizationMenu::ToggleTargetRelative() { SetTargetRelative(!(player && player->inputs->isTargetRelativeSAS)); }

void StabilizationMenu::SetTargetRelative(bool on) {
    if (player) player->inputs->isTargetRelativeSAS = on;
}

void StabilizationMenu::OnTargetRelativeDisabled() {
    HasControl() ? MsgDrawer::ShowMsg(Loc::No_Target_Selected()) : NoControlMsg::Show();
}

// What can be chosen

StabilizationMode StabilizationMenu::CurrentMode() const { return player ? player->inputs->sas_Mode : Mode::Stabilize; }
bool StabilizationMenu::HasControl() const { return player && player->hasControl; }
bool StabilizationMenu::IsMoving() const {
    return player && !player->GetLocation().vel.IsShorterThan(slowestWithDirection);
}
bool StabilizationMenu::HasManeuver() const {
    const Maneuvers* maneuvers = player ? player->GetManeuvers() : nullptr;
    return maneuvers && !maneuvers->maneuvers.empty();
}
bool StabilizationMenu::HasTarget() const { return Navigation::main && Navigation::main->target.Value(); }

bool StabilizationMenu::IsAvailable(Mode mode) const {
    switch (mode) {
        case Mode::Stabilize:
        case Mode::NoStabilization: return HasControl();
        case Mode::Maneuver: return HasControl() && HasManeuver();
        case Mode::Target:
        case Mode::AntiTarget: return HasControl() && HasTarget();
        // The remaining directions follow from the motion, so they need a speed to be defined.
        default: return HasControl() && IsMoving();
    }
}

void StabilizationMenu::OnLateFrame() {
    // The exchange returns whether there was a target last frame and stores whether there is one
    // now. The condition is true just in the frame in which the target goes, and then directions
    // stop being relative to it.
    if (std::exchange(hadTarget, HasTarget()) && !HasTarget()) SetTargetRelative(false);
    const auto enable = [](UIButton& button, bool on) {
        // This runs every frame for each key, so SetEnabled is called only on a change.
        if (button.ButtonEnabled() != on) button.SetEnabled(on);
    };
    for (auto& element : elements) enable(*element.button, IsAvailable(element.mode));
    for (auto& key : quickKeys) enable(*key.button, IsAvailable(key.mode));
    enable(*targetRelativeButton, HasControl() && HasTarget());
    targetRelativeButton->SetLamp(player && player->inputs->isTargetRelativeSAS);
    ShowStatus();
    // Ends here on desktops, where the groups used below were never made.
    if (!openPopupButton) return;
    enable(*openPopupButton, HasControl());
    // Relies on BuildKeys adding the maneuver key first. Another key put before it would be hidden
    // in its place.
    maneuverKeys->Show(*quickKeys[0].button, HasManeuver());
    for (auto& key : quickKeys)
        if (key.mode == Mode::Target || key.mode == Mode::AntiTarget) targetKeys->Show(*key.button, HasTarget());
}
