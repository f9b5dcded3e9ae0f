/*
 * Names the stored fields of a ground definition and gathers the textures it needs. GetCpuTextures
 * lists what the processor reads, and HeightmapDatabase loads its maps from that list;
 * GetPackedTextures lists what is drawn with. Both leave out landmarks and layers that are
 * switched off, and both walk the biome layers through ForEachLayer, which also numbers them.
 */
#include "game/space/terrain/heights/TerrainGlobalData.h"

#include "game/space/terrain/heights/Landmark.h"
#include "game/space/terrain/heights/TerrainRuntime.h"
#include "game/space/terrain/textures/GroundRuntime.h"
#include "game/space/terrain/textures/TerrainTextureArrays.h"

// The list of TerrainGlobalData leaves out viewMode and what is made while the game runs, such as
// packedArrays and landmarksOnMap.
DEFINE_FIELDS(LandmarkData, name, enabled, heightTex, maskTex, packedMaskTex, latitude, longitude, rotation, widthKm,
              height, flattenPlanetCurvature, overwriteColor, alphaModStrength, alphaModOffset, alphaModColor,
              overwriteTerrainBiome, overwriteGroundBiome)
DEFINE_FIELDS(HeightmapLayerData, enabled, heightTex, packedHeightTex, widthKm, height, useAntiTile, antiTileTurns,
              alphaModStrength, alphaModOffset, alphaModColor)
DEFINE_FIELDS(BiomeGroundData, blendMode, layerA, layerB)
DEFINE_FIELDS(BiomeData, name, overwriteColor, layerLarge, layerMedium, layerSmall, ground)
DEFINE_FIELDS(GroundTexData, albedoTex, normalTex, aoTex, packedGroundTex, textureScale, normalStrength, tintMode,
              tintA, tintB, albedoContrast, albedoAdjustment, neutralizationFineTune, smoothness)
DEFINE_FIELDS(GroundLayerData, layerName, id, closeTex, differentTexForFar, farTexSwitchLOD, farTex)
DEFINE_FIELDS(TerrainGlobalData, name, minTerrainHeight, maxTerrainHeight, placeholderColor, bipolarTransitionSize,
              globalHeightActive, globalHeightTex, globalHeight, globalHeightNormalStrength, globalDiffuseTex,
              packedGlobalDiffuseTex, groundShareTex, globalTint, globalAlphaMod, globalAlphaModColor,
              globalDiffuseOverwriteColor, biomeMaskActive, biomeMaskTex, packedBiomeMaskTex_Red,
              packedBiomeMaskTex_Green, defaultBiomeIndex_Temp, antiTileNoiseTex, antiTileNoisePackedTex, antiTileSteps,
              antiTileSharpness, antiTileScale, landmarks, biomeA, biomeB, biomeC, biomeD, biomeE, biomeF,
              groundTextureLodSwitchCount, groundLayers, places)

namespace {
constexpr std::size_t maxGroundLayers = 8;

std::string Numbered(const char* name, std::size_t index) { return name + std::to_string(index); }

// Goes biome by biome, and in each from the large layer to the small one. Numbers follow the
// position, so a disabled layer leaves a gap: with "_layerHeight_", the medium layer of biomeC is
// "biome_2_layerHeight_1" whatever else is off.
template <class F> void ForEachLayer(const TerrainGlobalData& data, const char* name, F use) {
    const auto biomes = data.GetBiomes();
    for (std::size_t b = 0; b < biomes.size(); ++b)
        for (std::size_t l = 0; l < 3; ++l)
            if (const HeightmapLayerData& layer = *biomes[b]->GetLayers()[l]; layer.enabled)
                use(layer, Numbered("biome_", b) + Numbered(name, l));
}
}

// Gives a position, not an id: in layers with the ids 7, 3 and 9, id 9 gives 2, while the unknown
// id 5 gives 0. An empty list gives 0 as well, so check for that before using the result as an
// index.
int GroundLayerRef::IndexIn(const TerrainGlobalData& definition) const {
    const auto& layers = definition.groundLayers;
    const auto found = std::find_if(layers.begin(), layers.end(), [&](const auto& layer) { return layer.id == id; });
    return found == layers.end() ? 0 : int(found - layers.begin());
}

