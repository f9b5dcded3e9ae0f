// What a place is covered with: on which of its biome's two grounds it lies. The same rule paints the planet.
#pragma once

#include "game/space/terrain/heights/HeightSampler.h"

// How much of a biome's second ground there is at a place, 0 to 1. Slope: rise over run.
double GroundShareAt(const HeightSampler& ground, const Double3& direction, const TerrainSample& sample, double slope);
