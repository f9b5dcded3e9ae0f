// What the player asks of whatever is flown. The controls write it every frame, the steering reads it.
#pragma once

#include "engine/scene/ComponentType.h"

enum class Control_Mode { None = -1, Direct, Docking, Aircraft, Rover, Astronaut };

enum class StabilizationMode {
    Stabilize,
    NoStabilization,
    Prograde,
    Retrograde,
    Normal,
    AntiNormal,
    Radial,
    AntiRadial,
    Maneuver,
    Target,
    AntiTarget
};

class PlayerInputs : public Component {
public:
    Control_Mode control_Mode = Control_Mode::Direct;
    StabilizationMode sas_Mode = StabilizationMode::Stabilize;
    bool isTargetRelativeSAS = false;  // directions count against the navigation target
    // Where none can be held, the ship holds still; a plan's waits until there is one again.
    void LetGoOfDirection() {
        if (sas_Mode != StabilizationMode::Maneuver && sas_Mode != StabilizationMode::NoStabilization)
            sas_Mode = StabilizationMode::Stabilize;
    }

    // Sticks, -1 to 1
    struct Direct {
        Vector2 stick{0};
        float roll = 0;
    } inputAxis_Direct;
    struct Docking {
        Vector3 shift{0};
        bool matchVelocity = false;
        float roll = 0;
    } inputAxis_Docking;
    // Docking and spacewalks have keys that light engines and fire stages otherwise: then these don't.
    bool IsMatchingVelocity() const {
        const bool canMatch = control_Mode == Control_Mode::Docking || control_Mode == Control_Mode::Astronaut;
        return canMatch && inputAxis_Docking.matchVelocity;
    }
    bool IsShifting() const {  // by thrusters, if they are on
        const bool isAsked = inputAxis_Docking.matchVelocity || inputAxis_Docking.shift != Vector3(0);
        return control_Mode == Control_Mode::Docking && isAsked;
    }
    bool IsMovingUpOrDown() const { return control_Mode == Control_Mode::Docking && inputAxis_Docking.shift.y != 0; }
    Vector3 inputAxis_Aircraft{0};
    Vector2 inputAxis_Rover{0};
};
