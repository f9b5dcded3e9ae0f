/*
 * Builds one base material from a planet's properties and copies it into variants that differ by
 * keywords, along with a cloudless one and, for oceans off the map, two for the deep sea. What
 * every copy shares has to be set on the base before the loop. Later changes go through
 * ForEachMaterial, which reaches the variants and the special ones alike.
 */
#include "game/space/terrain/quads/paint/GroundMaterials.h"

#include <stdexcept>

#include "engine/graphics/Material.h"
#include "engine/graphics/Quality.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/textures/GroundRuntime.h"
#include "game/tools/settings/DevToggles.h"

GroundMaterials::GroundMaterials(Planet& planet, bool map) {
    Material start(DevToggles::disablePlanetShaders ? "mehTerrain" : "TerrainGround");
    start.name = planet.name + " Ground";
    start.Set("_Radius", planet.radius);
    start.Set("_LightColorGradient", AtmosphereSettings::LightFor(planet, {.map = map}));
    if (planet.hasOceans) WaterMaterials::ApplyOceanProperties(start, planet, map);
    // Names grow with the keywords: on the map, a planet called P ends up with "P Ground Map
    // IncludeWater".
    const auto enable = [](Material& material, const char* keyword) {
        material.name += std::string(" ") + keyword;
        material.SetKeyword(keyword);
    };
    start.Set("_Slant", Quality::hasCard ? 16.0 : 3.0);
    if (map) enable(start, "Map");
    start.SetKeyword("CLOUDED", planet.hasClouds && !map);
    for (const bool includeWater : {false, true})
        for (const bool far : {false, true}) {
            // A dry planet gets two variants instead of four, and Get throws when asked for water
            // there.
            if (includeWater && !planet.hasOceans) continue;
            const auto material = std::make_shared<Material>(start);
            if (includeWater) enable(*material, "IncludeWater");
            material->SetKeyword("CLOSE", !far && !map);
            material->SetKeyword("SHORE", planet.hasOceans);
            variants.push_back({{far, includeWater}, material});
        }
    // The default Use is near and without water, a variant that the loop makes for every planet.
    nearest = std::make_shared<Material>(*Get({}));
    nearest->SetKeyword("CLOUDED", false);
    if (planet.hasOceans && !map) {
        floor = std::make_shared<Material>(*Get({}));
        openSea = std::make_shared<Material>(*Get({.far = true, .includeWater = true}));
        openSea->SetKeyword("HIDDEN");
    }
    // Only now do all the materials exist: ForEachMaterial dereferences `nearest` without a check.
    planet.terrainData->groundRuntimeData->SetGroundProperties([&](const auto& set) { ForEachMaterial(set); });
    SetDebugView(planet.terrainData->viewMode);
}

const std::shared_ptr<Material>& GroundMaterials::Get(Use use) const {
    for (const Variant& variant : variants)
        if (variant.use.far == use.far && variant.use.includeWater == use.includeWater) return variant.material;
    throw std::out_of_range("Material variant not found.");
}

void GroundMaterials::ForEachMaterial(const std::function<void(Material&)>& action) const {
    for (const Variant& variant : variants) action(*variant.material);
    action(*nearest);
    // Both are null on the map and on planets without oceans.
    for (const auto& material : {floor, openSea})
        if (material) action(*material);
}

void GroundMaterials::ShowDeepFloor(bool shown) const {
    if (floor) floor->SetKeyword("HIDDEN", !shown);
}

void GroundMaterials::SetDebugView(ViewMode mode) {
    ForEachMaterial([mode](Material& material) {
        material.Set("_DebugView", int(mode));
        material.SetKeyword("DEBUG_VIEW", mode != ViewMode::Final);
    });
}
