/*
 * Gathers touch, keyboard and gamepad into one set of axes and keys, and hands the result to the
 * astronaut as his input. The stick has two axes of its own, while the pad and the bound keys
 * share three others; ProcessInputs adds them up. SetTarget decides who receives the input and
 * listens to his jetpack mode, which swaps the stick for the pad on phones. On desktops the touch
 * parts stay empty, so the methods check for them.
 */
#include "game/screens/flight/controls/AstronautControlsUI.h"

#include "game/screens/flight/controls/DirectionPad.h"
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/tools/core/Platform.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/input/InputSources.h"
#include "game/tools/ui/input/Joystick.h"

COMPONENT(AstronautControlsUI)

AstronautControlsUI& AstronautControlsUI::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    AstronautControlsUI& controls = area.object().Add<AstronautControlsUI>();
    // Must come before BuildKeys, which binds the match-velocity key made here.
    if (!Platform::IsPC()) controls.BuildTouchInputs(area);
    controls.BuildKeys(area);
    controls.BindKeys(Settings::keyboardBindings());
    controls.BindKeys(Settings::controllerBindings());
    return controls;
}

// Building it

void AstronautControlsUI::BuildTouchInputs(RectTransform& hud) {
    RectTransform &walking = Make::Area(hud), &flying = Make::Area(hud);
    groundInterface = walking.object();
    thrustersInterface = flying.object();
    joystick = DirectionPad::AddStick(walking, HudPlaces::joystick);
    ScreenButtons::BindJoystick(*joystick, *joystick, stickX, stickY);

    RectTransform& pad = DirectionPad::AddTo(flying);
    // Cells are column and row from the upper left, so {1, 2} is the middle of the bottom row.
    // Match-velocity takes the centre, and both upper corners stay free.
    const auto axis = [&](const char* negative, Vector2 cell, const char* positive, Vector2 otherCell) {
        return Axis{DirectionPad::AddKey(pad, negative, cell), DirectionPad::AddKey(pad, positive, otherCell)};
    };
    vertical = axis("down", {1, 2}, "up", {1, 0});
    horizontal = axis("left", {0, 1}, "right", {2, 1});
    forward = axis("backward", {0, 2}, "forward", {2, 2});
    syncVelocity = DirectionPad::AddKey(pad, "match-velocity", {1, 1});
    ScreenButtons::BindAxes({{horizontal, &sideways}, {vertical, &upAndDown}, {forward, &ahead}});
}

void AstronautControlsUI::BuildKeys(RectTransform& area) {
    KeyGroup& keys = KeyGroup::AddTo(area, Platform::IsPC() ? HudPlaces::astronautKeys : HudPlaces::roll);
    if (!Platform::IsPC()) jumpButton = keys.Add("jump");
    plantFlagButton = keys.Add("plant-flag");
    rcsToggleButton = keys.AddWithLamp("jetpack");
    // The jump key exists only where the touch inputs were built, so this one check covers both
    // keys.
    if (jumpButton) ScreenButtons::BindToKeys({{jumpButton.get(), &jump}, {syncVelocity.get(), &matchVelocity}});
    ScreenButtons::BindToKeys({{rcsToggleButton.get(), &jetpackToggle}});
    for (auto* tapped : {&plantFlagButton->onClick, &plantFlagButton->onClickDisabled})  // also tells why it can't be
        tapped->Add(this, [] { EVASpawner::TryPlantFlag(); });
}

void AstronautControlsUI::BindKeys(const KeybindingSettings& keys) {
    InputSources::BindKeysToAxes({{&keys.astronautHorizontal, &sideways},
                                  {&keys.astronautForward, &ahead},
                                  {&keys.astronautVertical, &upAndDown}});
    InputSources::BindKeysToButtons({{&keys.astronautJump, &jump},
                                     {&keys.astronautSyncVelocity, &matchVelocity},
                                     {&keys.astronautToggleThrusters, &jetpackToggle}});
}

// Whom it steers

bool AstronautControlsUI::IsFor(const Player* player) const {
    return player && player->Kind() == PlayerType::Astronaut;
}

// Anything but an astronaut, null included, leaves no target.
void AstronautControlsUI::SetTarget(Player* player) {
    if (target) {
        target->OnJetpackModeChanged.Remove(this, &AstronautControlsUI::ShowJetpackMode);
        // Otherwise the astronaut left behind would keep the last push and go on moving.
        target->input = {};
    }
    target = dynamic_cast<Astronaut_EVA*>(player);
    if (target) target->OnJetpackModeChanged.Add(this, &AstronautControlsUI::ShowJetpackMode);
    // The event tells only of changes, so the mode he already has is shown here.
    ShowJetpackMode();
}

void AstronautControlsUI::SetEnabled(bool hasControl) {
    rcsToggleButton->SetEnabled(hasControl);
    // Desktops have no stick, and none of the keys below. The flag key is left out because
    // RunUpdate sets it.
    if (!joystick) return;
    joystick->SetEnabled(hasControl);
    for (const Axis& axis : {horizontal, vertical, forward}) axis.SetEnabled(hasControl);
    ScreenButtons::SetEnabled(hasControl, {jumpButton.get(), syncVelocity.get()});
}

void AstronautControlsUI::ShowJetpackMode() {
    if (!target) return;
    const bool flies = target->State().jetpackMode;
    rcsToggleButton->SetLamp(flies);
    if (!groundInterface) return;
    groundInterface->SetActive(!flies);
    thrustersInterface->SetActive(flies);
}

void AstronautControlsUI::ProcessInputs() {
    // Updated even without a target, so their state keeps up with the keys while nobody is
    // steered.
    for (InputAxis* axis : {&stickX, &stickY, &sideways, &upAndDown, &ahead}) axis->UpdateValue();
    for (KeyInput* key : {&jump, &matchVelocity, &jetpackToggle}) key->UpdateValue();
    if (!target) return;
    // Any push past half way counts in full.
    const Vector3 push(stickX + sideways, upAndDown, stickY + ahead);
    // A stick at 0.6 gives a length of 1, and exactly 0.5 gives none. Ahead and sideways together,
    // {1, 0, 1}, become about {0.71, 0, 0.71}, so diagonals are no faster. The limit also keeps a
    // zero push from being divided by its length.
    const float length = glm::length(push);
    target->input = {length > 0.5f ? push / length : Vector3(0), jump.held, matchVelocity.held};
    // Jump and match-velocity count while held, but the jetpack changes once per press.
    if (!jetpackToggle.down) return;
    target->ToggleJetpackMode();
    ShowJetpackMode();
}

void AstronautControlsUI::RunUpdate() {
    // Whether a flag can be planted may change as he moves, so it is asked on every update.
    if (target) plantFlagButton->SetEnabled(target->CanPlantFlag());
}
