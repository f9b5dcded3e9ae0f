/*
 * Keeps triangles in plain memory and a copy on the card that onCard makes when first asked.
 * Changing corners or normals drops that copy, while SetTriangles sends only the new indices to
 * it.
 */
#include "engine/graphics/Mesh.h"

#include "engine/graphics/drawing/MeshOnCard.h"

Mesh::Mesh() = default;
Mesh::~Mesh() = default;
Mesh::Mesh(MeshData data) { SetData(std::move(data)); }

void Mesh::SetData(MeshData data) {
    triangles = std::move(data);
    card.reset();
    if (triangles.normals.empty()) RecomputeNormals();
    RecomputeBounds();
}

void Mesh::SetTriangles(std::vector<std::vector<std::uint32_t>> subMeshes) {
    // Normals and bounds stay as they were; call the Recompute methods if the new triangles need
    // others.
    triangles.subMeshes = std::move(subMeshes);
    if (card) card->SendTriangles(triangles, box, isScenery);
}

void Mesh::RecomputeBounds() {
    box = {};
    for (const Vector3& position : triangles.positions) box.Add(Double3(position));
}

void Mesh::RecomputeNormals() {
    triangles.normals.assign(triangles.positions.size(), Vector3(0));
    const auto& places = triangles.positions;
    for (const auto& list : triangles.subMeshes)
        for (std::size_t i = 0; i + 2 < list.size(); i += 3) {
            // The cross product is twice as long as the triangle's area, so adding it unnormalised
            // weighs each face by its size.
            const Vector3 face =
                glm::cross(places[list[i + 1]] - places[list[i]], places[list[i + 2]] - places[list[i]]);
            for (int corner = 0; corner < 3; ++corner)
                triangles.normals[list[i + corner]] += face;  // larger ones count more
        }
    for (Vector3& normal : triangles.normals) {
        const float length = glm::length(normal);
        // Corners that no triangle uses, or only flat ones, keep a zero normal instead of being
        // divided by zero.
        if (length > 0) normal /= length;
    }
    // The copy on the card still has the old normals.
    card.reset();
}

const MeshOnCard& Mesh::onCard() const {
    if (!card) card = std::make_unique<MeshOnCard>(triangles, box, isScenery);
    return *card;
}
