// Works out the ground of one planet from its maps. It never changes, so any thread may ask it, for as long as it
// holds on to it: also while the planet is being unloaded.
#pragma once

#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/heights/TerrainRuntime.h"

struct TerrainSample {
    double height = 0;                     // metres above the radius
    std::array<float, 6> groundWeights{};  // of the biomes A to F; together 1
    glm::vec4 groundWeightsABCD() const {
        return {groundWeights[0], groundWeights[1], groundWeights[2], groundWeights[3]};
    }
    Vector2 groundWeightsEF() const { return {groundWeights[4], groundWeights[5]}; }
};

class HeightSampler {
public:
    // With all maps assigned.
    HeightSampler(double planetRadius, const TerrainGlobalData& definition, TerrainRuntime runtime);

    // Directions from the planet's centre, of any length, turning with the ground.
    TerrainSample SampleTerrain(const Double3& direction, bool withGroundWeights) const;
    double GetTerrainHeight(const Double3& direction) const { return SampleTerrain(direction, false).height; }
    Double3 GetTerrainNormal(const Double3& position) const;

    const double radius, minTerrainHeight, maxTerrainHeight;
    const TerrainRuntime runtime;

private:
    using Weights = std::array<double, 6>;
    Weights BiomeWeights(const CubeFaceUV& place) const;
    double LayerHeights(const TerrainRuntime::Biome& biome, const BipolarUVs& place) const;

    const HeightRange globalHeight;
    const int defaultBiome;
};
