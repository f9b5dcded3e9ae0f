/*
 * Samples tiled height layers so that their repetition shows less. SampleLayer scales the planet's
 * coordinates to tiles and blends the two projections; for layers that vary, each projection goes
 * through SampleAntiTiled. There a noise value picks two neighbouring variants of the tile, which
 * SampleVariant shifts and perhaps turns, and mixes them.
 */
#include "game/space/terrain/heights/TerrainSampleOffsets.h"

#include <algorithm>

const Double2 TerrainSampleOffsets::AntiTileOffsets[8] = {{0, 0},         {0.371, 0.683}, {0.825, 0.156},
                                                          {0.494, 0.927}, {0.218, 0.412}, {0.756, 0.589},
                                                          {0.083, 0.834}, {0.612, 0.297}};

namespace {
// Variants wrap round: the offset repeats after eight, the turn after four. Variant 5, when
// turned, takes offset (0.756, 0.589) and one quarter turn.
double SampleVariant(const Heightmap& layer, AntiTile way, int variant, double u, double v) {
    const Double2& offset = TerrainSampleOffsets::AntiTileOffsets[variant & 7];
    switch (way == AntiTile::Turned ? variant & 3 : 0) {  // a quarter turn each
        case 0: return layer.Sample(true, u + offset.x, v + offset.y);
        case 1: return layer.Sample(true, -v + offset.x, u + offset.y);
        case 2: return layer.Sample(true, -u + offset.x, -v + offset.y);
        default: return layer.Sample(true, v + offset.x, -u + offset.y);
    }
}
}

double TerrainSampleOffsets::SampleAntiTiled(const Heightmap& layer, AntiTile way, const AntiTileConfig& config,
                                             double u, double v, double noiseScale) {
    // With 5 steps and sharpness 4, noise of 0.42 gives n = 2.1, variant 2 and part 0.4, smoothed
    // to 0.352 of variant 3. From n = 2.25 on only variant 3 is left, and at n = 3 it carries on
    // as the first of the next pair, so heights don't jump.
    const double n = config.noise->Sample(true, u * noiseScale, v * noiseScale) * config.steps;
    const int variant = int(n);
    double part = std::clamp((n - variant) * config.sharpness, 0.0, 1.0);
    part = part * part * (3 - 2 * part);
    double height = 0;
    if (part < 1) height += (1 - part) * SampleVariant(layer, way, variant, u, v);
    if (part > 0) height += part * SampleVariant(layer, way, variant + 1, u, v);
    return height;
}

double TerrainSampleOffsets::SampleLayer(const Heightmap& layer, int repeat, AntiTile way, const AntiTileConfig& config,
                                         const BipolarUVs& place) {
    const bool varies = way != AntiTile::None && config.IsValid();
    // Rounded so that a whole number of noise tiles fits one unit of the coordinates and the noise
    // meets at the seam too. Scale 0.2 with repeat 62 gives 12.4, so 12 noise tiles, or 12 / 62
    // for each layer tile.
    const double noiseScale = varies ? std::max(1.0, std::nearbyint(config.scale * repeat)) / repeat : 0;
    const auto at = [&](const Double2& uv) {
        const double u = uv.x * repeat, v = uv.y * repeat;
        return varies ? SampleAntiTiled(layer, way, config, u, v, noiseScale) : layer.Sample(true, u, v);
    };
    double height = 0;
    // A projection without weight must be skipped, not multiplied by zero: its coordinates may be
    // infinite and would make the sum NaN.
    if (place.blend < 1) height += (1 - place.blend) * at(place.a);
    if (place.blend > 0) height += place.blend * at(place.b);
    return height;
}
