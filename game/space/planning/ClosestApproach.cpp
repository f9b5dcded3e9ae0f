#include "game/space/planning/ClosestApproach.h"

#include <algorithm>
#include <limits>

#include "engine/math/Rotation.h"
#include "game/space/orbits/Impact.h"
#include "game/space/orbits/Orbit.h"

namespace {
constexpr int momentsInTurn = 64, halvings = 40;
constexpr double longer = 1.2;  // turns, where one brings none: a ship on the same way is met just after it

struct Pair {
    const Orbit &way, &target;

    bool IsParting(double time) const {
        const Location own = way.GetLocation(time), other = target.GetLocation(time);
        return Double3::Dot(own.pos - other.pos, own.vel - other.vel) > 0;
    }
    // Closer together where the way is fast
    double MomentAfter(double time) const {
        const Location own = way.GetLocation(time);
        return time + 2 * pi / momentsInTurn * own.Radius() / own.vel.magnitude();
    }
    ClosestApproach WhereTheyPart(double from, double to) const {
        for (int i = 0; i < halvings; ++i) {
            const double middle = (from + to) / 2;
            (IsParting(middle) ? to : from) = middle;
        }
        return {way.GetLocation(to).pos, target.GetLocation(to).pos};
    }
    // Without one of its own, as long as the target takes to come round
    double Turn() const {
        const double turn = way.period || std::isfinite(way.orbitEndTime) ? way.period : target.period;
        return turn ? turn : std::numeric_limits<double>::infinity();
    }
    // A way that passes only once is followed to its end.
    double End(double start) const {
        const double end = std::min({way.orbitEndTime, target.orbitEndTime, start + longer * Turn()});
        return std::isfinite(end) ? FindImpact(way, start).value_or(end) : start;
    }
};
}

std::optional<ClosestApproach> ClosestApproach::Find(const Orbit& way, const Orbit& target, double start) {
    if (way.planet != target.planet) return {};
    const Pair pair{way, target};
    std::optional<ClosestApproach> nearest;
    const double end = pair.End(start), turn = std::min(end, start + pair.Turn());
    for (double from = start, to = start; from < (nearest ? turn : end); from = to) {
        to = std::min(pair.MomentAfter(from), from < turn ? turn : end);
        if (pair.IsParting(from) || !pair.IsParting(to)) continue;
        const ClosestApproach found = pair.WhereTheyPart(from, to);
        if (!nearest || found.Distance() < nearest->Distance()) nearest = found;
    }
    return nearest;
}
