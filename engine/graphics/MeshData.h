// Triangles in plain memory: what shapes are built into and meshes are made from.
// The front of (a, b, c) is the side that (b - a) x (c - a) points to.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include <glm/vec4.hpp>

#include "engine/math/Double3.h"

struct MeshData {
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;                       // empty, or one for each position
    std::vector<glm::vec4> colours;                     // likewise; linear
    std::array<std::vector<glm::vec4>, 4> coordinates;  // texture coordinates of 2 to 4 numbers; unused ones stay 0
    std::vector<std::vector<std::uint32_t>> subMeshes;  // triangles, one list for each material

    // Four corners in order around it, as two triangles
    void AddQuad(std::size_t subMesh, std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
        subMeshes[subMesh].insert(subMeshes[subMesh].end(), {a, b, c, a, c, d});
    }
};
