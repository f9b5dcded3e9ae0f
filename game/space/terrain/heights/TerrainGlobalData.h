// How the ground of one planet is made up: height maps, biomes, landmarks and ground materials. Written by baking,
// read by heights and by drawing. Heights are metres above the planet's radius, colours sRGB.
#pragma once

#include <array>
#include <memory>

#include "game/space/planets/PlanetLook.h"
#include "game/space/terrain/textures/AssetRef.h"

// What a map's lowest and highest value stand for.
struct HeightRange {
    double start = 0, end = 0;
    double At(double value) const { return start + value * (end - start); }
};
// In files: [start, end]
template <> struct FieldForm<HeightRange> : PlainForm<HeightRange> {
    using Ends = std::array<double, 2>;
    static bool Write(const HeightRange& range, Json& json) {
        return FieldForm<Ends>::Write({range.start, range.end}, json);
    }
    static void Read(const Json& json, HeightRange& range, RefFinder* finder) {
        Ends ends;
        FieldForm<Ends>::Read(json, ends, finder);
        range = {ends[0], ends[1]};
    }
};

enum class ViewMode {
    Final,
    Mesh_Normals,
    Terrain_Tex_Normals,
    Terrain_Tex_Normals_Compare,
    Terrain_Tex_Diffuse,
    Terrain_Tex_AO,
    Terrain_Tex_Lit,
    Ground_Neutralized,
    Ground_Normal,
    Ground_AO,
    Final_Diffuse
};

// A place with heights of its own, seen from straight above.
struct LandmarkData {
    std::string name;
    bool enabled = true;
    Texture2D_Ref heightTex, maskTex, packedMaskTex;
    double latitude = 0, longitude = 0, rotation = 0;  // degrees
    Vector2 widthKm{0, 0};
    HeightRange height;
    bool flattenPlanetCurvature = false;
    FileColour overwriteColor{0, 0, 0, 0};
    float alphaModStrength = 0, alphaModOffset = 0;
    FileColour alphaModColor{0, 0, 0, 1};
    int overwriteTerrainBiome = -1, overwriteGroundBiome = -1;  // -1: none
    bool HasColours() const { return enabled && overwriteGroundBiome >= 0; }
    static const FieldList& Fields();
};

// One tiled map all over a biome.
struct HeightmapLayerData {
    bool enabled = true;
    Texture2D_Ref heightTex, packedHeightTex;
    float widthKm = 0;
    HeightRange height;
    bool useAntiTile = false, antiTileTurns = true;
    float alphaModStrength = 0, alphaModOffset = 0;
    FileColour alphaModColor{0, 0, 0, 1};
    bool HasColours() const { return enabled && alphaModStrength != 0; }
    static const FieldList& Fields();
};

struct TerrainGlobalData;

struct GroundLayerRef {
    int id = -1;
    int IndexIn(const TerrainGlobalData& definition) const;  // 0 when there is none
    FIELDS(GroundLayerRef, id)
};

enum class GroundBlendMode { None, Slopes, Random };  // where the second ground lies: on steep places, in patches

struct BiomeGroundData {
    GroundBlendMode blendMode = GroundBlendMode::None;
    GroundLayerRef layerA, layerB;
    bool UsesLayerB() const { return blendMode != GroundBlendMode::None; }
    static const FieldList& Fields();
};

struct BiomeData {
    std::string name;
    FileColour overwriteColor{0, 0, 0, 0};
    HeightmapLayerData layerLarge, layerMedium, layerSmall;
    BiomeGroundData ground;
    std::array<const HeightmapLayerData*, 3> GetLayers() const { return {&layerLarge, &layerMedium, &layerSmall}; }
    static const FieldList& Fields();
};

struct GroundTexData {
    enum class TintMode { RawColor, NeutralizeAndBlendWithTerrainAlbedo };
    Texture2D_Ref albedoTex, normalTex, aoTex, packedGroundTex;
    float textureScale = 1, normalStrength = 1;
    TintMode tintMode = TintMode::RawColor;
    FileColour tintA{0, 0, 0, 1}, tintB{1, 1, 1, 1};
    float albedoContrast = 1, albedoAdjustment = 0.5f, neutralizationFineTune = 0.35f, smoothness = 0;
    static const FieldList& Fields();
};

