// The room that a launch needs, on the ground and above it. The building bay asks before anybody is taken away from
// there; the flight takes away just those, and whatever would fall there.
#pragma once

#include <optional>

#include "engine/math/Double3.h"

struct Astronaut_EVA_Save;
struct LocationSave;
struct RocketSave;

class LaunchRoom {
public:
    // On the home planet, metres from its centre
    explicit LaunchRoom(const Double3& place) : place(place) {}

    bool Holds(const RocketSave& rocket, double worldTime) const;
    bool Holds(const Astronaut_EVA_Save& astronaut, double worldTime) const;
    bool IsUnder(const RocketSave& rocket, double worldTime) const;  // whatever falls from there may hit the next one

private:
    std::optional<Double3> WayTo(const LocationSave& other, double worldTime) const;  // none: on another planet
    bool IsNear(const LocationSave& other, double worldTime, double reach) const;
    Double3 place;
};
