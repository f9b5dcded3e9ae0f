/*
 * Loads the source textures of a planet's ground, sorts them by size and copies each size into one
 * array texture, while global maps stay single cubes. A caller starts with LoadPlanetTextures,
 * waits until IsDone, runs pack and then unloadSources. The result is kept in the definition's
 * PackedArrays with a signature of its sources, by which a later packing sees that nothing
 * changed. Order matters throughout: a texture's place in its group is its slice, and the group's
 * place is the array index that shaders get.
 */
#include "game/space/terrain/textures/TerrainTextureArrays.h"

#include <algorithm>
#include <stdexcept>

#include "engine/graphics/textures/CopyPixels.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/log/Log.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/textures/AssetLoader.h"

namespace {
constexpr int groundAnisotropy = 4;

void AddIfValid(TextureArrayBuilder& builder, const AssetRef& texture) {
    if (texture.IsValidReference()) builder.Add(texture.GetTexture(), texture.assetGuid);
}

// Each map has a builder of its own, so the list has one entry or, when the map is inactive or its
// reference isn't valid, none.
std::vector<GeneratedArrayData> Cube(const AssetRef& texture, bool active = true) {
    TextureArrayBuilder builder;
    if (active) AddIfValid(builder, texture);
    return builder.Build(TextureArrayBuilder::Cubes);
}

// The list must not be empty: size, format, group and edge are taken from its first texture. Build
// meets this, since a group is only made for a texture about to go in.
std::shared_ptr<const Texture> Joined(const std::vector<std::pair<std::shared_ptr<const Texture>, std::string>>& list) {
    TextureLayout layout = list.front().first->layout();
    layout.shape = TextureShape::Array;
    layout.depth = int(list.size());
    auto joined = std::make_shared<RenderTexture>(layout);
    for (std::size_t i = 0; i < list.size(); ++i) CopySlice(*list[i].first, 0, *joined, int(i));
    joined->group = list.front().first->group;
    joined->edge = list.front().first->edge;
    return joined;
}
}

// The place in sourceGUIDs is also the slice, because Build and Joined walk a group in the same
// order. If the second array was made from a, b and c, then c is at {1, 2}.
TerrainRuntime::Slot GeneratedArrayData::FindSlot(const std::string& guid,
                                                  const std::vector<GeneratedArrayData>& list) {
    for (std::size_t i = 0; i < list.size(); ++i) {
        const auto& sources = list[i].sourceGUIDs;
        const auto found = std::find(sources.begin(), sources.end(), guid);
        if (found != sources.end()) return {int(i), int(found - sources.begin())};
    }
    // Not packed; SetBiomes takes an array of -1 as no texture.
    return {-1, -1};
}

// Groups stand in the order in which their sizes first came, so adding 1024, 2048 and 1024 gives
// array 0 with two slices and array 1 with one. A null texture is passed over.
void TextureArrayBuilder::Add(std::shared_ptr<const Texture> texture, const std::string& guid) {
    if (!texture) return;
    const std::pair size(texture->width(), texture->height());
    auto group = std::find_if(groups.begin(), groups.end(), [&](const Group& one) { return one.size == size; });
    // Insertion may move the groups in memory, so the iterator is taken anew from its result.
    if (group == groups.end()) group = groups.insert(groups.end(), Group{size, {}});
    for (const auto& [known, knownGuid] : group->textures)
        if (knownGuid == guid) return;
    group->textures.emplace_back(std::move(texture), guid);
}

std::vector<GeneratedArrayData> TextureArrayBuilder::Build(Use use) const {
    std::vector<GeneratedArrayData> built;
    for (const Group& group : groups) {
        GeneratedArrayData& made = built.emplace_back();
        for (const auto& [texture, guid] : group.textures) made.sourceGUIDs.push_back(guid);
        // A cube isn't copied: arrayTex is the loaded texture itself, shared with whoever else
        // holds it.
        made.arrayTex = use == Cubes ? group.textures.front().first : Joined(group.textures);
        // Casting away const is allowed here because ground arrays come from Joined, which has
        // just made them as changeable textures that nobody else holds yet.
        if (use == Ground) std::const_pointer_cast<Texture>(made.arrayTex)->anisotropy = groundAnisotropy;
    }
    return built;
}

// Also true when there was nothing to load.
bool TerrainTextureArrays::Loading::IsDone() const {
    return std::all_of(assets.begin(), assets.end(), [](const LoadedAsset* asset) { return asset->isLoaded; });
}

