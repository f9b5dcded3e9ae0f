/*
 * Joins the corners that are left of a quad, passing over those on its sides that a coarser
 * neighbour lacks.
 */
#include "game/space/terrain/quads/meshes/EdgeDecimator.h"

#include <algorithm>

#include "game/space/terrain/grid/QuadGrid.h"
#include "game/space/terrain/quads/meshes/QuadTriangulation.h"

std::vector<std::uint32_t> EdgeDecimator::GetTriangles(const EdgeLods& lods) const {
    constexpr std::size_t width = QuadHeightSampler::width;
    if (points.size() == width * width) return QuadTriangulation::Make(width, lods);
    if (lods == EdgeLods()) return Triangulate(points);
    std::vector<bool> ignored(points.size());
    for (std::size_t side = 0; side < 4; ++side) {
        // The cap keeps both ends of a side: with 9 corners, level 4 would ask for steps of 16 but
        // gets 8.
        const std::size_t step = std::min(std::size_t(1) << std::min(lods[side], 4), edgeVertices[side].size() - 1);
        for (std::size_t i = 0; i < edgeVertices[side].size(); ++i)
            if (i % step != 0) ignored[std::size_t(edgeVertices[side][i])] = true;
    }
    return Triangulate(points, ignored);
}
