/*
 * Packs the ground layers and biomes of a planet into arrays of four numbers and sets them on the
 * materials it is handed. SetGroundProperties builds the arrays once, with a close and a far slot
 * for each layer, and Slot packs one texture into one of these. With no texture array, or more
 * than one, the materials stay as they are.
 */
#include "game/space/terrain/textures/GroundRuntime.h"

#include <glm/packing.hpp>

#include "engine/graphics/Material.h"
#include "engine/log/Log.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/textures/TerrainTextureArrays.h"
#include "game/tools/settings/Settings.h"

namespace {
constexpr float neverFar = 100;  // a level that no ground reaches

// Three numbers from 0 to 1 in one, in steps of 1/255
float Packed(const Vector3& numbers) { return float(glm::packUnorm4x8({numbers, 0})); }
}

const std::vector<float>& GroundRuntime::LodScales() {
    static const std::vector<float> scales = [] {
        std::vector<float> list(12);
        // Each level is 2^(5/3), about 3.17 times, smaller than the one before: level 1 is 0.066
        // and level 4 a 32nd of that.
        for (int i = 0; i < 12; ++i) list[i] = float(0.066 * std::exp2((1 - i) * 5.0 / 3));
        return list;
    }();
    return scales;
}

// For GroundDetail.glsl: how much light and dark the texture brings to each colour; which of its values leaves colours
// as they are, its relief and smoothness; its slice and how often it repeats; the level from which the far one is used.
glm::vec4 GroundRuntime::Slot(const GroundTexData& textures, float lodSwitch) const {
    const auto& arrays = definition.packedArrays->groundTextures;
    const int slice = GeneratedArrayData::FindSlot(textures.packedGroundTex.assetGuid, arrays).slice;
    const Vector3 dark(textures.tintA.Linear()), light(textures.tintB.Linear());
    // Kept above 0, as middle divides by it.
    const float contrast = std::max(textures.albedoContrast, 0.01f);
    const Vector3 spread =
        (light - dark) * contrast / glm::max(glm::mix(dark, light, textures.albedoAdjustment), 0.001f);
    // The value that the contrast, applied around 0.5, turns into albedoAdjustment: 0.6 at a
    // contrast of 0.5 gives 0.7.
    const float middle = 0.5f + (textures.albedoAdjustment - 0.5f) / contrast;
    // Spread is stored for -2 to 2, so 1 becomes 0.75, and normalStrength for 0 to 2; packing
    // clamps what lies beyond. Slice and repeats share a number, which needs slices below 256:
    // slice 5 repeated 3 times is 773. A negative slice counts as 0.
    return {Packed(spread / 4.0f + 0.5f), Packed({middle, textures.normalStrength / 2, textures.smoothness}),
            float(std::max(slice, 0)) + 256 * std::round(textures.textureScale), lodSwitch};
}

void GroundRuntime::SetGroundProperties(const ForEachMaterial& materials) const {
    const auto& arrays = definition.packedArrays->groundTextures;
    if (arrays.size() > 1)
        return Log::Error(
            "There are more than 1 ground layer texture array with different texture sizes. Only 1 size "
            "is supported.");
    if (arrays.empty()) return;
    std::vector<glm::vec4> slots(LayerCount, glm::vec4(0));
    for (int i = 0; i < std::min(MaxUniqueGroundLayers, int(definition.groundLayers.size())); ++i) {
        const GroundLayerData& layer = definition.groundLayers[i];
        const float lodSwitch = layer.differentTexForFar ? float(layer.farTexSwitchLOD) : neverFar;
        // Layer 3 has slots 6 and 7. Without a far texture the second stays zero, and neverFar is
        // the level at which it would be used.
        slots[2 * i] = Slot(layer.closeTex, lodSwitch);
        if (layer.differentTexForFar) slots[2 * i + 1] = Slot(layer.farTex, lodSwitch);
    }
    // Has MaxBiomes entries whatever the planet has, zero where there is no biome. The loop below
    // relies on there being no more biomes than that.
    std::vector<glm::vec4> biomes(TerrainRuntime::MaxBiomes, glm::vec4(0));
    if (const TerrainRuntime* runtime = definition.terrainRuntimeData.get())
        for (std::size_t i = 0; i < runtime->biomes.size(); ++i)
            biomes[i] = {runtime->biomes[i].groundLayerA, runtime->biomes[i].groundLayerB, 0, 0};
    const bool single = Settings::graphicsSettings.terrainQuality == GraphicsSettings::TerrainQuality::Low;
    materials([&](Material& material) {
        material.Set("_GroundTexturesArray", arrays.front().arrayTex);
        material.Set("_LodCount", double(definition.groundTextureLodSwitchCount));
        material.Set("_LodScales", LodScales());
        material.SetKeyword("SINGLE_LAYER", single);
        material.Set("_GroundLayers", slots);
        material.Set("_Biomes_GroundLayers", biomes);
    });
}
