// What grows and lies where on a planet, and how that looks from above.
#pragma once

#include <vector>

#include <glm/vec4.hpp>

#include "game/space/terrain/baking/PlanetShape.h"
#include "game/space/terrain/heights/Heightmap.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"

struct PlanetMaps {
    // Both throw with the place in the recipe.
    PlanetMaps(const PlanetShape& shape, const Json& biomes, const Json& colours, const TerrainGlobalData& definition);

    std::vector<glm::vec4> weights;  // of the biomes A to D, as the game will read them
    std::vector<float> share;        // of each biome's second ground
    std::vector<Vector3> colour;     // linear light

    SamplerData Mask(int size) const;  // two values a texel
    SamplerData Share() const;
    std::vector<std::byte> Picture() const;  // sRGB, alpha: the share

private:
    void TakeBiomes(const PlanetShape& shape, const Json& list);
    void TakeColours(const PlanetShape& shape, const Json& list, const TerrainGlobalData& definition);
    void ReachIntoTheSea(const PlanetShape& shape);
    const CubeGrid& grid;
};
