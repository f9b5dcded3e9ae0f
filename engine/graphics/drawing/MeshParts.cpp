/*
 * Cuts a mesh into parts of neighbouring triangles. Split lists the triangles of all sub-meshes
 * with their middles, Halve reorders that one list in place and cuts it in two again and again,
 * and a range that is small enough becomes a part. Corners are not copied: the parts hold indices
 * into the positions of the whole mesh, from which Split takes their bounds at the end.
 */
#include "engine/graphics/drawing/MeshParts.h"

#include <span>

namespace {
struct Triangle {
    std::uint32_t corners[3];
    int subMesh;
    Vector3 middle;
};

std::vector<Triangle> AllTriangles(const MeshData& data) {
    std::vector<Triangle> all;
    for (std::size_t i = 0; i < data.subMeshes.size(); ++i) {
        const auto& list = data.subMeshes[i];
        // Indices left over at the end make no triangle: 7 of them give 2 triangles.
        for (std::size_t t = 0; t + 2 < list.size(); t += 3) {
            const auto& places = data.positions;
            const Vector3 middle = (places[list[t]] + places[list[t + 1]] + places[list[t + 2]]) / 3.0f;
            all.push_back({{list[t], list[t + 1], list[t + 2]}, int(i), middle});
        }
    }
    return all;
}

// Halves the triangles along their longest side until there are few enough.
void Halve(std::span<Triangle> triangles, std::size_t most, std::size_t subMeshes, std::vector<MeshPart>& parts) {
    // An empty mesh ends here at once and gives one part with empty lists. `most` has to be at
    // least 1, since a single triangle can't be halved.
    if (triangles.size() <= most) {
        MeshPart& part = parts.emplace_back();
        // Each part has a list for every sub-mesh, if need be an empty one, so that an index means
        // the same material in all parts.
        part.subMeshes.resize(subMeshes);
        for (const Triangle& triangle : triangles) {
            auto& list = part.subMeshes[std::size_t(triangle.subMesh)];
            list.insert(list.end(), triangle.corners, triangle.corners + 3);
        }
        return;
    }
    Vector3 lowest = triangles[0].middle, highest = lowest;
    for (const Triangle& triangle : triangles) {
        lowest = glm::min(lowest, triangle.middle);
        highest = glm::max(highest, triangle.middle);
    }
    const Vector3 size = highest - lowest;
    const int axis = size.x > size.y && size.x > size.z ? 0 : size.y > size.z ? 1 : 2;
    const auto half = triangles.begin() + std::ptrdiff_t(triangles.size() / 2);
    // Halves by count, not by distance, so neither half is empty even if all middles coincide: 5
    // triangles become 2 and 3. A full sort isn't needed, as the order within a half doesn't
    // matter.
    std::nth_element(triangles.begin(), half, triangles.end(),
                     [&](const Triangle& a, const Triangle& b) { return a.middle[axis] < b.middle[axis]; });
    Halve({triangles.begin(), half}, most, subMeshes, parts);
    Halve({half, triangles.end()}, most, subMeshes, parts);
}
}

std::vector<MeshPart> MeshPart::Split(const MeshData& data, std::size_t most) {
    std::vector<Triangle> triangles = AllTriangles(data);
    std::vector<MeshPart> parts;
    Halve(triangles, most, data.subMeshes.size(), parts);
    for (MeshPart& part : parts)
        for (const auto& list : part.subMeshes)
            for (const std::uint32_t corner : list) part.bounds.Add(Double3(data.positions[corner]));
    return parts;
}
