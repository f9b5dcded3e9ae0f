// How the ground of all planets is baked from its recipes in content/terrain. Each result is a folder of maps and
// textures with a list of them, resources.json.
#pragma once

#include "engine/baking/Baker.h"

void BakeHeightTiles(BakeJob& job);  // heights.json: the tiled height maps that planets share
void BakeGrounds(BakeJob& job);      // grounds.json: what the ground is made of, from close by
void BakePlanet(BakeJob& job);       // planets/Earth.json

// All that the results depend on besides their recipes.
std::string PlanetInputs(BakeJob& job);
