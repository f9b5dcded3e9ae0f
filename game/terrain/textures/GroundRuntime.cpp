/*
 * Hands the ground layers of a planet to its materials as lists of vectors that the shader picks
 * from by number. SetGroundProperties gives each layer two neighbouring slots, for its near and
 * its far texture, and has Fill pack the settings of a texture into five lists. The lists are made
 * once and then set on each material that the caller's function goes through.
 */
#include "game/terrain/textures/GroundRuntime.h"

#include "engine/graphics/Material.h"
#include "engine/log/Log.h"
#include "game/settings/Settings.h"
#include "game/terrain/heights/TerrainGlobalData.h"
#include "game/terrain/textures/TerrainTextureArrays.h"

namespace {
constexpr float neverFar = 100;  // a level that no ground reaches

glm::vec4 Tint(const Colour& colour, float fourth) { return {Vector3(colour.Linear()), fourth}; }
}

const std::vector<float>& GroundRuntime::LodScales() {
    static const std::vector<float> scales = [] {
        std::vector<float> list(12);
        // Each step divides by 2^(5/3), about 3.17, so three steps make 32: level 1 is 0.066 and
        // level 4 is 0.066 / 32, about 0.0021.
        for (int i = 0; i < 12; ++i) list[i] = float(0.066 * std::exp2((1 - i) * 5.0 / 3));
        return list;
    }();
    return scales;
}

void GroundRuntime::Fill(Slots& slots, int slot, const GroundTexData& textures, float lodSwitch) const {
    const auto& arrays = definition.packedArrays->groundTextures;
    // The slice is where the texture lies in the array; SetGroundProperties sets the first array
    // on the materials, and lets no second one through.
    const int slice = GeneratedArrayData::FindSlot(textures.packedGroundTex.assetGuid, arrays).slice;
    const bool neutral = textures.tintMode == GroundTexData::TintMode::NeutralizeAndBlendWithTerrainAlbedo;
    // The flag becomes 1 or 0, as the list holds floats.
    slots.meta[slot] = {lodSwitch, slice, neutral, 0};
    slots.properties[slot] = {textures.textureScale, textures.normalStrength, textures.albedoContrast,
                              textures.albedoAdjustment};
    slots.tintA[slot] = Tint(textures.tintA, textures.neutralizationFineTune);
    slots.tintB[slot] = Tint(textures.tintB, textures.smoothness);
    // The tint between A and B at albedoAdjustment: 0 gives A, 1 gives B. The fourth value stays
    // 0.
    slots.tintW[slot] = glm::mix(Tint(textures.tintA, 0), Tint(textures.tintB, 0), textures.albedoAdjustment);
}

void GroundRuntime::SetGroundProperties(const ForEachMaterial& materials) const {
    const auto& arrays = definition.packedArrays->groundTextures;
    if (arrays.size() > 1)
        return Log::Error(
            "There are more than 1 ground layer texture array with different texture sizes. Only 1 size "
            "is supported.");
    if (arrays.empty()) return;
    // Slots that no layer fills stay zero, and the lists keep their length whatever the planet
    // has.
    const std::vector<glm::vec4> none(LayerCount, glm::vec4(0));
    Slots slots{none, none, none, none, none};
    for (int i = 0; i < std::min(MaxUniqueGroundLayers, int(definition.groundLayers.size())); ++i) {
        const GroundLayerData& layer = definition.groundLayers[i];
        const float lodSwitch = layer.differentTexForFar ? float(layer.farTexSwitchLOD) : neverFar;
        // Layer 3 takes slots 6 and 7. Without a far texture slot 7 stays zero, and neverFar is
        // the level of the switch to it.
        Fill(slots, 2 * i, layer.closeTex, lodSwitch);
        if (layer.differentTexForFar) Fill(slots, 2 * i + 1, layer.farTex, lodSwitch);
    }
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
        material.Set("_GroundLayers_Meta", slots.meta);
        material.Set("_GroundLayers_Properties", slots.properties);
        material.Set("_GroundLayers_TintA", slots.tintA);
        material.Set("_GroundLayers_TintB", slots.tintB);
        material.Set("_GroundLayers_TintW", slots.tintW);
        material.Set("_Biomes_GroundLayers", biomes);
    });
}
