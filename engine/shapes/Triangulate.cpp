/*
 * Fills an anticlockwise polygon with triangles, given as indices into its points. Points that
 * repeat the one before are left out first, then corners are cut off until two points or only
 * slivers remain. From n points come at most n - 2 triangles.
 */
#include <algorithm>

#include "engine/shapes/CornerPath.h"

namespace {
double TwiceArea(const Double2& a, const Double2& b, const Double2& c) {
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

// Strictly inside: the triangle's own corners and points on its edges don't count, so the ear test
// can run over all points.
bool Holds(const Double2& a, const Double2& b, const Double2& c, const Double2& point) {
    return TwiceArea(a, b, point) > 0 && TwiceArea(b, c, point) > 0 && TwiceArea(c, a, point) > 0;
}

std::vector<std::uint32_t> WithoutRepeats(const std::vector<Double2>& polygon) {
    std::vector<std::uint32_t> points;
    for (std::uint32_t i = 0; i < polygon.size(); ++i)
        if ((polygon[i] - polygon[i ? i - 1 : polygon.size() - 1]).sqrMagnitude() > 1e-14) points.push_back(i);
    return points;
}
}

// Cuts off one ear after the other; of all ears the one with the shortest cut, for well-formed triangles.
std::vector<std::uint32_t> Triangulate(const std::vector<Double2>& polygon) {
    std::vector<std::uint32_t> left = WithoutRepeats(polygon), triangles;
    while (left.size() > 2) {
        const std::size_t count = left.size();
        std::size_t best = count;
        double shortest = 0;
        for (std::size_t i = 0; i < count; ++i) {
            const Double2 &a = polygon[left[(i + count - 1) % count]], &b = polygon[left[i]],
                          &c = polygon[left[(i + 1) % count]];
            const double cut = (c - a).sqrMagnitude();
            if (best != count && cut >= shortest) continue;
            // Corners that bend inwards or lie on a straight line are no ears.
            if (TwiceArea(a, b, c) <= 0) continue;
            if (std::any_of(left.begin(), left.end(), [&](std::uint32_t p) { return Holds(a, b, c, polygon[p]); }))
                continue;
            best = i, shortest = cut;
        }
        if (best == count) break;  // only slivers without area are left
        // In a unit square all cuts are equally long, so corner 0 goes first: triangle 3, 0, 1,
        // then 3, 1, 2.
        for (const std::size_t corner : {best + count - 1, best, best + 1}) triangles.push_back(left[corner % count]);
        left.erase(left.begin() + std::ptrdiff_t(best));
    }
    return triangles;
}
