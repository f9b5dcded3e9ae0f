/*
 * Walks a folder for resources.json files and parses each into a ResourceList; the height map
 * references of all lists are then joined, once, into a table that lives as long as the program.
 */
#include "game/space/terrain/textures/ResourceLists.h"

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/log/Log.h"

namespace fs = std::filesystem;

std::vector<ResourceList> ResourceList::ReadAll(const fs::path& folder) {
    std::vector<fs::path> files;
    // With an error code, a folder that can't be opened gives an empty walk instead of an
    // exception.
    std::error_code none;
    for (const auto& entry : fs::recursive_directory_iterator(folder, none))
        if (entry.path().filename() == "resources.json") files.push_back(entry.path());
    // The file system gives no fixed order. Sorting settles which of two entries with the same
    // guid comes later and so wins in ResourceDatabase.
    std::sort(files.begin(), files.end());
    std::vector<ResourceList> lists;
    for (const fs::path& file : files) {
        try {
            ResourceList list;
            Fields().Read(ParseJson(Files::ReadText(file)), &list);
            lists.push_back(std::move(list));
        } catch (const std::exception& problem) { Log::Error(file.string() + ": " + problem.what()); }
    }
    return lists;
}

AllHeightmapReferences& AllHeightmapReferences::Main() {
    static AllHeightmapReferences all = [] {
        AllHeightmapReferences joined;
        for (ResourceList& part : ResourceList::ReadAll(Files::Content() / "terrain"))
            for (const auto list :
                 {&AllHeightmapReferences::textureR, &AllHeightmapReferences::cubeR, &AllHeightmapReferences::cubeRG})
                std::move((part.heightmaps.*list).begin(), (part.heightmaps.*list).end(),
                          std::back_inserter(joined.*list));
        return joined;
    }();
    return all;
}
