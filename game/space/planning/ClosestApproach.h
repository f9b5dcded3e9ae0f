// Where two ways around the same body come nearest to each other.
#pragma once

#include <optional>

#include "engine/math/Double3.h"

class Orbit;

struct ClosestApproach {
    Double3 own, target;  // from the planet's centre, metres
    double Distance() const { return (own - target).magnitude(); }

    // On the next turn of the way, or up to its end. None where they only come nearer, or only part.
    static std::optional<ClosestApproach> Find(const Orbit& way, const Orbit& target, double start);
};
