// Tiled maps repeat. From above it shows, so parts of them are turned and shifted, as a noise map says.
#pragma once

#include "game/terrain/heights/Heightmap.h"

struct AntiTileConfig {
    std::shared_ptr<const Heightmap> noise;
    double steps = 5, sharpness = 4, scale = 0.2;
    bool IsValid() const { return bool(noise); }
};

// Where a direction lies on tiles that cover the whole planet: around the y axis (A), and near its poles around the
// z axis (B).
struct BipolarUVs {
    Double2 a, b;
    double blend = 0;  // 0: only A, 1: only B. The other one may be infinite.
};

struct TerrainSampleOffsets {
    static const Double2 AntiTileOffsets[8];  // shaders use the same

    // noiseScale: tiles of the noise map for each tile of the layer.
    static double SampleAntiTiled(const Heightmap& layer, const AntiTileConfig& config, double u, double v,
                                  double noiseScale);
    // `repeat` tiles for one unit of the coordinates.
    static double SampleLayer(const Heightmap& layer, int repeat, bool antiTile, const AntiTileConfig& config,
                              const BipolarUVs& place);
};
