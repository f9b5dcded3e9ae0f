/*
 * Decides whether a vessel or astronaut is in the way of a launch from `place`. Both Holds methods
 * measure the distance to an upright line that starts there, while IsUnder looks at the air above
 * it. All go through WayTo, which gives nothing for another planet, and so the answer there is no.
 */
#include "game/ships/saves/LaunchRoom.h"

#include <algorithm>

#include "game/ships/saves/PlayerSaves.h"
#include "game/ships/saves/RocketSave.h"
#include "game/space/planets/Planet.h"
#include "game/space/planets/Planetarium.h"

namespace {
constexpr double besideShips = 5, aroundPeople = 20;  // metres
constexpr double highest = 60;                        // metres that a rocket may reach up
constexpr double underDebris = 300;                   // metres to the side
}

bool LaunchRoom::Holds(const RocketSave& rocket, double worldTime) const {
    return IsNear(rocket.location, worldTime, rocket.reach() + besideShips);
}

bool LaunchRoom::Holds(const Astronaut_EVA_Save& astronaut, double worldTime) const {
    return IsNear(astronaut.location, worldTime, aroundPeople);
}

bool LaunchRoom::IsUnder(const RocketSave& rocket, double worldTime) const {
    const auto way = WayTo(rocket.location, worldTime);
    if (!way) return false;
    const Double3 up = place.normalized();
    const double height = Double3::Dot(*way, up);
    // The space above the line's end, up to the planet's timewarpHeight_Descend and less than 300
    // m to the side.
    return height > highest && height < Planetarium::main->originPlanet->timewarpHeight_Descend &&
           (*way - up * height).IsShorterThan(underDebris);
}

std::optional<Double3> LaunchRoom::WayTo(const LocationSave& other, double worldTime) const {
    if (other.planet != Planetarium::main->originPlanet->name) return {};
    // `place` is fixed to the ground, so the other position is taken in the surface's frame too.
    return other.ToLocation(worldTime).GetPos_TargetRelative(true) - place;
}

bool LaunchRoom::IsNear(const LocationSave& other, double worldTime, double reach) const {
    const auto way = WayTo(other, worldTime);
    const Double3 up = place.normalized();
    // Clamping finds the nearest point of the line from 0 to 60 m up. A ship straight above at 100
    // m is 40 m from it, so with a reach of 10 m plus 5 it isn't near.
    return way && (*way - up * std::clamp(Double3::Dot(*way, up), 0., highest)).IsShorterThan(reach);
}
