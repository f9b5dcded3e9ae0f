// How the clouds of whole planets are baked: content/clouds/Earth.json becomes a cube that tells how much cloud lies in
// each direction from the planet's middle.
#pragma once

#include "engine/baking/Baker.h"

void BakeClouds(BakeJob& job);
