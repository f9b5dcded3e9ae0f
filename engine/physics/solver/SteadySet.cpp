/*
 * Decides whether a new contact point may enter a pair's full set of four, and makes the place by
 * removing the point whose loss leaves the largest outline. Near ties go to the known points, so
 * that resting contacts do not alternate from step to step.
 */
#include "engine/physics/solver/SteadySet.h"

#include <algorithm>
#include <array>

namespace {
using Corners = std::array<btVector3, 4>;

double AreaOf(const Corners& p) {  // twice that of the largest four-cornered outline
    const auto crossed = [&](int a, int b, int c, int d) { return (p[a] - p[b]).cross(p[c] - p[d]).length2(); };
    return std::sqrt(std::max({crossed(0, 1, 2, 3), crossed(0, 2, 1, 3), crossed(0, 3, 1, 2)}));
}
}

bool MakeRoom(btPersistentManifold& known, const PointOfContact& next) {
    if (known.getNumContacts() < MANIFOLD_CACHE_SIZE) return true;
    const btVector3 place = known.getBody0()->getWorldTransform().invXform(next.place + next.normal * next.distance);
    if (known.getCacheEntry({place, {}, next.normal, next.distance}) >= 0) return true;  // one of them, seen again

    Corners corners;
    double deepest = next.distance + 1;
    for (int i = 0; i < 4; ++i) {
        corners[i] = known.getContactPoint(i).m_localPointA;
        deepest = std::min(deepest, known.getContactPoint(i).getDistance());
    }
    int least = 0;
    double largest = -1;
    for (int i = 0; i < 4; ++i) {
        Corners without = corners;
        without[i] = place;
        if (const double area = AreaOf(without); area > largest) largest = area, least = i;
    }
    // Turned away unless it widens the outline by a tenth or lies 0.001 deeper than the deepest
    // known point: at -0.004 against -0.002 it enters whatever the area.
    if (largest < 1.1 * AreaOf(corners) && next.distance > deepest - 0.001) return false;
    known.removeContactPoint(least);
    return true;
}
