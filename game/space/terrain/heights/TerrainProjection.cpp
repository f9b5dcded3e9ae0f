/*
 * Scales points on a cube's face to unit directions, and turns directions into an angle round an
 * axis with a stretched height along it. One pair is reckoned round y, one round z, since each
 * fails at its own poles. Values unwrapped against one reference can be interpolated across the
 * angle's jump.
 */
#include "game/space/terrain/heights/TerrainProjection.h"

#include <algorithm>

namespace {
// atanh grows without end towards the poles: at d.y = 1 or -1 the second coordinate is infinite.
Double2 AroundY(const Double3& d) { return {std::atan2(d.x, d.z) / pi, std::atanh(d.y) / pi}; }
Double2 AroundZ(const Double3& d) { return {std::atan2(d.x, -d.y) / pi, std::atanh(d.z) / pi}; }
}

Double3 TerrainProjection::ToQuadCubePosition(const QuadCoords& quad, double u, double v) {
    return quad.trPosition + quad.xDir * ((2 * u - 1) * quad.size) + quad.zDir * ((2 * v - 1) * quad.size);
}

Double3 TerrainProjection::ToQuadSurfaceDirection(const QuadCoords& quad, double u, double v) {
    return ToQuadCubePosition(quad, u, v).normalized();
}

BipolarUVs TerrainProjection::GetBipolarUVs(const Double3& direction) {
    return {AroundY(direction), AroundZ(direction)};
}

glm::vec4 TerrainProjection::GetBipolarUVsAsVector4(const Double3& direction) {
    const BipolarUVs uv = GetBipolarUVs(direction);
    return {uv.a.x, uv.a.y, uv.b.x, uv.b.y};
}

BipolarUVs TerrainProjection::GetBlendedUVs(const Double3& direction, double transitionSize) {
    // With a transitionSize of 0.2, a |y| of 0.6 gives part 0.5 and blend 0.5; up to 0.5 only A
    // counts, from 0.7 only B.
    const double part = std::clamp((std::abs(direction.y) - 0.5) / transitionSize, 0.0, 1.0);
    BipolarUVs uv;
    uv.blend = part * part * (3 - 2 * part);
    if (uv.blend < 1) uv.a = AroundY(direction);
    if (uv.blend > 0) uv.b = AroundZ(direction);
    return uv;
}

glm::vec4 TerrainProjection::UnwrapBipolarUV(const glm::vec4& reference, glm::vec4 value) {
    for (int i = 0; i < 4; ++i) {
        // Beside a reference of 0.9, a value of -0.9 becomes 1.1.
        if (reference[i] - 1 > value[i]) value[i] += 2;
        if (value[i] > reference[i] + 1) value[i] -= 2;
    }
    return value;
}
