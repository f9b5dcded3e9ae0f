/*
 * Joins the meshes of several quads into one scene object. SetSlot only notes a quad and marks the
 * change; Update then rebuilds everything once, however many slots have changed. Quads are held by
 * bare pointers, so their meshes and data must still exist when Update runs.
 */
#include "game/terrain/quads/drawing/CombinedChunkMesh.h"

#include "engine/graphics/Renderer.h"
#include "game/terrain/quads/meshes/TerrainQuadMeshData.h"
#include "game/terrain/quads/TerrainRenderer.h"

CombinedChunkMesh::CombinedChunkMesh(const TerrainRenderer& terrain, std::shared_ptr<Material> material,
                                     PropertyBlock values)
    : sceneObject(terrain.quadsHolder->AddChild("Quads")) {
    // Stays off while its mesh is empty; Update turns it on once there are quads.
    sceneObject->SetActive(false);
    sceneObject->layer = terrain.layer;
    sceneObject->Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = std::make_shared<Mesh>();
        renderer.materials = {std::move(material)};
        renderer.castsShadows = false;
        renderer.SetBlock(std::move(values));
    });
}

CombinedChunkMesh::~CombinedChunkMesh() {
    if (sceneObject) sceneObject->Destroy();
}

void CombinedChunkMesh::SetSlot(int slot, const Mesh& mesh, const TerrainQuadMeshData& quad) {
    quads[slot] = {&mesh, &quad};
    hasChanged = true;
}

void CombinedChunkMesh::SetLayer(int layer) {
    if (sceneObject) sceneObject->layer = layer;
}

// Counts from one of the quads that are there now: far from the others' places, corners would be rounded.
void CombinedChunkMesh::Update() {
    // The exchange clears the mark as it reads it, so an unchanged mesh costs nothing in the next
    // call.
    if (!std::exchange(hasChanged, false) || !sceneObject) return;
    sceneObject->SetActive(!quads.empty());
    if (quads.empty()) return;
    const Double3 origin = quads.begin()->second.data->origin;
    MeshData all{.subMeshes = {{}}};
    for (const auto& [slot, quad] : quads) Append(all, slot, quad, origin);
    sceneObject->Get<Renderer>()->mesh->SetData(std::move(all));
    sceneObject->transform.SetLocalPosition(origin);
}

void CombinedChunkMesh::Append(MeshData& all, int slot, const Quad& quad, const Double3& origin) {
    const MeshData& mesh = quad.mesh->data();
    // Must be taken before positions are added: if 100 corners are there already, index 5 of this
    // quad becomes 105.
    const auto first = std::uint32_t(all.positions.size());
    const Double3 away = quad.data->origin - origin;
    const auto append = [](auto& list, const auto& more) { list.insert(list.end(), more.begin(), more.end()); };
    for (const Vector3& position : mesh.positions) all.positions.emplace_back((away + Double3(position)).ToVector3());
    append(all.normals, mesh.normals);
    for (std::size_t i = 0; i < 3; ++i) append(all.coordinates[i], mesh.coordinates[i]);
    const QuadFrame& frame = quad.data->frame;
    // Resizing fills only the new entries, so earlier quads keep their own axes. Each corner
    // carries these and, in the last coordinate, its slot, since one object now serves many quads.
    all.colours.resize(all.positions.size(), glm::vec4(frame.along.ToVector3(), 0));
    all.coordinates[3].resize(all.positions.size(), glm::vec4(frame.across.ToVector3(), slot));
    for (const std::uint32_t index : mesh.subMeshes[0]) all.subMeshes[0].push_back(first + index);
}
