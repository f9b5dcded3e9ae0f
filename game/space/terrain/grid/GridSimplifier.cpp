/*
 * Thins out the 17 by 17 samples of a quad. SimplifyGrid walks them row by row and keeps the
 * border and, on the finest level, everything; for the rest NeedsVertex decides by the shore and
 * by the distance from a coarser surface. The allowed distance grows with the quad's edge, so
 * large quads far away may be coarser in metres.
 */
#include "game/space/terrain/grid/GridSimplifier.h"

#include <algorithm>
#include <bit>

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "game/space/terrain/grid/FinestGrid.h"

namespace {
constexpr double tolerance = 0.0008;  // of the edge
constexpr int last = QuadHeightSampler::width - 1;

// Compares with the four direct neighbours, so x and y must lie inside the border: past the end of
// a row the index runs on into the next row without an error. A height of exactly 0, as clamping
// to the sea gives, counts as wet.
bool IsOnShore(const QuadGrid<TerrainBuildVertex>& grid, int x, int y) {
    const auto isDry = [&](int dx, int dy) { return grid.GetRef(x + dx, y + dy).height > 0; };
    const bool here = isDry(0, 0);
    return isDry(-1, 0) != here || isDry(1, 0) != here || isDry(0, -1) != here || isDry(0, 1) != here;
}
}

// For samples inside the border only. At (0, 0) both zero counts would be 32, too far to shift.
bool GridSimplifier::NeedsVertex(const QuadGrid<TerrainBuildVertex>& grid, double maxBilinearErrorSqr, int x, int y) {
    if (IsOnShore(grid, x, y)) return true;
    // The cell of the next coarser level in which it is no corner
    const int cell = 2 << std::min(std::countr_zero(unsigned(x)), std::countr_zero(unsigned(y)));
    const int left = x / cell * cell, low = y / cell * cell;
    const auto at = [&](int dx, int dy) { return grid.GetRef(left + dx, low + dy).position; };
    const float s = float(x - left) / float(cell), t = float(y - low) / float(cell);
    const Vector3 estimate = glm::mix(glm::mix(at(0, 0), at(cell, 0), s), glm::mix(at(0, cell), at(cell, cell), s), t);
    const Vector3 error = grid.GetRef(x, y).position - estimate;
    return glm::dot(error, error) > maxBilinearErrorSqr;
}

std::vector<Vector2> GridSimplifier::SimplifyGrid(const QuadCoords& quad, double radius,
                                                  const QuadGrid<TerrainBuildVertex>& grid,
                                                  const VertexCallback& callback) {
    // Squared, as NeedsVertex compares squares and spares the root. An edge of 1000 metres allows
    // 0.8 metres.
    const double maxBilinearErrorSqr = std::pow(EdgeOf(quad, radius) * tolerance, 2);
    const bool keepsAll = FinestGrid::Has(quad, radius);
    std::vector<Vector2> points;
    points.reserve(grid.count);
    for (int y = 0; y <= last; ++y)
        for (int x = 0; x <= last; ++x) {
            const bool isBorder = x == 0 || y == 0 || x == last || y == last;
            // The border has to be tested before NeedsVertex, which reads neighbours that a border
            // sample doesn't have.
            if (!keepsAll && !isBorder && !NeedsVertex(grid, maxBilinearErrorSqr, x, y)) continue;
            // Sample 0 lies at -1, sample 8 at 0, sample 16 at 1. Steps of an eighth are exact in
            // a float.
            points.emplace_back(x * 0.125f - 1, y * 0.125f - 1);
            if (callback) callback(x, y, grid.GetRef(x, y));
        }
    return points;
}
