/*
 * Measures how much steeper the line from focus to eye must get to clear the ground between them.
 * Probes go from the focus towards the eye, and each hill that rises above the line so far lifts
 * it. The answer is the lift in degrees, zero when nothing hides the focus.
 */
#include "game/ships/cameras/HillsInSight.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Rotation.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"

namespace {
constexpr int probes = 16;
constexpr double clearly = 2 * degrees;  // over the crest: more is seen than the tip of a ship

Double3 OverGround(const Double3& inScene) {
    Location place = WorldView::main->viewLocation;
    place.time = TimewarpManager::WorldTime();
    place.pos = WorldView::ToPlanet_Pos(inScene);
    return place.GetPos_TargetRelative(true);
}
}

double DegreesOverHills(const Double3& focus, const Double3& eye) {
    const Planet& planet = *WorldView::main->viewLocation.planet;
    const HeightSource* ground = planet.heightGenerator.get();
    const Double3 from = OverGround(focus), way = OverGround(eye) - from;
    if (!ground || from.magnitude() > planet.radius + ground->maxTerrainHeight) return 0;
    const Double3 up = from.normalized(), ahead = Double3::ProjectOnPlane(way, up).normalized();
    const double length = way.magnitude();
    // An eye in the focus or straight above it has no direction along the ground to probe.
    if (length == 0 || ahead == Double3::zero) return 0;

    // An eye below the horizon counts as level.
    const double chosen = std::max(0.0, std::asin(std::clamp(Double3::Dot(way, up) / length, -1.0, 1.0)));
    double climb = chosen;
    for (int i = 1; i <= probes; ++i) {
        // Over a length of 1600 the probes stand at 6.25, 25, 56.25 and so on up to 1600.
        const double away = length * i * i / (probes * probes);  // along the ground; what lies near hides most
        if (away >= length * std::cos(climb)) break;             // the eye stands before that hill
        const Double3 place = from + ahead * away;
        const Double3 hill = place.normalized() * (planet.radius + ground->GetTerrainHeight(place)) - from;
        const double slope = std::atan2(Double3::Dot(hill, up), Double3::Dot(hill, ahead));
        // The arc cosine is the angle at which the eye, swung up at the same distance, stands
        // right over this hill; more is never needed.
        if (slope > climb) climb = std::max(climb, std::min(slope + clearly, std::acos(away / length)));
    }
    return (climb - chosen) / degrees;
}
