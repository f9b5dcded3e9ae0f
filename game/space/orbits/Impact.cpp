/*
 * Finds when an orbit comes down to sea level, and cuts a trajectory after the first orbit that
 * does.
 */
#include "game/space/orbits/Impact.h"

#include <algorithm>

#include "game/space/orbits/Kepler.h"
#include "game/space/orbits/Trajectory.h"
#include "game/space/planets/Planet.h"

// In a valley below sea level, the ground is where the way begins.
std::optional<double> FindImpact(const Orbit& orbit, double after) {
    const Location here = orbit.GetLocation(after);
    const double ground = std::min(orbit.planet->radius, here.Radius());
    if (orbit.periapsis >= ground) return {};
    // Already below sea level and not rising: the impact is now.
    if (ground < orbit.planet->radius && Double3::Dot(here.pos, here.vel) <= 0) return after;
    // The negative angle is the way in; the positive one would be the same radius while climbing.
    const double time = orbit.GetNextTimeAtTrueAnomaly(after, -Kepler::GetTrueAnomalyAtRadius(orbit, ground));
    return time >= after && time <= orbit.orbitEndTime ? std::optional(time) : std::nullopt;
}

std::span<const Orbit> OrbitsToGround(const Trajectory& way, double from) {
    const auto end = std::ranges::find_if(way.orbits, [&](const Orbit& orbit) {
        return FindImpact(orbit, std::max(from, orbit.orbitStartTime)).has_value();
    });
    // The orbit that hits is kept, hence one past it.
    return {way.orbits.begin(), end == way.orbits.end() ? end : std::next(end)};
}
