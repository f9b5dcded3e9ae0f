/*
 * Answers questions about a planet's ground from the sampler it currently holds, and as a smooth
 * ball while it holds none. Heights and altitudes are those of the finest triangles, while
 * SampleTerrain and the normal come from the maps directly, so the two can differ slightly between
 * grid points.
 */
#include "game/space/terrain/heights/HeightGenerator.h"

#include "game/space/planets/Planet.h"
#include "game/space/terrain/grid/FinestGrid.h"

HeightGenerator::HeightGenerator(const Planet& planet) : radius(planet.radius) {
    if (!planet.terrainData) return;
    minTerrainHeight = planet.terrainData->minTerrainHeight;
    maxTerrainHeight = planet.terrainData->maxTerrainHeight;
}

TerrainSample HeightGenerator::SampleTerrain(const Double3& direction, bool withGroundWeights) const {
    // Without a sampler the weights are all 0 and don't add up to 1.
    return ground ? ground->SampleTerrain(direction, withGroundWeights) : TerrainSample{};
}

double HeightGenerator::GetTerrainHeight(const Double3& direction) const {
    return ground ? FinestGrid::Under(*ground, direction).height : 0;
}

Vector3 HeightGenerator::GetTerrainNormal(const Double3& position) const {
    return ground ? ground->GetTerrainNormal(position) : position.normalized();
}

double HeightGenerator::GetAltitudeAboveTerrain(const Double3& position) const {
    // Measured along the line to the planet's centre, not at right angles to the slope. Negative
    // below the ground.
    return position.magnitude() - (radius + GetTerrainHeight(position));
}

HeightGenerator* HeightGenerator::Of(const Planet& planet) {
    // The cast gives null both for another kind of source and for a planet without one.
    return dynamic_cast<HeightGenerator*>(planet.heightGenerator.get());
}
