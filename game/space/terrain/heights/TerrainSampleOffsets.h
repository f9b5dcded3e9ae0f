// Tiled maps repeat. From above it shows, so parts of them are turned and shifted, as a noise map says. Dunes all
// follow one wind: they are only shifted.
#pragma once

#include "game/space/terrain/heights/Heightmap.h"

enum class AntiTile { None, Turned, Shifted };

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
    static double SampleAntiTiled(const Heightmap& layer, AntiTile way, const AntiTileConfig& config, double u,
                                  double v, double noiseScale);
    // `repeat` tiles for one unit of the coordinates.
    static double SampleLayer(const Heightmap& layer, int repeat, AntiTile way, const AntiTileConfig& config,
                              const BipolarUVs& place);
};
