// Plans the way from a planet or moon to an orbit around its parent body.
// `tolerance` is how far the way may miss that orbit, in metres.
#pragma once

#include "game/space/planning/BurnSearch.h"

struct Transfer {
    EscapePath path;
    double deltaV;
};

namespace TransferPlanner {
// Only to the target's orbit: with the smallest burn along the flight now, or from the best point of an orbit
std::optional<EscapePath> FindEjection(const Location& start, const Orbit& target, double tolerance);
std::optional<EscapePath> FindEjectionFromOrbit(const Orbit& start, double time, const Orbit& target, double tolerance);

// To the target itself, which arrives at the same time; the way ends there
std::optional<Transfer> PlanTransfer(const Location& start, const Orbit& target, double tolerance);
std::optional<Transfer> PlanTransferFromOrbit(const Orbit& start, double time, const Orbit& target, double tolerance);
}
