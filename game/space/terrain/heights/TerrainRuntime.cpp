/*
 * Converts an authored planet definition into runtime landmarks and biome layers, then ties them
 * to their maps. The constructor does the arithmetic and fills both lists in the definition's
 * order. AssignHeightmaps and AssignArraySlots come after it and match entries by index alone, so
 * they need the same definition with its order unchanged. The first fetches maps to sample heights
 * from, the second looks up where the packed textures lie in their arrays.
 */
#include "game/space/terrain/heights/TerrainRuntime.h"

#include <stdexcept>

#include <glm/gtc/quaternion.hpp>

#include "engine/math/Rotation.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/textures/TerrainTextureArrays.h"

glm::vec4 TerrainRuntime::ToLinearVector(const Colour& colour) { return colour.Linear(); }

TerrainRuntime::Landmark TerrainRuntime::MakeLandmark(const LandmarkData& authored, double planetRadius) {
    Landmark landmark;
    landmark.active = authored.enabled;
    // The rightmost turn acts first: longitude about y, then latitude about x, which brings the
    // landmark's middle onto the z axis. Only then does its own rotation spin it about that axis;
    // in another order it would move the middle away.
    landmark.landmarkRotation =
        glm::mat3_cast(AngleAxis(authored.rotation, Double3::forward) * AngleAxis(-authored.latitude, Double3::right) *
                       AngleAxis(authored.longitude, Double3::up));
    // 500 is half of a kilometre's 1000 metres. A width of 100 km on a radius of 1,000,000 m gives
    // 100 * 500 / 1,000,000 = 0.05 radii to each side.
    landmark.landmarkSize = Double2(authored.widthKm.x, authored.widthKm.y) * (500 / planetRadius);
    landmark.startHeight = authored.height.start;
    landmark.endHeight = authored.height.end;
    landmark.flattenPlanetCurvature = authored.flattenPlanetCurvature;
    landmark.alphaModStrength = authored.alphaModStrength;
    landmark.alphaModOffset = authored.alphaModOffset;
    landmark.alphaModColor = ToLinearVector(authored.alphaModColor);
    landmark.overwriteColor = ToLinearVector(authored.overwriteColor);
    landmark.overwriteTerrainWeights = authored.overwriteTerrainBiome;
    landmark.overwriteGroundWeights = authored.overwriteGroundBiome;
    return landmark;
}

TerrainRuntime::HeightmapLayer TerrainRuntime::MakeLayer(const HeightmapLayerData& authored, double planetRadius) {
    HeightmapLayer layer;
    layer.active = authored.enabled;
    const double width = authored.widthKm * 1000.0f;
    // A radius of 1,000,000 m and a width of 100 km give 62.8, cut to 62. The count has to be
    // whole: the angle jumps by 2 at its seam, which is then a whole number of tiles, so the
    // pattern meets itself. Widths larger than the way round give 1, and so does a width of zero,
    // which would otherwise be a divisor.
    layer.repeat = width > 0 ? std::max(1, int(planetRadius * 2 * pi / width)) : 1;
    if (authored.useAntiTile) layer.antiTile = authored.antiTileTurns ? AntiTile::Turned : AntiTile::Shifted;
    layer.startHeight = authored.height.start;
    layer.endHeight = authored.height.end;
    layer.alphaModStrength = authored.alphaModStrength;
    layer.alphaModOffset = authored.alphaModOffset;
    layer.alphaModColor = ToLinearVector(authored.alphaModColor);
    return layer;
}

// The transition size is kept above zero because blending divides by it. The biome mask counts as
// active only if it is switched on and also names an asset.
TerrainRuntime::TerrainRuntime(double planetRadius, const TerrainGlobalData& definition)
    : bipolarTransitionSize(std::max(definition.bipolarTransitionSize, 0.0001f)),
      globalHeightActive(definition.globalHeightActive),
      biomeMaskActive(definition.biomeMaskActive && definition.biomeMaskTex.HasAssetGuid()) {
    // Landmarks that are switched off count too: six pass, seven throw.
    if (definition.landmarks.size() > MaxLandmarks)
        throw std::runtime_error("Maximum of " + std::to_string(MaxLandmarks) + " landmarks supported");
    // The noise map stays null until AssignHeightmaps. Until then IsValid() is false and
    // SampleLayer samples layers plainly, without variants.
    antiTileConfig = {nullptr, definition.antiTileSteps, definition.antiTileSharpness, definition.antiTileScale};
    for (const LandmarkData& authored : definition.landmarks) landmarks.push_back(MakeLandmark(authored, planetRadius));
    // Biomes keep the order of GetBiomes(), by which both Assign methods find them again.
    for (const BiomeData* authored : definition.GetBiomes()) {
        Biome& biome = biomes.emplace_back();
        biome.layerLarge = MakeLayer(authored->layerLarge, planetRadius);
        biome.layerMedium = MakeLayer(authored->layerMedium, planetRadius);
        biome.layerSmall = MakeLayer(authored->layerSmall, planetRadius);
        biome.overwriteColor = ToLinearVector(authored->overwriteColor);
        biome.groundBySlope = authored->ground.blendMode == GroundBlendMode::Slopes;
        biome.groundLayerA = authored->ground.layerA.IndexIn(definition);
        // Without a layer B the index of A stands in, so both indices name the same ground and
        // blending them changes nothing.
        biome.groundLayerB =
            authored->ground.UsesLayerB() ? authored->ground.layerB.IndexIn(definition) : biome.groundLayerA;
    }
}

