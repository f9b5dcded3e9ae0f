// Gives planets their ground: what it is made up of when the game starts, its heights whenever they are loaded.
#pragma once

#include <memory>

class Planet;
class Planetarium;
struct TerrainGlobalData;

struct PlanetTerrain {
    // From the baked content. A planet whose definition is missing or broken stays smooth; the log says why.
    static void SetUp(Planetarium& planets);
    static void SetUp(Planet& planet, std::shared_ptr<TerrainGlobalData> definition);

    static void LoadNow(Planet& planet);      // waits for it; the planet then counts as loaded
    static void TakeHeights(Planet& planet);  // all maps are there
    static void Unload(Planet& planet);       // level at the radius again
};
