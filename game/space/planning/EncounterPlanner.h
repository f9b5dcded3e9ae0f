// Plans the way to a target around the same planet: a moon, or another vessel.
// Every burn goes along the flight. `tolerance` is how far the way may miss the target's orbit, in metres.
#pragma once

#include <functional>
#include <optional>

#include "game/space/orbits/Orbit.h"

namespace EncounterPlanner {
// Only to the target's orbit, with the smallest burn
std::optional<Orbit> FindOrbitToTarget(const Location& start, const Orbit& target, double tolerance);
// How far ahead on the way the target is when the way gets to its orbit
double GetPhaseOffset(double time, const Orbit& way, const Orbit& target);

// When to leave `current` so that the target comes by in time: the first moment of a span. None: not within it.
struct DepartureTimes {
    double from, to;
};
using WayAt = std::function<std::optional<Orbit>(double time)>;  // to the target's orbit, from then on
std::optional<double> FindDeparture(const DepartureTimes& span, const Orbit& current, const Orbit& target,
                                    const WayAt& wayAt);
// The way that begins then
std::optional<Orbit> FindTransferFromOrbit(const DepartureTimes& span, const Orbit& current, const Orbit& target,
                                           double tolerance);

// To the target itself, which arrives at the same time; the way ends there
std::optional<Orbit> PlanEncounter(const Location& start, const Orbit& current, const Orbit& target, double tolerance);
}
