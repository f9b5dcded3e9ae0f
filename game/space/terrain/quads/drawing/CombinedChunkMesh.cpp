/*
 * Draws many quads through one scene object and one SlotMesh, in which each slot has fixed room. A
 * quad writes its corners first and then its triangles, which make it visible; clearing takes away
 * only the triangles. The list of slots mirrors what was written, so that the object can be
 * switched off when nothing is left to draw.
 */
#include "game/space/terrain/quads/drawing/CombinedChunkMesh.h"

#include <stdexcept>

#include "engine/graphics/Renderer.h"
#include "game/space/terrain/quads/TerrainRenderer.h"

namespace {
// Both callers ask before they write to the mesh, so a quad that is too large leaves its slot as
// it was.
void Check(int needed, int room, const char* what) {
    if (needed > room)
        throw std::invalid_argument("Quad needs " + std::to_string(needed) + " " + what + ", slot holds " +
                                    std::to_string(room) + ".");
}
}

CombinedChunkMesh::CombinedChunkMesh(const TerrainRenderer& terrain, const std::string& name,
                                     const SlotMesh::Room& room, std::vector<std::shared_ptr<Material>> materials,
                                     PropertyBlock values, QuadOrder order)
    : size(room), mesh(std::make_shared<SlotMesh>(room)), slots(std::size_t(room.slots)) {
    sceneObject = terrain.quadsHolder->AddChild(name);
    // No slot has triangles yet; the first SetSlotIndices that brings some switches it on.
    sceneObject->SetActive(false);
    sceneObject->layer = terrain.layer;
    sceneObject->Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = mesh;
        renderer.materials = std::move(materials);
        renderer.castsShadows = false;
        renderer.sortingOrder = int(order);
        renderer.SetBlock(std::move(values));
    });
}

CombinedChunkMesh::~CombinedChunkMesh() {
    if (sceneObject) sceneObject->Destroy();
}

void CombinedChunkMesh::SetPosition(const Double3& to) {
    position = to;
    if (sceneObject) sceneObject->transform.SetLocalPosition(to);
}

void CombinedChunkMesh::SetLayer(int layer) {
    if (sceneObject) sceneObject->layer = layer;
}

void CombinedChunkMesh::SetSlotVertices(int slot, MeshData quad, const Double3& origin) {
    Check(int(quad.positions.size()), size.corners, "verts");
    // Subtracted as doubles and rounded only once the corner is added: with the mesh at 400 and
    // the quad at 1000, a corner at 5 ends up at 605.
    const Double3 away = origin - position;
    for (Vector3& corner : quad.positions) corner = (away + Double3(corner)).ToVector3();
    mesh->SetCorners(slot, quad);
    slots[std::size_t(slot)].vertices = int(quad.positions.size());
}

void CombinedChunkMesh::SetSlotIndices(int slot, const std::vector<std::vector<std::uint32_t>>& subMeshes) {
    std::vector<int> triangles;
    int indices = 0;
    for (const auto& list : subMeshes) {
        indices += int(list.size());
        triangles.push_back(int(list.size() / 3));
    }
    Check(indices, size.indices, "indices");
    // Nothing to draw has to leave an empty list, not a list of zeros, which used() would count as
    // a slot in use.
    if (indices == 0) return ClearSlot(slot);
    mesh->SetTriangles(slot, subMeshes);
    slots[std::size_t(slot)].triangles = std::move(triangles);
    if (sceneObject) sceneObject->SetActive(true);
}

void CombinedChunkMesh::ClearSlot(int slot) {
    std::vector<int>& triangles = slots[std::size_t(slot)].triangles;
    if (triangles.empty()) return;
    triangles.clear();
    mesh->SetTriangles(slot, std::vector<std::vector<std::uint32_t>>(std::size_t(size.subMeshes)));
    if (sceneObject && used().slots == 0) sceneObject->SetActive(false);
}

CombinedChunkMesh::Counts CombinedChunkMesh::used() const {
    Counts counts;
    std::vector<bool> isDrawn(std::size_t(size.subMeshes));
    for (const auto& [vertices, triangles] : slots) {
        // A cleared slot keeps its number of vertices, but they aren't drawn and don't count.
        if (triangles.empty()) continue;
        ++counts.slots;
        counts.vertices += vertices;
        for (std::size_t i = 0; i < triangles.size(); ++i) {
            counts.triangles += triangles[i];
            if (triangles[i] > 0) isDrawn[i] = true;
        }
    }
    // A sub-mesh counts once, however many slots have triangles in it.
    counts.subMeshes = int(std::ranges::count(isDrawn, true));
    return counts;
}

CombinedChunkMesh::Counts CombinedChunkMesh::room() const {
    // The sub-meshes of a slot share its indices: 50 slots of 2304 give room for 38,400 triangles.
    return {size.slots, size.subMeshes, size.slots * size.corners, size.slots * size.indices / 3};
}
