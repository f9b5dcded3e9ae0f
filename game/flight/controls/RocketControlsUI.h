// Steering: joystick, roll keys, keyboard and gamepad add up, and go to whoever is flown. Which of the values count
// is up to the rocket's control mode.
#pragma once

#include <array>

#include "engine/scene/ComponentType.h"
#include "game/flight/FlightPanel.h"
#include "game/ui/input/InputAxis.h"
#include "game/ui/input/InputSources.h"

class Joystick;
class PlayerInputs;
class RectTransform;
struct KeybindingSettings;

class RocketControlsUI : public FlightPanel {
public:
    static RocketControlsUI& AddTo(RectTransform& hud);

    void SetTarget(Player* player) override;
    void SetEnabled(bool hasControl) override;
    void ProcessInputs() override;

private:
    void BuildTouchInputs(RectTransform& hud);
    void BindKeys(const KeybindingSettings& bindings);

    Ref<Joystick> direct_Joystick;  // on phones; else only keys steer
    Axis direct_Roll;

    InputAxis directPitch, directTurn, directRoll, dockingForward, dockingHorizontal, dockingVertical, dockingRoll,
        aircraftPitch, aircraftYaw, aircraftRoll, roverSteering, roverForward;
    KeyInput syncVelocity;
    Ref<PlayerInputs> target;
};
