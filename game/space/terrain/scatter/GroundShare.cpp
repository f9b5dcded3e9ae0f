/*
 * Works out how much of the second ground shows by holding the share map against a limit that
 * noise, slope and height move up and down. Steep ground overrules the map, and decides alone
 * where the map or the noise is absent.
 */
#include "game/space/terrain/scatter/GroundShare.h"

#include "engine/math/SmoothStep.h"
#include "game/space/terrain/heights/TerrainProjection.h"

namespace {
// As GroundColour.glsl has them
double Patches(const HeightSampler& ground, const BipolarUVs& place, double km, double turn, const Double2& bent) {
    const double count = 2 * pi * ground.radius / (km * 1000);
    // Whole numbers, so that a step of 1 in uv moves the noise by whole tiles: a radius of 100 km
    // with 71 km and a turn of 0.35 gives 8 and 3.
    const double a = std::round(count * std::cos(turn)), b = std::round(count * std::sin(turn));
    const auto at = [&](const Double2& uv) {
        return ground.runtime.antiTileConfig.noise->Sample(true, uv.x * a - uv.y * b + bent.x,
                                                           uv.x * b + uv.y * a + bent.y);
    };
    double value = -0.5;
    if (place.blend < 1) value += (1 - place.blend) * at(place.a);
    if (place.blend > 0) value += place.blend * at(place.b);
    return value;
}
}

double GroundShareAt(const HeightSampler& ground, const Double3& direction, const TerrainSample& sample, double slope) {
    const double steep = SmoothStep(0.45, 0.75, slope);
    if (!ground.runtime.groundShare || !ground.runtime.antiTileConfig.noise) return steep;
    const double share = ground.runtime.groundShare->SampleCube(CubeFaceUV::Of(direction));
    if (share <= 0 || share >= 1) return std::max(share, steep);
    const BipolarUVs place = TerrainProjection::GetBlendedUVs(direction, ground.runtime.bipolarTransitionSize);
    // From large to small: the coarser patches bend the coordinates of the finer ones, so the
    // order matters.
    const double p0 = Patches(ground, place, 71, 0.35, {}), p1 = Patches(ground, place, 17, 0.9, {0.3 * p0, -0.3 * p0});
    const double p2 = Patches(ground, place, 3.1, 1.3, {0.35 * p1, 0.35 * p0});
    const double p3 = Patches(ground, place, 0.4, 0.6, {0.35 * p2, 0.35 * p1});
    double bySlope = 0;
    for (std::size_t i = 0; i < ground.runtime.biomes.size(); ++i)
        bySlope += sample.groundWeights[i] * ground.runtime.biomes[i].groundBySlope;
    const double patched = 0.5 + 0.45 * p0 + 0.45 * p1 + 0.28 * p2 + 0.1 * p3;
    const double high = SmoothStep(100, 280, sample.height);
    // Slopes lower the limit and height raises it: above 280 the first term is 1.25 on level
    // ground and 0.31 at a slope of 0.3.
    const double shelf = 0.1 / (0.1 + slope) * std::lerp(0.5, 1.25, high) + 0.12 * (p2 + p3);
    // Lies between 0.06 and 0.94. At a limit of 0.5, a share of 0.41 gives nothing, 0.5 half and
    // 0.59 everything.
    const double limit = 0.06 + 0.88 * std::clamp(std::lerp(patched, shelf, bySlope), 0.0, 1.0);
    return std::max(SmoothStep(limit - 0.09, limit + 0.09, share), steep);
}
