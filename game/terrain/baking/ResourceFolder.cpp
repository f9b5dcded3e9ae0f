#include "game/terrain/baking/ResourceFolder.h"

#include <fstream>

#include <nlohmann/json.hpp>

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
        Write(file, SamplerDecompressor::Compress(sizes[i]));
        AssetRef mip;
        mip.assetGuid = GuidOf(file);
        reference.mips.push_back(mip);
        list.resources.push_back({name, GuidOf(file), mip.assetGuid, {"TextAsset"}});
    }
    if (forCard)
        list.resources.push_back(
            {name, reference.mips.front().assetGuid, Packed(reference.guid), TextureTypes(kind != Kind::Tiled)});
}

void ResourceFolder::AddTexture(const std::string& name, bool isCube, const std::string& file) {
    Write(name + ".texture", file);
    list.resources.push_back({name, GuidOf(name) + ".texture", GuidOf(name), TextureTypes(isCube)});
}

void ResourceFolder::Write(const std::string& name, const std::string& text) const {
    std::ofstream file(folder / name, std::ios::binary);
    if (!(file << text).flush()) throw std::runtime_error("can't write " + (folder / name).string());
}

void ResourceFolder::WriteList() const {
    Json json;
    ResourceList::Fields().Write(&list, json);
    Write("resources.json", WriteJson(json, true));
}
