#include "game/ships/saves/LaunchRoom.h"

#include <algorithm>

#include "game/ships/saves/PlayerSaves.h"
#include "game/ships/saves/RocketSave.h"
#include "game/space/planets/Planet.h"
#include "game/space/planets/Planetarium.h"

namespace {
constexpr double besideShips = 5, aroundPeople = 20;  // metres
constexpr double highest = 300;                       // metres: who hangs or falls there would meet the rocket
}

bool LaunchRoom::Holds(const RocketSave& rocket, double worldTime) const {
    return IsNear(rocket.location, worldTime, rocket.reach() + besideShips);
}

bool LaunchRoom::Holds(const Astronaut_EVA_Save& astronaut, double worldTime) const {
    return IsNear(astronaut.location, worldTime, aroundPeople);
}

bool LaunchRoom::IsNear(const LocationSave& other, double worldTime, double reach) const {
    if (other.planet != Planetarium::main->originPlanet->name) return false;
    const Double3 up = place.normalized(), away = other.ToLocation(worldTime).GetPos_TargetRelative(true) - place;
    return (away - up * std::clamp(Double3::Dot(away, up), 0., highest)).IsShorterThan(reach);
}
