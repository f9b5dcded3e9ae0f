/*
 * Keeps a landmark above its planet's ground; Initialize must set the planet before
 * PositionOnSurface can do anything, and the latter may run again whenever the heights change.
 */
#include "game/space/terrain/heights/Landmark.h"

#include <limits>

#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"

namespace {
constexpr double clearance = 100;  // metres above the ground
}

void Landmark::Initialize(Planet& planet) {
    loc = {std::numeric_limits<double>::quiet_NaN(), &planet, true, {}, {}};
    PositionOnSurface();
}

Location Landmark::GetLocation() const {
    Location now = loc;
    // The stored time is NaN, so the copy needs the present one.
    now.time = TimewarpManager::WorldTime();
    return now;
}

void Landmark::PositionOnSurface() {
    if (!loc.planet) return;
    const Double3 direction =
        AngleAxis(-longitude, Double3::up) * AngleAxis(latitude, Double3::right) * -Double3::forward;
    const HeightSource* ground = loc.planet->hasTerrain ? loc.planet->heightGenerator.get() : nullptr;
    // Ground below the radius counts as 0: at -300 m the landmark still floats 100 m plus
    // extraHeight above the radius.
    const double height = ground ? std::max(ground->GetTerrainHeight(direction), 0.0) : 0;
    loc.pos = direction * (loc.planet->radius + height + clearance + extraHeight);
}
