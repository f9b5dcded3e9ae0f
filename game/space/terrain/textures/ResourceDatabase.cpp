/*
 * Joins the resource lists below content/terrain into one shared database, which finds an entry by
 * identifier through an index, or several by path and type through a scan. The pointers it returns
 * lead into its own list, so they must not be kept across Reload.
 */
#include "game/space/terrain/textures/ResourceDatabase.h"

#include <algorithm>

#include "engine/files/Files.h"
#include "game/space/terrain/textures/ResourceLists.h"

namespace {
ResourceDatabase& Shared() {
    static ResourceDatabase database;
    return database;
}
}

ResourceDatabase::ResourceDatabase(std::vector<Resource> resources) : list(std::move(resources)) {
    // Positions rather than pointers: they stay right when the whole database is copied or moved.
    for (std::size_t i = 0; i < list.size(); ++i) byGuid[list[i].guid] = i;
}

ResourceDatabase& ResourceDatabase::Main() {
    // Runs once, at the first call. Reload fills Shared directly, since calling Main from there
    // would enter this initialisation again.
    static const bool read = (Reload(), true);
    (void)read;
    return Shared();
}

void ResourceDatabase::Reload() {
    std::vector<Resource> all;
    for (ResourceList& part : ResourceList::ReadAll(Files::Content() / "terrain"))
        std::move(part.resources.begin(), part.resources.end(), std::back_inserter(all));
    Shared() = ResourceDatabase(std::move(all));
}

const Resource* ResourceDatabase::TryGetResource(const std::string& guid) const {
    const auto found = byGuid.find(guid);
    return found == byGuid.end() ? nullptr : &list[found->second];
}

std::vector<const Resource*> ResourceDatabase::GetAllResources(const std::string& pathPrefix,
                                                               const std::string& type) const {
    std::vector<const Resource*> found;
    for (const Resource& resource : list)
        if (resource.path.starts_with(pathPrefix) &&
            std::find(resource.types.begin(), resource.types.end(), type) != resource.types.end())
            found.push_back(&resource);
    return found;
}
