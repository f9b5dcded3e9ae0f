// The corners of a quad as they lie on its square, joined to triangles so that no side has more corners than the
// coarser quad next to it.
#pragma once

#include "engine/math/Triangulation.h"
#include "game/space/terrain/quads/CubeFaceAdjacency.h"

struct EdgeDecimator {
    std::vector<Vector2> points;                   // from -1 to 1 each way
    std::array<std::vector<int>, 4> edgeVertices;  // of each side, in order

    // Corners between which a side can be left empty end at the fourth level; coarser neighbours count as that.
    std::vector<std::uint32_t> GetTriangles(const EdgeLods& lods) const;
};
