/*
 * Gathers steering from touch controls, keyboard and gamepad into one set of axes and copies them
 * to the inputs of the flown player. AddTo binds the sources once, when the panel is built; after
 * that ProcessInputs refreshes the axes and hands them on. SetTarget decides who receives them,
 * and with no target they are refreshed but go nowhere.
 */
#include "game/flight/controls/RocketControlsUI.h"

#include "game/flight/controls/KeyGroup.h"
#include "game/settings/Platform.h"
#include "game/settings/Settings.h"
#include "game/ui/input/Joystick.h"
#include "game/world/Player.h"

COMPONENT(RocketControlsUI)

namespace {
void AddMarks(RectTransform& stick) {
    for (const Vector2 side : {Corner::top, Corner::bottom, Corner::left, Corner::right}) {
        RectTransform& mark = Make::Image(stick, Sprite::Disc(), Look::White(0.4f)).rect();
        // The marks at top and bottom stand upright, 4 by 17, and are set in by (0, 15); those at
        // the sides lie flat, 17 by 4, and are set in by (15, 0).
        const bool isUpright = side.x == 0.5f;
        mark.Pin(side, Vector2(!isUpright, isUpright) * 15.0f, isUpright ? Vector2(4, 17) : Vector2(17, 4));
        mark.object().SetSiblingIndex(0);  // below the knob
    }
}
}

RocketControlsUI& RocketControlsUI::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    RocketControlsUI& controls = area.object().Add<RocketControlsUI>();
    // On desktops the joystick reference stays null, which SetEnabled takes as the sign that there
    // is nothing to switch.
    if (!Platform::IsPC()) controls.BuildTouchInputs(area);
    controls.BindKeys(Settings::keyboardBindings());
    controls.BindKeys(Settings::controllerBindings());
    return controls;
}

void RocketControlsUI::BuildTouchInputs(RectTransform& hud) {
    Joystick& stick = Make::Stick(hud);
    stick.object().Get<ImageElement>()->colour.a = 0.46f;  // the largest of all: the world shows through
    AddMarks(*stick.object().Get<RectTransform>());
    const Place& place = HudPlaces::joystick.landscape;
    stick.object().Get<RectTransform>()->Pin(place.corner, place.distance, place.size);
    KeyGroup& roll = KeyGroup::AddTo(hud, HudPlaces::roll);
    UIButton &left = roll.Add("roll-left"), &right = roll.Add("roll-right");
    direct_Joystick = stick;
    direct_Roll = {left, right};
    InputSources::BindJoystick(stick, stick, directTurn, directPitch);
    InputSources::BindButtonAxes({{direct_Roll, &directRoll}});
}

// Runs once for the keyboard and once for the gamepad, on the same axes. One pair of keys may feed
// several: roll goes to the direct, docking and aircraft axes alike, so the choice between them is
// left to the receiver.
void RocketControlsUI::BindKeys(const KeybindingSettings& keys) {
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
    // ProcessInputs writes to the current target alone, so the player left behind would keep its
    // last docking, aircraft and rover values if they weren't cleared here.
    if (target) {
        target->inputAxis_Docking = {};
        target->inputAxis_Aircraft = {};
        target->inputAxis_Rover = {};
    }
    target = player ? player->inputs.get() : nullptr;
}

void RocketControlsUI::SetEnabled(bool hasControl) {
    if (!direct_Joystick) return;
    direct_Joystick->SetEnabled(hasControl);
    direct_Roll.SetEnabled(hasControl);
}

void RocketControlsUI::ProcessInputs() {
    // Refreshed before the target is checked, so the axes keep following their sources while
    // nobody is flown.
    for (InputAxis* axis :
         {&directPitch, &directTurn, &directRoll, &dockingForward, &dockingHorizontal, &dockingVertical, &dockingRoll,
          &aircraftPitch, &aircraftYaw, &aircraftRoll, &roverSteering, &roverForward})
        axis->UpdateValue();
    syncVelocity.UpdateValue();
    if (!target) return;
    // Values are matched by position, and the order differs: turn, pitch, roll for direct, but
    // roll, yaw, pitch for aircraft. As they share one type, the compiler wouldn't notice a swap.
    target->inputAxis_Direct = {{directTurn, directPitch}, directRoll};
    target->inputAxis_Docking = {{dockingHorizontal, dockingVertical, dockingForward}, syncVelocity.held, dockingRoll};
    target->inputAxis_Aircraft = {aircraftRoll, aircraftYaw, aircraftPitch};
    target->inputAxis_Rover = {roverSteering, roverForward};
}