struct GroundLayerData {
    std::string layerName;
    int id = -1;
    GroundTexData closeTex;
    bool differentTexForFar = false;
    int farTexSwitchLOD = 2;
    GroundTexData farTex;
    static const FieldList& Fields();
};

enum class TextureRefKind { Texture2D, Cubemap, None };
enum class CpuCopyMode { None, CPU_R, CPU_RG };

// One texture that a definition needs, and what for.
struct TextureRef {
    TextureRefKind kind = TextureRefKind::None;
    Texture2D_Ref texture2D;
    Cubemap_Ref cubemap;
    CpuCopyMode cpuCopy = CpuCopyMode::None;
    std::string name;

    TextureRef(const Cubemap_Ref& texture, CpuCopyMode copy, std::string name)
        : kind(TextureRefKind::Cubemap), cubemap(texture), cpuCopy(copy), name(std::move(name)) {}
    TextureRef(const Texture2D_Ref& texture, CpuCopyMode copy, std::string name)
        : kind(TextureRefKind::Texture2D), texture2D(texture), cpuCopy(copy), name(std::move(name)) {}
    const AssetRef& ref() const {
        return kind == TextureRefKind::Cubemap ? cubemap : static_cast<const AssetRef&>(texture2D);
    }
    const std::string& GetGuid() const { return ref().assetGuid; }
};

// A named point of the map.
struct NamedPlace {
    std::string name;
    double latitude = 0, longitude = 0;  // degrees
    FIELDS(NamedPlace, name, latitude, longitude)
};

class TerrainRuntime;
class GroundRuntime;
class Landmark;
struct PackedArrays;

struct TerrainGlobalData {
    TerrainGlobalData();
    ~TerrainGlobalData();

    std::string name;  // of the planet
    ViewMode viewMode = ViewMode::Final;
    double minTerrainHeight = 0, maxTerrainHeight = 1000;  // no ground is solid above it
    FileColour placeholderColor{0.5f, 0.5f, 0.5f, 1};      // seen from afar while nothing is loaded
    float bipolarTransitionSize = 0.02f;

    bool globalHeightActive = true;
    Cubemap_Ref globalHeightTex;
    HeightRange globalHeight;
    float globalHeightNormalStrength = 1;

    Cubemap_Ref globalDiffuseTex, packedGlobalDiffuseTex;  // alpha: how much of each biome's second ground there is
    Cubemap_Ref groundShareTex;                            // the same alone, for what grows on it
    FileColour globalTint{0.7354f, 0.7354f, 0.7354f, 1};
    float globalAlphaMod = 0;  // height of the shore, metres
    FileColour globalAlphaModColor{0, 0, 0, 1}, globalDiffuseOverwriteColor{0, 0, 0, 0};

    bool biomeMaskActive = true;
    Cubemap_Ref biomeMaskTex, packedBiomeMaskTex_Red, packedBiomeMaskTex_Green;
    int defaultBiomeIndex_Temp = 0;  // where there is no mask

    Texture2D_Ref antiTileNoiseTex, antiTileNoisePackedTex;
    float antiTileSteps = 5, antiTileSharpness = 4, antiTileScale = 0.2f;

    std::vector<LandmarkData> landmarks;
    BiomeData biomeA, biomeB, biomeC, biomeD, biomeE, biomeF;
    int groundTextureLodSwitchCount = 3;
    std::vector<GroundLayerData> groundLayers;
    std::vector<NamedPlace> places;

    // Made while the game runs
    std::unique_ptr<PackedArrays> packedArrays;
    std::unique_ptr<TerrainRuntime> terrainRuntimeData;
    std::unique_ptr<GroundRuntime> groundRuntimeData;
    std::vector<std::unique_ptr<Landmark>> landmarksOnMap;  // one for each of the places

    std::array<const BiomeData*, 6> GetBiomes() const;
    std::vector<const GroundTexData*> GetGroundTextures() const;  // of the first eight layers
    std::vector<TextureRef> GetCpuTextures() const;
    std::vector<TextureRef> GetPackedTextures() const;  // what shaders read: colours, and whose they are

    static const FieldList& Fields();
};
