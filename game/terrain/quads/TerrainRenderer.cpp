#include "game/terrain/quads/TerrainRenderer.h"

#include "game/environment/sky/SkyMaterials.h"
#include "game/planets/Planet.h"

COMPONENT(TerrainRenderer)

void TerrainRenderer::Initialize(int on, Planet& planet, bool map, std::shared_ptr<Material>) {
    layer = on;
    if (map) return;
    if (planet.hasOceans) waterMaterials = std::make_shared<WaterMaterials>(planet, false);
    if (planet.hasClouds) cloudMaterials = std::make_shared<CloudMaterials>(planet);
}
