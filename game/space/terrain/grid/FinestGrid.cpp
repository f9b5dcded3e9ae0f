/*
 * Finds the height and slope of the triangle that lies under a direction, without building a mesh.
 * Under picks the face of the cube, then the cell of the finest grid, then the half of that cell,
 * asks the sampler for its three corners and cuts the ray from the planet's centre with their
 * plane. The result is right only as long as the drawn grid has the same count of quads and the
 * same diagonals.
 */
#include "game/space/terrain/grid/FinestGrid.h"

#include <algorithm>

#include "game/space/terrain/grid/QuadGrid.h"
#include "game/space/terrain/grid/QuadID.h"

namespace {
constexpr int cells = QuadHeightSampler::width - 1;  // along a quad
}

// A power of two, at least 2. With a radius of 315000, radius * pi / 480 is about 2062, its
// logarithm 11.01, and 2 << 11 gives 4096 quads of about 121 metres of arc.
int FinestGrid::QuadCount(double radius) { return 2 << std::max(0, int(std::log2(radius * pi / 480))); }

// A quad of the finest level gives 1, one of the next coarser level 2. The limit lies between
// them, so rounding can't tip it.
bool FinestGrid::Has(const QuadCoords& quad, double radius) { return quad.size * QuadCount(radius) < 1.5; }

FinestGrid::Place FinestGrid::Under(const HeightSampler& ground, const Double3& towards) {
    const Double3 direction = towards.normalized();
    const PlaneBase& face = *std::ranges::max_element(
        PlaneBase::All(), {}, [&](const PlaneBase& one) { return Double3::Dot(direction, one.yDir); });
    const Double3 p = face.ToPlaneSpace(direction);
    const int last = QuadCount(ground.radius) * cells;
    const double across = (p.x / p.y + 1) / 2 * last, along = (p.z / p.y + 1) / 2 * last;
    // A direction on the far edge of the face gives exactly last, which is no cell, so it counts
    // to the one before.
    const int x = std::clamp(int(across), 0, last - 1), y = std::clamp(int(along), 0, last - 1);
    const auto corner = [&](int dx, int dy) {
        const double u = 2.0 * (x + dx) / last - 1, v = 2.0 * (y + dy) / last - 1;
        const Double3 way = (face.yDir + face.xDir * u + face.zDir * v).normalized();
        return way * (ground.radius + ground.GetTerrainHeight(way));
    };
    // Two corners lie on the diagonal, the third on our side of it.
    const double s = across - x, t = along - y;
    const bool rises = Rises(x % cells, y % cells, cells), right = rises ? s > t : s + t > 1;
    // If the diagonal rises, a and b are (0, 0) and (1, 1), and c is (1, 0) or (0, 1). If it
    // falls, they are (0, 1) and (1, 0), and c is (1, 1) or (0, 0).
    const Double3 a = corner(0, !rises), b = corner(1, rises), c = corner(right, rises != right);
    const Double3 normal = Double3::Cross(b - a, c - a).normalized();
    const double out = Double3::Dot(normal, direction);
    // The plane runs along the ray and they don't meet in one point, so the sampled height stands
    // in and the normal points straight up.
    if (out == 0) return {ground.GetTerrainHeight(direction), direction};
    // The sign of the normal cancels out in the height, so the order of the corners matters only
    // for the normal, which is turned outwards here.
    return {Double3::Dot(normal, a) / out - ground.radius, out < 0 ? -normal : normal};
}
