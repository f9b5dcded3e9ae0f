/*
 * Starts with a point on the hidden ball over the middle and raises it as the corners need.
 */
#include "game/space/terrain/quads/meshes/HorizonPoint.h"

#include <algorithm>
#include <cmath>

Double3 HorizonPoint(const Double3& middle, const Double3& origin, const std::vector<Vector3>& corners,
                     double hiddenRadius) {
    const Double3 up = middle.normalized();
    double farthest = 1;
    for (const Vector3& position : corners) {
        const Double3 corner = origin + Double3(position);
        const double length = corner.magnitude(), part = length / hiddenRadius;
        // Such a corner needs no raising, and below the ball the root would be of a negative
        // number.
        if (part <= 1) continue;
        const double cosine = Double3::Dot(corner, up) / length, sine = Double3::Cross(corner, up).magnitude() / length;
        // The cosine of two angles added: from `up` to the corner, and the one whose cosine is 1 /
        // part.
        const double seen = cosine / part - sine * std::sqrt(part * part - 1) / part;
        if (seen > 0) farthest = std::max(farthest, part / seen);
    }
    return up * (hiddenRadius * farthest);
}
