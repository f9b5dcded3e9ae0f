// Writes the files of one baked folder and keeps the list of them.
#pragma once

#include <functional>

#include "game/space/terrain/heights/SamplerDecompressor.h"
#include "game/space/terrain/textures/ResourceLists.h"

class ResourceFolder {
public:
    // Identifiers begin with the folder's path within the content: "terrain/planets/Earth".
    ResourceFolder(std::filesystem::path folder, std::string path) : folder(std::move(folder)), path(std::move(path)) {}

    enum class Kind { Tiled, Cube, CubeOfTwo };
    // For the processor, under `name`, and, if wanted, for the card, under `name`.packed. The largest first.
    void AddMap(const std::string& name, Kind kind, const std::vector<SamplerData>& sizes, bool forCard = true);
    void AddTexture(const std::string& name, bool isCube, std::function<std::string()> make);
    void Add(const std::string& file, std::function<std::string()> make);
    void WriteAll();  // on all cores, with the list

    std::string GuidOf(const std::string& name) const { return path + "/" + name; }
    static std::string Packed(const std::string& guid) { return guid.empty() ? "" : guid + ".packed"; }

private:
    const std::filesystem::path folder;
    const std::string path;
    ResourceList list;
    std::vector<std::pair<std::string, std::function<std::string()>>> files;
};
