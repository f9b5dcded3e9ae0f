/*
 * Builds a unit cube from eight corners and keeps it while someone uses it.
 */
#include "game/space/environment/site/BoxMesh.h"

#include "engine/graphics/Mesh.h"

std::shared_ptr<Mesh> BoxMesh() {
    // Weak, so the mesh goes with its last user and the next call builds it anew.
    static std::weak_ptr<Mesh> shared;
    if (const auto box = shared.lock()) return box;
    MeshData data;
    for (int corner = 0; corner < 8; ++corner)
        data.positions.emplace_back(corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f);
    data.subMeshes = {
        {0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5}};
    const auto box = std::make_shared<Mesh>(std::move(data));
    shared = box;
    return box;
}
