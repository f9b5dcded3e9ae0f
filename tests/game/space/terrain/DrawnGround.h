// What a planet's quads are drawn with, by itself.
#pragma once

#include "engine/scene/Scene.h"
#include "game/space/terrain/quads/TerrainRenderer.h"

inline TerrainRenderer& AddGround(Planet& planet) {
    SceneObject& object = Scenes::New("Planet").Add("Terrain");
    TerrainRenderer& terrain = object.Add<TerrainRenderer>();
    terrain.quadsHolder = object;
    terrain.Initialize(0, planet, false, nullptr);
    return terrain;
}
