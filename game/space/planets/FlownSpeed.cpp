/*
 * Blends ground speed into space speed by height, then hands the place back with only its velocity
 * changed.
 */
#include "game/space/planets/FlownSpeed.h"

#include <algorithm>

#include "game/space/planets/Planet.h"

namespace {
constexpr double overGround = Planet::surfaceRelative_Threshold, pastStars = 7000;  // metres: up to here, from here on
}

Location AsFlown(const Location& place) {
    const Planet& planet = *place.planet;
    const double share = std::clamp((place.Height() - overGround) / (pastStars - overGround), 0.0, 1.0);
    // Both velocities must be along the same axes before they are mixed, so the one over the
    // ground is turned into the space frame first.
    const Double3 slow = planet.SurfaceToSpace_Pos(place.GetVel_TargetRelative(true), place.time);
    const Double3 flown = slow * (1 - share) + place.GetVel_TargetRelative(false) * share;
    Location told = place;
    told.vel = planet.ToTargetRelative_Pos(false, place.surfaceRelative, flown, place.time);
    return told;
}
