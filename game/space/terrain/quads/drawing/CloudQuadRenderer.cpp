/*
 * Builds a cloud quad's mesh at once, on the calling thread, then draws it in one of two ways.
 * With combineMeshes on, it takes a slot in one of the batcher's cloud meshes; otherwise it
 * borrows an object from the tree's pool when first shown. Building has to come first, as showing
 * and ApplyTriangles read meshData.
 */
#include "game/space/terrain/quads/drawing/CloudQuadRenderer.h"

#include "engine/graphics/Mesh.h"
#include "engine/graphics/shaders/PropertyBlock.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/terrain/quads/TerrainQuadTree.h"
#include "game/space/terrain/quads/TerrainRenderer.h"

void CloudQuadRenderer::BuildMeshDataAsync(const QuadCoords& quad) {
    meshData.emplace(quad, *tree.terrain.planet, tree.hiddenRadius);
    box.Add(meshData->origin + meshData->mesh->bounds().lowest);
    box.Add(meshData->origin + meshData->mesh->bounds().highest);
}

CloudQuadRenderer::~CloudQuadRenderer() {
    // Clears the triangles while the slot is still ours: giving the slot back may delete the
    // combined mesh.
    CloudQuadRenderer::ReleaseObject();
    tree.batcher.ReleaseCloudSlot(cloudSlot);
}

void CloudQuadRenderer::ApplyTriangles(const EdgeLods& lods) {
    meshData->ApplyTriangles(lods);
    // The combined mesh has triangles of its own, so a quad on show has to write them anew.
    if (isInBatch) ShowInBatch(true);
}

void CloudQuadRenderer::SetShown(bool shown) {
    if (tree.batcher.combineMeshes) return ShowInBatch(shown);
    const auto look = [&](TerrainUvRegion region) { return tree.terrain.cloudMaterials->GetMaterial(region); };
    if (!clouds && shown)
        clouds = tree.objectPool.Get(
            tree.terrain, meshData->origin, meshData->mesh,
            {look(TerrainUvRegion::Center), look(TerrainUvRegion::Top), look(TerrainUvRegion::Transition)}, {},
            QuadOrder::Clouds);
    if (clouds) clouds->SetActive(shown);
}

void CloudQuadRenderer::SetLayer(int layer) {
    if (clouds) clouds->layer = layer;
}

void CloudQuadRenderer::ReleaseObject() {
    if (isInBatch) ShowInBatch(false);
    if (clouds) tree.objectPool.Release(*clouds);
    clouds = {};
}

void CloudQuadRenderer::ShowInBatch(bool shown) {
    const bool isNew = !cloudSlot.cloudMesh;
    if (isNew) cloudSlot = tree.batcher.AllocateCloudSlot(meshData->origin);
    CombinedChunkMesh& all = tree.batcher.GetCloudsMesh(*cloudSlot.cloudMesh);
    // Corners go in once, with the slot. Hiding leaves them there, so showing again needs only
    // triangles.
    if (isNew) all.SetSlotVertices(cloudSlot.slot, meshData->mesh->data(), meshData->origin);
    if (shown) all.SetSlotIndices(cloudSlot.slot, meshData->mesh->data().subMeshes);
    else all.ClearSlot(cloudSlot.slot);
    isInBatch = shown;
}
