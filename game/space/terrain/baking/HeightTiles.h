// The height maps that cover whole biomes, over and over: hills, dunes, craters, valleys with running water.
#pragma once

#include <string>
#include <vector>

#include "game/space/terrain/heights/SamplerDecompressor.h"

// Square; 0 to 1, row after row, without a seam.
struct HeightTile {
    int size = 0;
    std::vector<float> heights;
    SamplerData ToSampler() const;
    HeightTile Half() const;  // of half the size, the same in sight
};

HeightTile MakeHeightTile(const std::string& name, int size);  // throws for a name that nobody has heard of
HeightTile MakeRunningWater(int size, double strength, int steps, int blurs, int seed);
void BlurTile(HeightTile& tile);     // over the eight neighbours
void StretchTile(HeightTile& tile);  // to 0 and 1
