// The triangles of an even square grid, fitted to coarser neighbours.
#pragma once

#include "game/terrain/quads/CubeFaceAdjacency.h"

struct QuadTriangulation {
    static constexpr std::uint32_t width = 9;  // corners each way, numbered row by row: x + y * width

    // Sides are those of quads. All patterns are made once and kept; any thread may ask.
    static const std::vector<std::uint32_t>& GetTriangles(const EdgeLods& lods);
};
