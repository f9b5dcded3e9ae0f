/*
 * Keeps one entry for each file in a map on the main thread and counts its users. For a new file
 * Acquire starts a worker, which reads it and queues Finish; Finish fills the entry and tells
 * those who wait. An entry without users goes at Release if it is loaded, otherwise at Finish.
 */
#include "game/space/terrain/textures/AssetLoader.h"

#include <cassert>
#include <map>
#include <stdexcept>

#include "engine/files/Files.h"
#include "engine/graphics/textures/TextureFile.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"
#include "game/space/terrain/textures/HeightTexture.h"
#include "game/space/terrain/textures/ResourceDatabase.h"
#include "game/tools/core/MainThreadQueue.h"

namespace {
// Whoever lets go before a file has come stays here until it has: somebody may want it again.
std::map<std::string, std::unique_ptr<LoadedAsset>>& Loaded() {
    assert(Tasks::IsMainThread());
    static std::map<std::string, std::unique_ptr<LoadedAsset>> loaded;
    return loaded;
}

std::shared_ptr<const Texture> MakeTexture(const Resource& resource, const std::string& file) {
    if (resource.path.ends_with(".sampler"))
        return HeightTexture::FromSampler(file, resource.types.front() == "Cubemap");
    return TextureFile::Read(file);
}
}

void LoadedAsset::OnLoaded(std::function<void()> callback) {
    if (isLoaded) callback();
    else onLoaded.push_back(std::move(callback));
}

LoadedAsset* AssetLoader::Acquire(const std::string& guid) {
    if (const auto known = Loaded().find(guid); known != Loaded().end()) {
        // Also takes up an entry that lost its last user while on its way, without reading the
        // file again.
        ++known->second->refCount;
        return known->second.get();
    }
    const Resource* resource = ResourceDatabase::Main().TryGetResource(guid);
    if (!resource) return nullptr;
    LoadedAsset& asset = *(Loaded()[guid] = std::make_unique<LoadedAsset>());
    asset.guid = guid;
    asset.refCount = 1;
    // The worker gets its own copies and leaves the map alone, which belongs to the main thread.
    Tasks::OnWorker([resource = *resource, file = Files::Content() / resource->path] {
        std::shared_ptr<const Texture> texture;
        std::shared_ptr<const std::string> bytes;
        try {
            const std::string text = Files::ReadText(file);
            if (resource.types.front() == "TextAsset") bytes = std::make_shared<const std::string>(text);
            else texture = MakeTexture(resource, text);
        } catch (const std::exception& problem) { Log::Error(file.string() + ": " + problem.what()); }
        // Queued after a failure too, then with both pointers null, so that those who wait are
        // told in any case.
        MainThreadQueue::Enqueue([guid = resource.guid, texture, bytes] { Finish(guid, texture, bytes); });
    });
    return &asset;
}

void AssetLoader::Finish(const std::string& guid, std::shared_ptr<const Texture> texture,
                         std::shared_ptr<const std::string> bytes) {
    const auto found = Loaded().find(guid);
    if (found == Loaded().end()) return;
    LoadedAsset& asset = *found->second;
    asset.isLoaded = true;
    asset.texture = std::move(texture);
    asset.bytes = std::move(bytes);
    // Taken out of the entry first: the next line may remove it, and so may a callback that calls
    // Release.
    const auto waiting = std::exchange(asset.onLoaded, {});
    if (asset.refCount == 0) Loaded().erase(found);
    for (const auto& tell : waiting) tell();
}

void AssetLoader::Release(const std::string& guid) {
    const auto found = Loaded().find(guid);
    if (found == Loaded().end() || found->second->refCount == 0) return;
    // A file still on its way stays; Finish removes it if nobody has come back by then.
    if (--found->second->refCount == 0 && found->second->isLoaded) Loaded().erase(found);
}

LoadedAsset& AssetLoader::GetLoaded(const std::string& guid) {
    const auto found = Loaded().find(guid);
    if (found == Loaded().end()) throw std::out_of_range("Nobody has loaded " + guid);
    // The file may still be on its way: texture and bytes are null until Finish has run.
    return *found->second;
}

int AssetLoader::Count() { return int(Loaded().size()); }
