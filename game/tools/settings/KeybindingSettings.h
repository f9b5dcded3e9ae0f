// Which keys and sticks do what. The keyboard and the gamepad each have a set and a file of their own.
#pragma once

#include <array>
#include <span>

#include "game/tools/ui/input/KeyBinding.h"

struct KeybindingSettings {
    using Pair = std::array<KeyBinding, 2>;  // less and more, left and right, back and forward

    Pair cameraZoom;               // by gamepad: its set alone counts
    KeyBinding enableTriggerZoom;  // held meanwhile; building needs none
    Pair saveLoad;                 // by keyboard: its set alone counts

    // Building bay
    KeyBinding selectAll;
    Pair copyPaste;
    KeyBinding duplicate, deleteSelected, undo, redo;
    Pair rotatePart;
    std::array<KeyBinding, 4> flipPart;

    // Rocket
    KeyBinding toggleIgnition;
    Pair adjustThrottle, minMaxThrottle;  // the latter by keyboard: its set alone counts
    KeyBinding activateStage, toggleRCS;
    Pair pitch, yaw, roll;

    // Docking
    Pair dockingForward, dockingHorizontal, dockingVertical;
    KeyBinding dockingSyncVelocity;

    // Rover
    Pair roverSteering, roverDriving;

    // Astronaut
    Pair astronautHorizontal, astronautForward, astronautVertical;
    KeyBinding astronautJump, astronautToggleThrusters, astronautSyncVelocity;

    // Game
    KeyBinding toggleMap;
    Pair timewarp, switchRocket;

    // Developers, keyboard only
    KeyBinding refreshPlanetA, refreshPlanetB;
    Pair freeCameraStrafe, freeCameraForward, freeCameraVertical;

    static const FieldList& Fields();
    template <auto field> std::span<KeyBinding> Of() {  // bindings.Of<&KeybindingSettings::pitch>()
        if constexpr (std::is_same_v<std::remove_reference_t<decltype(this->*field)>, KeyBinding>)
            return {&(this->*field), 1};
        else return this->*field;
    }
    std::vector<KeyBinding> WorkingIn(bool buildingBay) const;  // or everywhere else

    // The second stick, which turns the camera
    static constexpr const char *cameraAxisHorizontal = "Horizontal2", *cameraAxisVertical = "Vertical2";

    static KeybindingSettings Defaults(bool controller);
    static KeybindingSettings Load(bool controller);  // what the file lacks is as by default
    static void Save(const KeybindingSettings& keyboard, const KeybindingSettings& controller);
};
