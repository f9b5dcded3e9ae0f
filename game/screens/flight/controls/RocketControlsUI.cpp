/*
 * Gathers steering from touch, keyboard and gamepad into one set of axes and hands their values to
 * the flown player's inputs. Touch widgets exist off desktops, one group per control mode, while
 * the key bindings are attached on both. ProcessInputs first updates the axes, then copies them to
 * the target in all four forms at once. SetTarget decides who receives them, and ShowModeHolders
 * which group can be touched.
 */
#include "game/screens/flight/controls/RocketControlsUI.h"

#include "game/screens/flight/controls/DirectionPad.h"
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/input/InputSources.h"
#include "game/tools/ui/input/Joystick.h"

COMPONENT(RocketControlsUI)

RocketControlsUI& RocketControlsUI::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    RocketControlsUI& controls = area.object().Add<RocketControlsUI>();
    if (!Platform::IsPC()) controls.BuildTouchInputs(area);
    // Both sets of bindings feed the same axes, so keyboard and gamepad work side by side without
    // a switch between them.
    controls.BindKeys(Settings::keyboardBindings());
    controls.BindKeys(Settings::controllerBindings());
    return controls;
}

void RocketControlsUI::BuildTouchInputs(RectTransform& hud) {
    // Each mode gets its own full area under a holder, so a single SetActive shows or hides the
    // whole group.
    const auto addHolder = [&](Ref<SceneObject>& holder, void (RocketControlsUI::*build)(RectTransform&)) {
        RectTransform& area = Make::Area(hud);
        holder = area.object();
        (this->*build)(area);
    };
    addHolder(directModeHolder, &RocketControlsUI::BuildDirect);
    addHolder(dockingModeHolder, &RocketControlsUI::BuildDocking);
    addHolder(aircraftModeHolder, &RocketControlsUI::BuildAircraft);
    addHolder(roverModeHolder, &RocketControlsUI::BuildRover);
    // Comes last because ShowModeHolders tests just the first holder and then uses all four.
    ShowModeHolders(Control_Mode::Direct);
}

void RocketControlsUI::BuildDirect(RectTransform& area) {
    Joystick& stick = DirectionPad::AddStick(area, HudPlaces::joystick);
    KeyGroup& roll = KeyGroup::AddTo(area, HudPlaces::roll);
    UIButton &left = roll.Add("roll-left"), &right = roll.Add("roll-right");
    direct_Joystick = stick;
    direct_Roll = {left, right};
    // One stick serves as both arguments: its x turns and its y pitches.
    ScreenButtons::BindJoystick(stick, stick, directTurn, directPitch);
    ScreenButtons::BindAxes({{direct_Roll, &directRoll}});
}

void RocketControlsUI::BuildDocking(RectTransform& area) {
    RectTransform& pad = DirectionPad::AddTo(area);
    // The negative key comes first, matching the order of the fields in Axis. Swapping the two
    // pairs would reverse the steering.
    const auto axis = [&](const char* negative, Vector2 cell, const char* positive, Vector2 otherCell) {
        return Axis{DirectionPad::AddKey(pad, negative, cell), DirectionPad::AddKey(pad, positive, otherCell)};
    };
    // Cells are column, then row, with up in row 0 and down in row 2. The eight axis keys fill the
    // rim of a three by three pad and leave {1, 1}, the centre, for matching velocity.
    docking_Roll = axis("roll-left", {0, 0}, "roll-right", {2, 0});
    docking_Vertical = axis("down", {1, 2}, "up", {1, 0});
    docking_Horizontal = axis("left", {0, 1}, "right", {2, 1});
    docking_Forward = axis("backward", {0, 2}, "forward", {2, 2});
    docking_SyncVelocity = DirectionPad::AddKey(pad, "match-velocity", {1, 1});
    ScreenButtons::BindAxes({{docking_Forward, &dockingForward},
                             {docking_Horizontal, &dockingHorizontal},
                             {docking_Vertical, &dockingVertical},
                             {docking_Roll, &dockingRoll}});
    ScreenButtons::BindToKeys({{docking_SyncVelocity.get(), &syncVelocity}});
}

void RocketControlsUI::BuildAircraft(RectTransform& area) {
    RectTransform& pad = DirectionPad::AddTo(area);
    UIButton &down = DirectionPad::AddKey(pad, "down", {1, 2}), &up = DirectionPad::AddKey(pad, "up", {1, 0});
    UIButton &left = DirectionPad::AddKey(pad, "roll-left", {0, 1}),
             &right = DirectionPad::AddKey(pad, "roll-right", {2, 1});
    aircraft_Pitch = {down, up};
    aircraft_Roll = {left, right};
    ScreenButtons::BindAxes({{aircraft_Pitch, &aircraftPitch}, {aircraft_Roll, &aircraftRoll}});
}

