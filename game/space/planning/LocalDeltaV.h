// A change of speed as a pilot thinks of it: along the flight, and to the sides.
// It keeps its meaning when the orbit changes or the burn moves along it. m/s.
#pragma once

#include "engine/fields/Fields.h"
#include "game/space/orbits/Location.h"

// Directions in the frame of the location they were asked for, each of length 1 or, where there is none, zero.
struct OrbitalFrame {
    Vector3 prograde{0}, normal{0}, radial{0};
    Vector3 toTarget{0};  // only seen from a target
};

struct LocalDeltaV {
    float prograde = 0, normal = 0, radial = 0;

    Vector3 GetWorldDeltaV(const Location& location) const;  // in the planet's space frame
    static LocalDeltaV FromWorldDeltaV(const Vector3& deltaV, const Location& location);
    double magnitude() const;

    static OrbitalFrame GetOrbitalFrame(const Location& location);
    static OrbitalFrame GetOrbitalFrame_TargetRelative(const Location& own, const Location& target);

    bool operator==(const LocalDeltaV&) const = default;
    FIELDS(LocalDeltaV, prograde, normal, radial)
};
