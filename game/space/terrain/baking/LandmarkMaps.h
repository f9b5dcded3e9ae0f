// Heights and masks of landmarks: what a field covers, or a site that people have levelled.
#pragma once

#include "game/space/terrain/baking/PlanetShape.h"
#include "game/space/terrain/heights/Heightmap.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"

struct LandmarkMaps {
    SamplerData height, mask;
};

// A field of the planet, seen from above. Adds no height.
LandmarkMaps MakeFieldLandmark(const PlanetShape& shape, const LandmarkData& landmark, const Json& recipe);
// Level ground on a coast, among hills: on top of the global heights as the game reads them, so it comes out exact.
LandmarkMaps MakeSiteLandmark(const Heightmap& global, const HeightRange& globalHeight, double radius,
                              const LandmarkData& landmark, const Json& recipe);