void RocketControlsUI::BuildRover(RectTransform& area) {
    rover_Steering = DirectionPad::AddStick(area, HudPlaces::joystick);
    rover_Forward = DirectionPad::AddStick(area, HudPlaces::driveStick);
    // Steering takes the x of the first stick and driving the y of the second, so the other
    // direction of each stick does nothing here.
    ScreenButtons::BindJoystick(*rover_Steering, *rover_Forward, roverSteering, roverForward);
}

void RocketControlsUI::ShowModeHolders(Control_Mode mode) {
    // Without touch inputs there are no holders, and the call does nothing.
    if (!directModeHolder) return;
    directModeHolder->SetActive(mode == Control_Mode::Direct);
    dockingModeHolder->SetActive(mode == Control_Mode::Docking);
    aircraftModeHolder->SetActive(mode == Control_Mode::Aircraft);
    roverModeHolder->SetActive(mode == Control_Mode::Rover);
}

void RocketControlsUI::BindKeys(const KeybindingSettings& keys) {
    // A binding may feed several axes: roll drives direct, docking and aircraft roll together.
    // That does no harm here, as each axis goes into the input of its own mode.
    InputSources::BindKeysToAxes({{&keys.yaw, &directTurn},
                                  {&keys.pitch, &directPitch},
                                  {&keys.roll, &directRoll},
                                  {&keys.dockingForward, &dockingForward},
                                  {&keys.dockingHorizontal, &dockingHorizontal},
                                  {&keys.dockingVertical, &dockingVertical},
                                  {&keys.roll, &dockingRoll},
                                  {&keys.pitch, &aircraftPitch},
                                  {&keys.yaw, &aircraftYaw},
                                  {&keys.roll, &aircraftRoll},
                                  {&keys.roverSteering, &roverSteering},
                                  {&keys.roverDriving, &roverForward}});
    InputSources::BindKeysToButtons({{&keys.dockingSyncVelocity, &syncVelocity}});
}

void RocketControlsUI::SetTarget(Player* player) {
    // ProcessInputs writes to the current target alone, so whoever is left behind would keep the
    // last docking, aircraft and rover values if they were not cleared here.
    if (target) {
        target->inputAxis_Docking = {};
        target->inputAxis_Aircraft = {};
        target->inputAxis_Rover = {};
    }
    // A player may come without inputs; then the target is null too and ProcessInputs stops after
    // updating the axes.
    target = player ? player->inputs.get() : nullptr;
}

void RocketControlsUI::SetEnabled(bool hasControl) {
    // BuildTouchInputs makes all the widgets or none, so this one stick stands for the rest.
    if (!direct_Joystick) return;
    for (const auto& stick : {direct_Joystick, rover_Steering, rover_Forward}) stick->SetEnabled(hasControl);
    for (const Axis& axis : {direct_Roll, docking_Forward, docking_Horizontal, docking_Vertical, docking_Roll,
                             aircraft_Pitch, aircraft_Roll})
        axis.SetEnabled(hasControl);
    docking_SyncVelocity->SetEnabled(hasControl);
}

void RocketControlsUI::ProcessInputs() {
    // The axes and the key are updated even without a target, so that they are current when one is
    // set. The copies below read these results and must stay after the loop.
    for (InputAxis* axis :
         {&directPitch, &directTurn, &directRoll, &dockingForward, &dockingHorizontal, &dockingVertical, &dockingRoll,
          &aircraftPitch, &aircraftYaw, &aircraftRoll, &roverSteering, &roverForward})
        axis->UpdateValue();
    syncVelocity.UpdateValue();
    if (!target) return;
    target->inputAxis_Direct = {{directTurn, directPitch}, directRoll};
    // A gamepad's triggers mean both: then they lift and lower the ship, since ports join at any roll.
    const float roll = dockingVertical == 0 ? dockingRoll : 0;
    // Roll passes only while dockingVertical is exactly 0. With vertical at 0.4 and roll at 0.4,
    // the ship gets 0.4 upwards and no roll.
    target->inputAxis_Docking = {{dockingHorizontal, dockingVertical, dockingForward}, syncVelocity.held, roll};
    target->inputAxis_Aircraft = {aircraftRoll, aircraftYaw, aircraftPitch};
    target->inputAxis_Rover = {roverSteering, roverForward};
    TellThatThrustersAreOff();
}

void RocketControlsUI::TellThatThrustersAreOff() {
    const bool isShifting = target->IsShifting();
    // The exchange stores the new state on every call and returns the old one, so the message
    // comes on the change from not shifting to shifting. A key held for 100 frames tells once;
    // letting go and pressing again tells anew.
    if (std::exchange(wasShifting, isShifting) || !isShifting) return;
    // Asks for the active rocket because the target holds inputs alone, which do not tell of
    // thrusters. Without control the thruster message is left out.
    const Rocket* rocket = PlayerController::ActiveRocket();
    if (rocket && rocket->hasControl && !rocket->throttle.RCSOn()) MsgDrawer::ShowMsg(Loc::RCS_Off());
}
