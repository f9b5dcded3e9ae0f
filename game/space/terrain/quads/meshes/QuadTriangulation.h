// The triangles of an even square grid, fitted to coarser neighbours.
#pragma once

#include "game/space/terrain/quads/CubeFaceAdjacency.h"

struct QuadTriangulation {
    static constexpr std::uint32_t width = 9;  // corners each way, numbered row by row: x + y * width

    // Sides are those of quads. All patterns are made once and kept; any thread may ask.
    static const std::vector<std::uint32_t>& GetTriangles(const EdgeLods& lods);
    // Of a wider grid: an even number of cells each way.
    static std::vector<std::uint32_t> Make(std::uint32_t width, const EdgeLods& lods);
};
