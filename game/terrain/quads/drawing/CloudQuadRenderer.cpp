/*
 * Draws the clouds over one quad with a scene object from the tree's pool. Despite its name,
 * BuildMeshDataAsync makes the mesh before it returns, and it must run before SetShown(true). The
 * object is fetched when first shown and handed back by ReleaseObject, after which SetShown can
 * fetch another.
 */
#include "game/terrain/quads/drawing/CloudQuadRenderer.h"

#include "engine/graphics/Mesh.h"
#include "engine/graphics/shaders/PropertyBlock.h"
#include "game/environment/sky/SkyMaterials.h"
#include "game/terrain/quads/TerrainQuadTree.h"
#include "game/terrain/quads/TerrainRenderer.h"

void CloudQuadRenderer::BuildMeshDataAsync(const QuadCoords& quad) {
    meshData.emplace(quad, *tree.terrain.planet, tree.hiddenRadius);
    // Adding `origin` turns the mesh's own bounds into the planet's coordinates.
    box.Add(meshData->origin + meshData->mesh->bounds().lowest);
    box.Add(meshData->origin + meshData->mesh->bounds().highest);
}

void CloudQuadRenderer::SetShown(bool shown) {
    const auto look = [&](TerrainUvRegion region) { return tree.terrain.cloudMaterials->GetMaterial(region); };
    if (!clouds && shown)
        clouds = tree.objectPool.Get(
            tree.terrain, meshData->origin, meshData->mesh,
            {look(TerrainUvRegion::Center), look(TerrainUvRegion::Top), look(TerrainUvRegion::Transition)}, {});
    if (clouds) clouds->SetActive(shown);
}

void CloudQuadRenderer::SetLayer(int layer) {
    if (clouds) clouds->layer = layer;
}

void CloudQuadRenderer::ReleaseObject() {
    if (clouds) tree.objectPool.Release(*clouds);
    clouds = {};
}
