// Plans the way to a target around the same planet: a moon, or another vessel.
// Every burn goes along the flight. `tolerance` is how far the way may miss the target's orbit, in metres.
#pragma once

#include <optional>

#include "game/orbits/Orbit.h"

namespace EncounterPlanner {
// Only to the target's orbit, with the smallest burn
std::optional<Orbit> FindOrbitToTarget(const Location& start, const Orbit& target, double tolerance);
// The same from further on along `current`, where the target will come by in time
std::optional<Orbit> FindTransferFromOrbit(const Location& start, const Orbit& current, const Orbit& target,
                                           double tolerance);
// How far ahead on the way the target is when the way gets to its orbit
double GetPhaseOffset(double time, const Orbit& way, const Orbit& target);

// To the target itself, which arrives at the same time; the way ends there
std::optional<Orbit> PlanEncounter(const Location& start, const Orbit& current, const Orbit& target, double tolerance);
}