TerrainGlobalData::TerrainGlobalData() : packedArrays(std::make_unique<PackedArrays>()) {}
// Defined here because the header only declares the types behind the unique pointers, and deleting
// them needs the whole types.
TerrainGlobalData::~TerrainGlobalData() = default;

std::array<const BiomeData*, 6> TerrainGlobalData::GetBiomes() const {
    return {&biomeA, &biomeB, &biomeC, &biomeD, &biomeE, &biomeF};
}

// A far texture comes right after the close one of its layer. If only the second of three layers
// has one, the order is close 0, close 1, far 1, close 2, so switching a far texture on shifts all
// that follow. The pointers hold only while groundLayers stays unchanged.
std::vector<const GroundTexData*> TerrainGlobalData::GetGroundTextures() const {
    std::vector<const GroundTexData*> textures;
    for (std::size_t i = 0; i < std::min(groundLayers.size(), maxGroundLayers); ++i) {
        textures.push_back(&groundLayers[i].closeTex);
        if (groundLayers[i].differentTexForFar) textures.push_back(&groundLayers[i].farTex);
    }
    return textures;
}

std::vector<TextureRef> TerrainGlobalData::GetCpuTextures() const {
    std::vector<TextureRef> list;
    if (globalHeightActive) list.emplace_back(globalHeightTex, CpuCopyMode::CPU_R, "globalHeight");
    if (biomeMaskActive) list.emplace_back(biomeMaskTex, CpuCopyMode::CPU_RG, "biomeMask");
    // Listed even if it has no guid, since FindMissing passes over such entries.
    list.emplace_back(antiTileNoiseTex, CpuCopyMode::CPU_R, "antiTileNoise");
    for (std::size_t i = 0; i < landmarks.size(); ++i) {
        if (!landmarks[i].enabled) continue;
        list.emplace_back(landmarks[i].heightTex, CpuCopyMode::CPU_R, Numbered("landmarkHeight_", i));
        // The mask is read as a single channel, like the heights, and not as a biome mask with
        // two.
        list.emplace_back(landmarks[i].maskTex, CpuCopyMode::CPU_R, Numbered("landmarkMask_", i));
    }
    ForEachLayer(*this, "_layerHeight_", [&](const HeightmapLayerData& layer, const std::string& called) {
        list.emplace_back(layer.heightTex, CpuCopyMode::CPU_R, called);
    });
    if (!groundShareTex.assetGuid.empty()) list.emplace_back(groundShareTex, CpuCopyMode::CPU_R, "groundShare");
    return list;
}

std::vector<TextureRef> TerrainGlobalData::GetPackedTextures() const {
    constexpr CpuCopyMode none = CpuCopyMode::None;
    std::vector<TextureRef> list;
    list.emplace_back(packedGlobalDiffuseTex, none, "globalDiffuse");
    if (biomeMaskActive) {
        list.emplace_back(packedBiomeMaskTex_Red, none, "biomeMask_red");
        list.emplace_back(packedBiomeMaskTex_Green, none, "biomeMask_green");
    }
    // Landmarks that only shape the heights need no mask here: HasColours asks for a ground biome
    // to overwrite.
    for (std::size_t i = 0; i < landmarks.size(); ++i)
        if (landmarks[i].HasColours())
            list.emplace_back(landmarks[i].packedMaskTex, none, Numbered("landmarkMask_", i));
    ForEachLayer(*this, "_layer_", [&](const HeightmapLayerData& layer, const std::string& called) {
        // Without alphaModStrength a layer's heights don't count for the colours, so its packed
        // texture is left out.
        if (layer.HasColours()) list.emplace_back(layer.packedHeightTex, none, called);
    });
    const auto ground = GetGroundTextures();
    // Here k is the place in GetGroundTextures, not the id of a layer.
    for (std::size_t k = 0; k < ground.size(); ++k)
        list.emplace_back(ground[k]->packedGroundTex, none, Numbered("ground_", k));
    return list;
}
