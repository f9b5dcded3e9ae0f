// What baking says about the files it made for the ground: resources.json in each folder below content/terrain.
#pragma once

#include <filesystem>

#include "game/space/terrain/textures/AssetRef.h"
#include "game/space/terrain/textures/ResourceDatabase.h"

// A map for the processor, in all its sizes, the largest first.
struct HeightmapReference {
    std::string guid;
    std::vector<AssetRef> mips;
    const AssetRef& GetMip(int level) const { return mips.at(std::min(mips.size() - 1, std::size_t(level))); }
    FIELDS(HeightmapReference, guid, mips)
};

struct AllHeightmapReferences {
    std::vector<HeightmapReference> textureR, cubeR, cubeRG;  // tiled; six faces; six faces of two values
    static AllHeightmapReferences& Main();                    // of the content folder; read at first use
    FIELDS(AllHeightmapReferences, textureR, cubeR, cubeRG)
};

struct ResourceList {
    std::vector<Resource> resources;
    AllHeightmapReferences heightmaps;
    FIELDS(ResourceList, resources, heightmaps)

    static std::vector<ResourceList> ReadAll(const std::filesystem::path& folder);  // broken ones are logged
};
