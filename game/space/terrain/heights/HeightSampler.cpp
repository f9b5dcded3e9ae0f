/*
 * Computes the height at a direction as a sum: the global map, then the landmarks, then the
 * repeated layers of the biomes, weighted. Biome weights come from the mask and are shifted by
 * landmarks on the way, so the landmarks have to be through before the layers are added. There are
 * two sets of weights, one that shapes the terrain and one that is handed out for the ground's
 * look.
 */
#include "game/space/terrain/heights/HeightSampler.h"

#include "game/space/terrain/heights/TerrainProjection.h"

namespace {
// Moves all weights the same part of the way towards one biome, so their sum stays 1. From (1, 0,
// 0, ...) with biome 2 and part 0.25 comes (0.75, 0, 0.25, ...).
template <class Weights> void BlendTowards(Weights& weights, int biome, double part) {
    for (int i = 0; i < 6; ++i) weights[i] += part * ((i == biome) - weights[i]);
}

int CheckedBiome(int index) {
    if (index < 0 || index > 5) throw std::out_of_range("There is no biome " + std::to_string(index));
    return index;
}

// How much of a landmark there is, and where on it.
struct LandmarkPlace {
    // While part is 0 the landmark has no effect, and u and v must not be used: they may lie
    // outside the map.
    double u = 0, v = 0, part = 0;

    LandmarkPlace(const TerrainRuntime::Landmark& landmark, const glm::dvec3& direction) {
        if (!landmark.active) return;
        const glm::dvec3 place = landmark.landmarkRotation * direction;
        if (place.z > 0) return;  // on the far side
        // landmarkSize counts from the middle to the edge, on a ball of radius 1. With a size of
        // 0.1, x = 0.05 gives u = 0.75 and x = 0.1 gives 1.
        u = 0.5 * place.x / landmark.landmarkSize.x + 0.5;
        v = 0.5 * place.y / landmark.landmarkSize.y + 0.5;
        if (u >= 0 && u <= 1 && v >= 0 && v <= 1) part = landmark.mask->Sample(false, u, v);
    }
};
}

// Members are built in the order of the class: runtime must stay declared before defaultBiome,
// which reads it. The default biome is checked only when no mask is active, as it isn't used
// otherwise.
HeightSampler::HeightSampler(double planetRadius, const TerrainGlobalData& definition, TerrainRuntime ready)
    : radius(planetRadius),
      minTerrainHeight(definition.minTerrainHeight),
      maxTerrainHeight(definition.maxTerrainHeight),
      runtime(std::move(ready)),
      globalHeight(definition.globalHeight),
      defaultBiome(runtime.biomeMaskActive ? 0 : CheckedBiome(definition.defaultBiomeIndex_Temp)) {}

// The four biomes sit at the corners of a square, cut along its diagonal.
HeightSampler::Weights HeightSampler::BiomeWeights(const CubeFaceUV& place) const {
    Weights weights{};
    if (!runtime.biomeMaskActive) {
        weights[defaultBiome] = 1;
        return weights;
    }
    const auto [r, g] = runtime.globalBiomeMask->SampleCube(place);
    // Both halves add up to 1 and agree on the diagonal r + g = 1. For r = 0.75 and g = 0.5 the
    // other half gives (0, 0.5, 0.25, 0.25). The last two biomes never come from the mask, only
    // from the default or a landmark.
    if (r + g <= 1) return {1 - r - g, r, g, 0, 0, 0};
    return {0, 1 - g, 1 - r, r + g - 1, 0, 0};
}

double HeightSampler::LayerHeights(const TerrainRuntime::Biome& biome, const BipolarUVs& place) const {
    double height = 0;
    for (const auto* layer : {&biome.layerLarge, &biome.layerMedium, &biome.layerSmall}) {
        if (!layer->active) continue;
        const double value = TerrainSampleOffsets::SampleLayer(*layer->heightmap, layer->repeat, layer->antiTile,
                                                               runtime.antiTileConfig, place);
        // The map's value leads from startHeight to endHeight: with -10, 30 and a value of 0.25
        // the layer adds 0. Layers add up and aren't averaged.
        height += layer->startHeight + value * (layer->endHeight - layer->startHeight);
    }
    return height;
}

TerrainSample HeightSampler::SampleTerrain(const Double3& towards, bool withGroundWeights) const {
    const double length = towards.magnitude();
    // Written with a negation so that NaN is caught as well. The answer is height 0 with all
    // weights 0.
    if (!(length > 1e-5) || !std::isfinite(length)) return {};
    const Double3 direction = towards / length;
    const CubeFaceUV place = CubeFaceUV::Of(direction);
    // Copied before the landmarks, so that overwriting the terrain's weights leaves those of the
    // ground alone.
    Weights terrain = BiomeWeights(place), ground = terrain;

    double height = 0;
    if (runtime.globalHeightActive) height = globalHeight.At(runtime.globalHeightmap->SampleCube(place));
    for (const TerrainRuntime::Landmark& landmark : runtime.landmarks) {
        const LandmarkPlace on(landmark, ToGlm(direction));
        if (on.part <= 0) continue;
        const double value = landmark.heightmap->Sample(false, on.u, on.v);
        // Fades out with the landmark's mask: part 0.5 and a value of 0.5 between 0 and 200 metres
        // add 50.
        height += on.part * (landmark.startHeight + value * (landmark.endHeight - landmark.startHeight));
        // A negative index leaves the weights as they are. Where landmarks overlap, the later one
        // in the list shifts what the earlier ones left.
        if (landmark.overwriteTerrainWeights >= 0) BlendTowards(terrain, landmark.overwriteTerrainWeights, on.part);
        if (withGroundWeights && landmark.overwriteGroundWeights >= 0)
            BlendTowards(ground, landmark.overwriteGroundWeights, on.part);
    }

    const BipolarUVs tiles = TerrainProjection::GetBlendedUVs(direction, runtime.bipolarTransitionSize);
    for (int i = 0; i < 6; ++i)
        if (terrain[i] > 0) height += terrain[i] * LayerHeights(runtime.biomes[i], tiles);

    TerrainSample sample{height, {}};
    // Callers that pass false get zeros here and must not use the weights.
    if (withGroundWeights) std::copy(ground.begin(), ground.end(), sample.groundWeights.begin());
    return sample;
}

// Takes the slope from two nearby points on the sampled surface. Unlike in SampleTerrain the
// length counts: position has to be in metres from the centre, as the steps are at most one metre
// long.
Double3 HeightSampler::GetTerrainNormal(const Double3& position) const {
    const Double3 up = position.normalized();
    // The second axis takes over near the poles, where up and Double3::up are almost parallel and
    // their cross product would shrink to nothing.
    const Double3 across = Double3::Cross(up, std::abs(up.y) < 0.9 ? Double3::up : Double3::right);
    const Double3 along = Double3::Cross(up, across);
    const auto surface = [&](const Double3& place) { return place.normalized() * (radius + GetTerrainHeight(place)); };
    const Double3 here = surface(position);
    // Both steps go backwards, and the order of the two makes the normal point outwards.
    // Exchanging them would turn it into the ground.
    return Double3::Cross(surface(position - across) - here, surface(position - along) - here).normalized();
}
