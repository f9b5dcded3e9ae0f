// Steering: joystick, roll keys, keyboard and gamepad add up, and go to whoever is flown. Which of the values count
// is up to the rocket's control mode.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/screens/flight/FlightPanel.h"
#include "game/screens/flight/controls/ScreenButtons.h"
#include "game/ships/players/PlayerInputs.h"
#include "game/tools/ui/input/InputAxis.h"

class Joystick;
class RectTransform;
struct KeybindingSettings;

class RocketControlsUI : public FlightPanel {
public:
    static RocketControlsUI& AddTo(RectTransform& hud);

    void SetTarget(Player* player) override;
    void SetEnabled(bool hasControl) override;
    void ProcessInputs() override;

    void ShowModeHolders(Control_Mode mode);  // the keys and sticks of that mode; phones only

private:
    void BuildTouchInputs(RectTransform& hud);
    void BuildDirect(RectTransform& area);
    void BuildDocking(RectTransform& area);
    void BuildAircraft(RectTransform& area);
    void BuildRover(RectTransform& area);
    void BindKeys(const KeybindingSettings& bindings);
    void TellThatThrustersAreOff();

    // On phones; else only keys steer. A group for each mode
    Ref<SceneObject> directModeHolder, dockingModeHolder, aircraftModeHolder, roverModeHolder;
    Ref<Joystick> direct_Joystick, rover_Steering, rover_Forward;
    Axis direct_Roll, docking_Forward, docking_Horizontal, docking_Vertical, docking_Roll, aircraft_Pitch,
        aircraft_Roll;
    Ref<UIButton> docking_SyncVelocity;

    InputAxis directPitch, directTurn, directRoll, dockingForward, dockingHorizontal, dockingVertical, dockingRoll,
        aircraftPitch, aircraftYaw, aircraftRoll, roverSteering, roverForward;
    KeyInput syncVelocity;
    Ref<PlayerInputs> target;
    bool wasShifting = false;  // with a key held that needs thrusters
};
