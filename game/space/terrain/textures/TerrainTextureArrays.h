// Packs the textures of a planet's ground, so that shaders reach all of them: global maps as cubes, the others as
// arrays, one for each size.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/space/terrain/heights/TerrainRuntime.h"

class Planet;
class RenderTexture;
class Texture;
struct LoadedAsset;
struct TerrainGlobalData;

struct GeneratedArrayData {
    std::shared_ptr<const Texture> arrayTex;
    std::vector<std::string> sourceGUIDs;  // slice after slice
    static TerrainRuntime::Slot FindSlot(const std::string& guid, const std::vector<GeneratedArrayData>& list);
};

struct PackedArrays {
    std::vector<GeneratedArrayData> globalDiffuse, biomeMaskRed, biomeMaskGreen;  // cubes
    std::vector<GeneratedArrayData> landmarkMasks, layerHeightmaps, groundTextures;
    std::shared_ptr<const Texture> antiTileNoise;
    std::string signature;  // of what went in; empty before the first time
};

// Sorts textures by size.
class TextureArrayBuilder {
public:
    void Add(std::shared_ptr<const Texture> texture, const std::string& guid);  // the same one only once
    enum Use { Layers, Cubes, Ground };  // cubes stay as they came; ground is seen at a slant
    std::vector<GeneratedArrayData> Build(Use use) const;

private:
    struct Group {
        std::pair<int, int> size;
        std::vector<std::pair<std::shared_ptr<const Texture>, std::string>> textures;
    };
    std::vector<Group> groups;
};

struct TerrainTextureArrays {
    // On its way: all are there when each asset is loaded; then pack, then let go of the sources.
    struct Loading {
        std::vector<LoadedAsset*> assets;
        std::function<void()> pack, unloadSources;
        bool IsDone() const;
    };
    static Loading LoadPlanetTextures(const Planet& planet);  // throws with the name of a texture that doesn't exist

    static bool PackArrays(TerrainGlobalData& definition, bool force);  // false: what is there still fits
    static void ReleaseArrays(TerrainGlobalData& definition);
    static void ReleasePlanetArrays(const Planet& planet);
    static std::string ComputeSignature(const TerrainGlobalData& definition);
};
