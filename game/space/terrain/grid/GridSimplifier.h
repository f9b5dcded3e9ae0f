// Chooses the samples that a piece of ground needs to keep its shape: all along its border, where land meets sea, and
// where coarser ground would be too far off.
#pragma once

#include <functional>
#include <vector>

#include "game/space/terrain/grid/QuadGrid.h"

struct GridSimplifier {
    using VertexCallback = std::function<void(int x, int y, const TerrainBuildVertex& sample)>;

    // Edge: the quad's, in metres, on the cube of half size radius.
    static double EdgeOf(const QuadCoords& quad, double radius) { return quad.size * radius * 2; }
    // Where the kept samples lie, from -1 to 1 each way; the callback hears of them in the same order. The finest grid
    // keeps them all.
    static std::vector<Vector2> SimplifyGrid(const QuadCoords& quad, double radius,
                                             const QuadGrid<TerrainBuildVertex>& grid,
                                             const VertexCallback& callback = {});
    static bool NeedsVertex(const QuadGrid<TerrainBuildVertex>& grid, double maxBilinearErrorSqr, int x, int y);
};
