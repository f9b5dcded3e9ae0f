// A large mesh in parts that lie close together: those out of sight need not be drawn.
#pragma once

#include "engine/graphics/MeshData.h"
#include "engine/math/Bounds.h"

struct MeshPart {
    Bounds bounds;
    std::vector<std::vector<std::uint32_t>> subMeshes;  // triangles, a list for each material

    // At most so many triangles in each.
    static std::vector<MeshPart> Split(const MeshData& data, std::size_t most);
};