TerrainTextureArrays::Loading TerrainTextureArrays::LoadPlanetTextures(const Planet& planet) {
    const std::shared_ptr<TerrainGlobalData> definition = planet.terrainData;
    Loading loading;
    auto textures = definition->GetPackedTextures();
    // Added for loading only; PackArrays takes the noise as it is, outside the arrays.
    textures.emplace_back(definition->antiTileNoisePackedTex, CpuCopyMode::None, "antiTileNoise");
    for (const TextureRef& texture : textures) {
        if (!texture.ref().HasAssetGuid()) continue;
        LoadedAsset* asset = texture.ref().Load();
        if (!asset) {
            // Each successful Load is paired with one Release. The caller gets no Loading when
            // this throws, so those already begun are given back here.
            for (const LoadedAsset* earlier : loading.assets) AssetLoader::Release(earlier->guid);
            throw std::runtime_error("Failed to load texture: " + texture.GetGuid() + "-" + texture.name +
                                     " for planet " + planet.name);
        }
        loading.assets.push_back(asset);
    }
    // Holds the definition by shared pointer, so it outlives the planet object if need be. Slots
    // come second, as they name places in the arrays just packed.
    loading.pack = [definition] {
        PackArrays(*definition, false);
        definition->terrainRuntimeData->AssignArraySlots(*definition);
    };
    std::vector<std::string> guids;
    for (const LoadedAsset* asset : loading.assets) guids.push_back(asset->guid);
    // Keeps copies of the identifiers, so it needn't read an asset that an earlier Release may
    // have ended. Run it only after pack, which still reads the sources.
    loading.unloadSources = [guids] {
        for (const std::string& guid : guids) AssetLoader::Release(guid);
    };
    return loading;
}

// Two textures, of which the second is missing, give "0:guid;1:_;". The numbers and the underscore
// keep each place, so moving a texture to another use changes the signature too.
std::string TerrainTextureArrays::ComputeSignature(const TerrainGlobalData& definition) {
    std::string signature;
    int number = 0;
    for (const TextureRef& texture : definition.GetPackedTextures())
        signature +=
            std::to_string(number++) + ":" + (texture.ref().IsValidReference() ? texture.GetGuid() : "_") + ";";
    return signature;
}

bool TerrainTextureArrays::PackArrays(TerrainGlobalData& definition, bool force) {
    const std::string signature = ComputeSignature(definition);
    if (!force && signature == definition.packedArrays->signature) return false;
    Log::Info("PackArrays: repacking '" + definition.name + "' (" +
              (force                                        ? "forced"
               : definition.packedArrays->signature.empty() ? "first pack"
                                                            : "signature changed") +
              ")");
    // Clears the old signature as well. As the new one is written only at the end, a packing that
    // throws halfway isn't taken for a finished one next time.
    ReleaseArrays(definition);
    PackedArrays& packed = *definition.packedArrays;
    packed.globalDiffuse = Cube(definition.packedGlobalDiffuseTex);
    packed.biomeMaskRed = Cube(definition.packedBiomeMaskTex_Red, definition.biomeMaskActive);
    packed.biomeMaskGreen = Cube(definition.packedBiomeMaskTex_Green, definition.biomeMaskActive);
    TextureArrayBuilder masks, layers, ground;
    // Landmarks without colours take no slice; the same goes for height layers below.
    for (const LandmarkData& landmark : definition.landmarks)
        if (landmark.HasColours()) AddIfValid(masks, landmark.packedMaskTex);
    for (const BiomeData* biome : definition.GetBiomes())
        for (const HeightmapLayerData* layer : biome->GetLayers())
            if (layer->HasColours()) AddIfValid(layers, layer->packedHeightTex);
    for (const GroundTexData* textures : definition.GetGroundTextures()) AddIfValid(ground, textures->packedGroundTex);
    packed.landmarkMasks = masks.Build(TextureArrayBuilder::Layers);
    packed.layerHeightmaps = layers.Build(TextureArrayBuilder::Layers);
    packed.groundTextures = ground.Build(TextureArrayBuilder::Ground);
    if (definition.antiTileNoisePackedTex.IsValidReference())
        packed.antiTileNoise = definition.antiTileNoisePackedTex.GetTexture();
    packed.signature = signature;
    return true;
}

// Empties the PackedArrays but keeps the object, so pointers to it stay good. Textures that others
// still hold live on.
void TerrainTextureArrays::ReleaseArrays(TerrainGlobalData& definition) { *definition.packedArrays = {}; }

void TerrainTextureArrays::ReleasePlanetArrays(const Planet& planet) {
    if (planet.terrainData) ReleaseArrays(*planet.terrainData);
}