// Call it with the definition that the constructor got: the loops run over the runtime lists and
// index the authored ones unchecked, so a shorter definition would be read past its end.
void TerrainRuntime::AssignHeightmaps(const TerrainGlobalData& definition, Maps& maps) {
    const std::string& planet = definition.name;
    if (globalHeightActive)
        globalHeightmap = maps.GetHeightmap(definition.globalHeightTex.assetGuid, planet + "-globalHeight", true);
    if (biomeMaskActive)
        globalBiomeMask = maps.GetBiomeMask(definition.biomeMaskTex.assetGuid, planet + "-globalBiome", true);
    // The ground share and the noise are fetched whatever the flags say, unlike the two global
    // maps above.
    groundShare = maps.GetHeightmap(definition.groundShareTex.assetGuid, planet + "-groundShare", true);
    antiTileConfig.noise = maps.GetHeightmap(definition.antiTileNoiseTex.assetGuid, planet + "-antiTileNoise", false);
    for (std::size_t i = 0; i < landmarks.size(); ++i) {
        const LandmarkData& authored = definition.landmarks[i];
        const std::string number = std::to_string(i);
        // Landmarks get both maps even when they are not active; biome layers below get theirs
        // only when enabled.
        landmarks[i].heightmap =
            maps.GetHeightmap(authored.heightTex.assetGuid, planet + "-landmarkHeight_" + number, false);
        landmarks[i].mask = maps.GetHeightmap(authored.maskTex.assetGuid, planet + "-landmarkMask_" + number, false);
    }
    const auto authoredBiomes = definition.GetBiomes();
    for (std::size_t b = 0; b < biomes.size(); ++b) {
        const auto assign = [&](HeightmapLayer& layer, const HeightmapLayerData& authored, const char* size) {
            // A disabled layer keeps a null heightmap, so look at `active` before sampling it.
            if (authored.enabled)
                layer.heightmap = maps.GetHeightmap(authored.heightTex.assetGuid,
                                                    planet + "-biome_" + std::to_string(b) + "_layer_" + size, false);
        };
        assign(biomes[b].layerLarge, authoredBiomes[b]->layerLarge, "large");
        assign(biomes[b].layerMedium, authoredBiomes[b]->layerMedium, "medium");
        assign(biomes[b].layerSmall, authoredBiomes[b]->layerSmall, "small");
    }
}

// Needs packedArrays to be there, as it is dereferenced at once. Until this has run, slots hold
// their default of array 0, slice 0, which looks like a real place and not like the -1 for
// nowhere.
void TerrainRuntime::AssignArraySlots(const TerrainGlobalData& definition) {
    const PackedArrays& packed = *definition.packedArrays;
    for (std::size_t i = 0; i < landmarks.size(); ++i) {
        const LandmarkData& authored = definition.landmarks[i];
        landmarks[i].maskTex = GeneratedArrayData::FindSlot(authored.packedMaskTex.assetGuid, packed.landmarkMasks);
    }
    const auto authoredBiomes = definition.GetBiomes();
    for (std::size_t b = 0; b < biomes.size(); ++b) {
        const auto layers = authoredBiomes[b]->GetLayers();
        // Pairs with GetLayers() by position, so that must yield large, medium, small in this
        // order; otherwise layers would show each other's textures.
        HeightmapLayer* const slots[] = {&biomes[b].layerLarge, &biomes[b].layerMedium, &biomes[b].layerSmall};
        for (int l = 0; l < 3; ++l)
            slots[l]->heightTex =
                GeneratedArrayData::FindSlot(layers[l]->packedHeightTex.assetGuid, packed.layerHeightmaps);
    }
}
