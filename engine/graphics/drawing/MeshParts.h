// Ways to draw less of a mesh: only the parts that matter, or plainer than it is.
#pragma once

#include <unordered_map>

#include "engine/graphics/MeshData.h"
#include "engine/math/Bounds.h"

using SubMeshes = std::vector<std::vector<std::uint32_t>>;  // triangles, a list for each material

// Each part has at most so many triangles. Together they are the whole mesh.
std::vector<SubMeshes> SplitUp(const MeshData& data, std::size_t most);
Bounds BoundsOf(const MeshData& data, const SubMeshes& part);

// Joins corners that lie closer than `cell`: what is smaller vanishes. Good enough for shadows.
// New corners are added to the data.
class PlainerMesh {
public:
    PlainerMesh(MeshData& data, double cell) : data(data), cell(float(cell)) {}
    SubMeshes Of(const SubMeshes& part);

private:
    using Cell = std::array<int, 3>;
    struct HashCell {
        std::size_t operator()(const Cell& cell) const;
    };
    std::uint32_t CornerFor(std::uint32_t corner);
    MeshData& data;
    const float cell;
    std::unordered_map<Cell, std::uint32_t, HashCell> corners;
};
