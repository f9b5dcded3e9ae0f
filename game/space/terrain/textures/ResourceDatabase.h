// Which files of the game's content can be loaded on demand, by identifier. Baking writes a list for each planet and
// for what planets share; a folder without one has nothing to offer.
#pragma once

#include <map>
#include <vector>

#include "engine/fields/Fields.h"

struct Resource {
    std::string name, path, guid;    // the path begins in the content folder
    std::vector<std::string> types;  // what it is first, then what else it can be used as: "Cubemap", "Texture"
    FIELDS(Resource, name, path, guid, types)
};

class ResourceDatabase {
public:
    ResourceDatabase() = default;
    explicit ResourceDatabase(std::vector<Resource> list);

    static ResourceDatabase& Main();  // of the content folder; read at first use
    static void Reload();

    const Resource* TryGetResource(const std::string& guid) const;
    std::vector<const Resource*> GetAllResources(const std::string& pathPrefix, const std::string& type) const;
    const std::vector<Resource>& resources() const { return list; }

private:
    std::vector<Resource> list;
    std::map<std::string, std::size_t> byGuid;  // a later one replaces an earlier one
};
