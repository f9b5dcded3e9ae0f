/*
 * Turns a planet's packed textures and runtime values into the uniforms of its terrain shaders.
 * Textures are bound by name, while landmarks and height layers refer to them by array and slice,
 * so both must come from the same packing. Lists are flattened into parallel arrays of vectors in
 * which one index means the same landmark, layer or biome throughout. The material is the only
 * thing written to, and a later call overwrites the values of an earlier one.
 */
#include "game/space/terrain/textures/TerrainProperties.h"

#include "engine/graphics/Material.h"
#include "engine/graphics/textures/Texture.h"
#include "engine/log/Log.h"
#include "engine/math/Rotation.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/heights/TerrainRuntime.h"
#include "game/space/terrain/textures/TerrainTextureArrays.h"

namespace {
// One texture name in the shader for each, such as _HeightmapArray0 to _HeightmapArray2.
constexpr int maxArrays = 3;  // of different sizes

// An empty array texture, made once and shared, for the names that have nothing to show.
std::shared_ptr<const Texture> NoArray() {
    static const auto nothing = std::make_shared<const Texture>(TextureLayout{.shape = TextureShape::Array});
    return nothing;
}

// Writes all three names each time, so that no array from an earlier call stays bound. With two
// arrays, the third name gets the empty one; arrays after the third are left out.
void SetArrays(Material& material, const std::string& name, const std::vector<GeneratedArrayData>& arrays) {
    for (std::size_t i = 0; i < maxArrays; ++i)
        material.Set(name + std::to_string(i), i < arrays.size() ? arrays[i].arrayTex : NoArray());
}

// The list holds at most one cube. When it is empty, the material keeps what it had under this
// name.
void SetCube(Material& material, const char* name, const std::vector<GeneratedArrayData>& cubes) {
    if (!cubes.empty()) material.Set(name, cubes.front().arrayTex);
}

// Only reports: the caller goes on and binds the first three sizes.
void CheckSizes(const PackedArrays& packed) {
    if (packed.landmarkMasks.size() > maxArrays)
        Log::Error(
            "There are more than 3 landmarks with different texture sizes. Only up to 3 different sizes are "
            "supported.");
    if (packed.layerHeightmaps.size() > maxArrays)
        Log::Error(
            "There are more than 3 heightmap layers with different texture sizes. Only up to 3 different sizes "
            "are supported.");
}

void SetGlobals(Material& material, const TerrainGlobalData& data, const TerrainRuntime& runtime) {
    const PackedArrays& packed = *data.packedArrays;
    SetCube(material, "_GlobalDiffuse", packed.globalDiffuse);
    // Doubling turns a linear component of 0.5 into 1 and 1 into 2, so a tint can carry values
    // above 1.
    material.Set("globalTint", 2.0f * TerrainRuntime::ToLinearVector(data.globalTint));
    material.Set("globalAlphaMod", double(data.globalAlphaMod));
    material.Set("globalAlphaModColor", TerrainRuntime::ToLinearVector(data.globalAlphaModColor));
    material.Set("globalDiffuseOverwriteColor", TerrainRuntime::ToLinearVector(data.globalDiffuseOverwriteColor));
    material.Set("_GlobalHeightmapHeightStart", data.globalHeight.start);
    material.Set("_GlobalHeightmapHeightEnd", data.globalHeight.end);
    material.Set("_GlobalHeightNormalStrength", double(data.globalHeightNormalStrength));
    material.Set("_GlobalHeightmapActive", int(runtime.globalHeightActive));
    material.Set("_BipolarTransitionSize", runtime.bipolarTransitionSize);
    material.Set("defaultBiomeIndex_Temp", double(data.defaultBiomeIndex_Temp));
    SetCube(material, "_GlobalBiomeMaskR", packed.biomeMaskRed);
    SetCube(material, "_GlobalBiomeMaskG", packed.biomeMaskGreen);
    // The mask needs both cubes. With either one absent it is switched off, because SetCube would
    // have left that name unset or with an older texture.
    const bool masked = runtime.biomeMaskActive && !packed.biomeMaskRed.empty() && !packed.biomeMaskGreen.empty();
    material.Set("_GlobalBiomeMaskActive", int(masked));
}

void SetAntiTiling(Material& material, const TerrainGlobalData& data) {
    if (data.packedArrays->antiTileNoise) material.Set("_AntiTileNoise", data.packedArrays->antiTileNoise);
    material.Set("_AntiTileSteps", double(data.antiTileSteps));
    material.Set("_AntiTileSharpness", double(data.antiTileSharpness));
    material.Set("_AntiTileScale", double(data.antiTileScale));
    // Offsets have two values, but go up as vectors of four, the rest filled with zeros.
    std::vector<glm::vec4> offsets;
    for (const Double2& offset : TerrainSampleOffsets::AntiTileOffsets) offsets.emplace_back(offset.x, offset.y, 0, 0);
    material.Set("_AntiTileOffsets", offsets);
}

void SetLandmarks(Material& material, const TerrainRuntime& runtime) {
    // Each array has its full length whatever the count, with zeros in the unused places. The
    // runtime must not hold more than MaxLandmarks, as the loop writes by index without a check.
    const std::vector<glm::vec4> none(TerrainRuntime::MaxLandmarks, glm::vec4(0));
    auto meta = none, index = none, size = none, alphaMod = none, misc = none, overwrite = none;
    std::vector<glm::mat4> rotations(TerrainRuntime::MaxLandmarks, glm::mat4(0));
    for (std::size_t i = 0; i < runtime.landmarks.size(); ++i) {
        const TerrainRuntime::Landmark& mark = runtime.landmarks[i];
        meta[i] = {mark.active, mark.flattenPlanetCurvature, mark.overwriteTerrainWeights, mark.overwriteGroundWeights};
        // The mask's array and slice lie in the third and fourth place; the first two hold no slot
        // and stay at -1.
        index[i] = {-1, -1, mark.maskTex.array, mark.maskTex.slice};
        // Widening to four by four leaves the fourth row and column as in the identity.
        rotations[i] = glm::mat4(glm::mat3(mark.landmarkRotation));
        size[i] = {mark.landmarkSize.x, mark.landmarkSize.y, mark.startHeight, mark.endHeight};
        alphaMod[i] = {mark.alphaModColor, mark.alphaModStrength};
        misc[i].x = mark.alphaModOffset;
        overwrite[i] = mark.overwriteColor;
    }
    material.Set("_LandmarkCount", int(runtime.landmarks.size()));
    material.Set("_Landmarks_Meta", meta);
    material.Set("_Landmarks_TexIndex", index);
    material.Set("_Landmarks_Rotations", rotations);
    material.Set("_Landmarks_SizeStartEnd", size);
    material.Set("_Landmarks_AlphaMod", alphaMod);
    material.Set("_Landmarks_Misc", misc);
    material.Set("_Landmarks_OverwriteColor", overwrite);
}

// Lays the three layers of each biome end to end: large, medium, small. Biome 2 thus has the
// entries 6, 7 and 8, and three times the number of biomes must fit into MaxLayers. The two lists
// for whole biomes have one entry for each and grow with their number.
void SetBiomes(Material& material, const TerrainRuntime& runtime, const PackedArrays& packed, double planetRadius) {
    const std::vector<glm::vec4> none(TerrainRuntime::MaxLayers, glm::vec4(0));
    auto meta = none, flags = none, height = none, colour = none;
    std::vector<glm::vec4> overwrite, ground;
    std::size_t i = 0;
    for (const TerrainRuntime::Biome& biome : runtime.biomes) {
        overwrite.push_back(biome.overwriteColor);
        ground.emplace_back(biome.groundLayerA, biome.groundLayerB, biome.groundBySlope, 0);
        for (const auto* layer : {&biome.layerLarge, &biome.layerMedium, &biome.layerSmall}) {
            const int array = layer->heightTex.array;
            // An array of -1 means no texture. The upper bound keeps the lookup within both the
            // packed list and the three arrays that SetArrays binds.
            const bool exists = array >= 0 && array < std::min(maxArrays, int(packed.layerHeightmaps.size()));
            const Texture* texture = exists ? packed.layerHeightmaps[array].arrayTex.get() : nullptr;
            const double texels = texture ? std::max(texture->width(), texture->height()) : 1;
            // A layer without a texture counts as inactive, even if its own flag is on.
            meta[i] = {layer->active && array != -1, array, layer->heightTex.slice, layer->repeat};
            // The last value is the binary logarithm of the texels for each unit of length along
            // the equator; adding that of a pixel's size on the ground gives a mip level. With
            // 2048 texels, 100 repeats and a radius of 1,000,000, that is 204,800 / 6,283,185,
            // about 0.033, so about -4.94. The longer side of the texture counts, and 1 texel
            // stands in where there is none.
            flags[i] = {layer->useRepeatUV, int(layer->antiTile), 0,
                        std::log2(texels * layer->repeat / (2 * pi * planetRadius))};
            height[i] = {layer->startHeight, layer->endHeight, layer->alphaModStrength, layer->alphaModOffset};
            colour[i] = {layer->alphaModColor, 0};
            ++i;
        }
    }
    material.Set("_HeightmapLayers_Meta", meta);
    material.Set("_HeightmapLayers_Flags", flags);
    material.Set("_HeightmapLayers_Height", height);
    material.Set("_HeightmapLayers_Color", colour);
    material.Set("_Biomes_OverwriteColor", overwrite);
    material.Set("_Biomes_GroundLayers", ground);
}
}

// Both the runtime data and the packed arrays must exist, and slots must have been assigned after
// the last packing, as Loading::pack does; otherwise the indices written here point into other
// arrays than those bound.
void SetTerrainProperties(Material& material, const TerrainGlobalData& data, double planetRadius) {
    const TerrainRuntime& runtime = *data.terrainRuntimeData;
    const PackedArrays& packed = *data.packedArrays;
    CheckSizes(packed);
    SetGlobals(material, data, runtime);
    SetAntiTiling(material, data);
    SetArrays(material, "_LandmarkMaskArray", packed.landmarkMasks);
    SetArrays(material, "_HeightmapArray", packed.layerHeightmaps);
    SetLandmarks(material, runtime);
    SetBiomes(material, runtime, packed, planetRadius);
}
