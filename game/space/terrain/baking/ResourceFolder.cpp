/*
 * Files are gathered as pairs of a name and a function that makes the contents, and those
 * functions run only when everything is written. AddMap and AddTexture also enter what they add in
 * a shared list, which WriteAll turns into one more file. So everything has to be added before
 * WriteAll, and whatever a function refers to has to live until then.
 */
#include "game/space/terrain/baking/ResourceFolder.h"

#include <atomic>
#include <fstream>

#include <nlohmann/json.hpp>

#include "engine/tasks/Task.h"

namespace {
std::vector<std::string> TextureTypes(bool isCube) { return {isCube ? "Cubemap" : "Texture2D", "Texture"}; }
}

void ResourceFolder::AddMap(const std::string& name, Kind kind, const std::vector<SamplerData>& sizes, bool forCard) {
    AllHeightmapReferences& maps = list.heightmaps;
    HeightmapReference& reference = (kind == Kind::Tiled  ? maps.textureR
                                     : kind == Kind::Cube ? maps.cubeR
                                                          : maps.cubeRG)
                                        .emplace_back();
    reference.guid = GuidOf(name);
    for (std::size_t i = 0; i < sizes.size(); ++i) {
        const std::string file = name + "." + std::to_string(i) + ".sampler";
        // The function holds its own copy of the map, since the caller's `sizes` may be gone by
        // the time WriteAll runs it.
        Add(file, [map = sizes[i]] { return SamplerDecompressor::Compress(map); });
        AssetRef mip;
        mip.assetGuid = GuidOf(file);
        reference.mips.push_back(mip);
        list.resources.push_back({name, GuidOf(file), mip.assetGuid, {"TextAsset"}});
    }
    // The card's entry points to the first size, so `sizes` mustn't be empty here. The map "a" of
    // "terrain/heights" is listed as "terrain/heights/a.packed" with the file
    // "terrain/heights/a.0.sampler".
    if (forCard)
        list.resources.push_back(
            {name, reference.mips.front().assetGuid, Packed(reference.guid), TextureTypes(kind != Kind::Tiled)});
}

void ResourceFolder::AddTexture(const std::string& name, bool isCube, std::function<std::string()> make) {
    Add(name + ".texture", std::move(make));
    list.resources.push_back({name, GuidOf(name) + ".texture", GuidOf(name), TextureTypes(isCube)});
}

void ResourceFolder::Add(const std::string& file, std::function<std::string()> make) {
    files.emplace_back(file, std::move(make));
}

void ResourceFolder::WriteAll() {
    Add("resources.json", [this] {
        Json json;
        ResourceList::Fields().Write(&list, json);
        return WriteJson(json, true);
    });
    std::atomic<std::size_t> next = 0;
    Tasks::InParallel(files.size(), [&](std::size_t, std::size_t) {
        for (std::size_t i; (i = next++) < files.size();) {
            std::ofstream file(folder / files[i].first, std::ios::binary);
            // Flushing before the test brings out errors, such as a full disk, that buffering
            // would otherwise hide until the file closes.
            if (!(file << files[i].second()).flush())
                throw std::runtime_error("can't write " + (folder / files[i].first).string());
        }
    });
    files.clear();
}
