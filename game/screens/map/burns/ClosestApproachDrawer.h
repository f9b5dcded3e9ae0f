// Where a way comes nearest to the target: a dotted line from there to where the target will be at that time.
#pragma once

#include <optional>

#include "engine/math/Double3.h"

class ISelectable;
class Orbit;

class ClosestApproachDrawer {
public:
    static const Orbit* TryGetOrbit(ISelectable* one);  // that it follows now; none for what follows none

    struct Approach {
        Double3 own, target;  // from the planet's centre, metres
        double Distance() const { return (own - target).magnitude(); }
    };
    // The nearer one of the next passages after a time. None for ways around different planets, and where nothing is
    // nearest.
    static std::optional<Approach> Find(const Orbit& way, const Orbit& target, double start);
    static void DrawClosestApproach(const Orbit& way, const Orbit& target, double start);
};
