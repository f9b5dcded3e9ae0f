/*
 * Makes triangles coarser by laying a grid over space and merging all corners within one cell. Of
 * sends each triangle's corners through CornerFor, which appends a new corner to the mesh data for
 * each cell met first and remembers it in `corners`, so later calls find the same ones.
 */
#include "engine/graphics/drawing/MeshParts.h"

namespace {
template <class T> void Repeat(std::vector<T>& list, std::uint32_t corner) {
    // An empty list means the mesh lacks this value. The others grow together, so one index fits
    // them all.
    if (!list.empty()) list.push_back(T(list[corner]));
}
}

std::size_t PlainerMesh::HashCell::operator()(const Cell& cell) const {
    std::size_t hash = 0;
    for (const int number : cell) hash = (hash ^ std::size_t(number)) * 0x9e3779b97f4a7c15u + (hash >> 7);
    return hash;
}

std::uint32_t PlainerMesh::CornerFor(std::uint32_t corner) {
    const Vector3 place = data.positions[corner] / cell;
    const auto added = std::uint32_t(data.positions.size());
    // Floor, not a plain cast, which would put -0.5 and 0.5 both into cell 0.
    const Cell key{int(std::floor(place.x)), int(std::floor(place.y)), int(std::floor(place.z))};
    const auto [known, isNew] = corners.emplace(key, added);
    if (isNew) {
        // The first corner met stands for its cell as it is; nothing is averaged.
        Repeat(data.positions, corner);
        Repeat(data.normals, corner);
        Repeat(data.colours, corner);
        for (auto& list : data.coordinates) Repeat(list, corner);
    }
    return known->second;
}

SubMeshes PlainerMesh::Of(const SubMeshes& part) {
    SubMeshes plainer(part.size());
    for (std::size_t i = 0; i < part.size(); ++i)
        for (std::size_t t = 0; t + 2 < part[i].size(); t += 3) {
            const std::uint32_t a = CornerFor(part[i][t]), b = CornerFor(part[i][t + 1]), c = CornerFor(part[i][t + 2]);
            // With two corners in one cell the triangle has shrunk to a line or a point and is
            // dropped.
            if (a != b && b != c && c != a) plainer[i].insert(plainer[i].end(), {a, b, c});
        }
    return plainer;
}
