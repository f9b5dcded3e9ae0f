/*
 * Finds out which maps a planet's definition needs, loads the ones not yet in memory and hands
 * them out by identifier. FindMissing notes the planet's claims in planetMaps and lists what has
 * to be read; workers decode it, and the results go into loadedMaps on the main thread. A map
 * stays in loadedMaps as long as the set of at least one planet names it. Lookups that fail give a
 * flat placeholder, so callers need no case for a missing map.
 */
#include "game/space/terrain/heights/HeightmapDatabase.h"

#include <cassert>

#include "engine/files/Files.h"
#include "engine/graphics/Quality.h"
#include "engine/log/Log.h"
#include "game/space/terrain/textures/AssetLoader.h"
#include "game/space/terrain/textures/ResourceLists.h"
#include "game/tools/core/MainThreadQueue.h"

HeightmapDatabase& HeightmapDatabase::Main() {
    assert(Tasks::IsMainThread());
    static HeightmapDatabase database;
    return database;
}

// Reads only this entry and the blob, and nothing of the database, so workers can run it without a
// lock.
HeightmapDatabase::Map HeightmapDatabase::Wanted::Decode(const std::string& blob) const {
    if (isMask) return BiomeMask::Deserialize(blob);
    return Heightmap::FromSampler(blob);
}

// Also notes that the planet uses them.
std::vector<HeightmapDatabase::Wanted> HeightmapDatabase::FindMissing(const TerrainGlobalData& definition) {
    std::set<std::string>& used = planetMaps[definition.name];
    const AllHeightmapReferences& all = AllHeightmapReferences::Main();
    std::vector<Wanted> missing;
    for (const TextureRef& texture : definition.GetCpuTextures()) {
        // The claim comes before the look into loadedMaps: otherwise a map that another planet
        // loaded would go with that planet although this one uses it too. A guid named twice in a
        // definition passes only once.
        if (!texture.ref().HasAssetGuid() || !used.insert(texture.GetGuid()).second) continue;
        if (loadedMaps.contains(texture.GetGuid())) continue;
        const auto findIn = [&](const std::vector<HeightmapReference>& list, int level) {
            for (const HeightmapReference& reference : list)
                if (reference.guid == texture.GetGuid() && !reference.mips.empty()) {
                    // The list in which the guid is found decides the kind, not the copy mode of
                    // the texture: what lies in cubeRG is decoded as a mask.
                    missing.push_back({reference.guid, reference.GetMip(level), &list == &all.cubeRG});
                    return true;
                }
            return false;
        };
        // The search ends at the first list with a match, so a map is queued once. Only flat
        // textures follow the quality setting; cubes use level 0.
        if (!findIn(all.textureR, Quality::skippedHeightmapMips) && !findIn(all.cubeR, 0) && !findIn(all.cubeRG, 0))
            Log::Error("Couldn't find guid:" + texture.GetGuid() +
                       " in HeightmapReferences for planet:" + definition.name);
    }
    return missing;
}

Task<> HeightmapDatabase::LoadPlanetData(std::shared_ptr<const TerrainGlobalData> definition, CancelToken token,
                                         std::shared_ptr<LoadingQueue> queue) {
    const std::vector<Wanted> missing = FindMissing(*definition);
    // Two entries for each map, one for reading and one for decoding: three maps make a total of
    // 6. All are added before the first load starts, so that the total doesn't grow while progress
    // is shown.
    for (const Wanted& map : missing) {
        queue->Add(map.guid + "_Reference");
        queue->Add(map.guid + "_Data");
    }
    for (const Wanted& map : missing) {
        LoadedAsset* file = map.file.Load();
        if (!file) {
            Log::Error("Failed to load sampler:" + map.file.assetGuid + " for tex:" + map.guid);
            queue->Remove(map.guid + "_Reference");
            queue->Remove(map.guid + "_Data");
            continue;
        }
        file->OnLoaded([this, map, file, queue] {
            queue->Remove(map.guid + "_Reference");
            // This shared pointer keeps the bytes alive for the worker once the file is released.
            const std::shared_ptr<const std::string> bytes = file->bytes;
            map.file.Release();
            if (!bytes) return queue->Remove(map.guid + "_Data");
            Tasks::OnWorker([this, map, bytes, queue] {
                // Stays null when decoding throws. The step on the main thread runs all the same,
                // because the load waits until the "_Data" entry is crossed out.
                Map decoded;
                try {
                    decoded = map.Decode(*bytes);
                } catch (const std::exception& problem) { Log::Error(map.file.assetGuid + ": " + problem.what()); }
                MainThreadQueue::Enqueue([this, map, decoded, queue] {
                    if (decoded && IsWanted(map.guid)) loadedMaps[map.guid] = decoded;  // or its planet has gone
                    queue->Remove(map.guid + "_Data");
                });
            });
        });
    }
    while (!queue->IsEmpty() && !token.IsCancelled()) co_await NextFrame();
    // After a cancel, callbacks may still come in; removing an entry that is no longer there does
    // nothing.
    queue->Clear();
}

void HeightmapDatabase::LoadPlanetDataNow(const TerrainGlobalData& definition) {
    const std::vector<Wanted> missing = FindMissing(definition);
    std::vector<Map> decoded(missing.size());
    std::atomic<std::size_t> next = 0;
    Tasks::InParallel(missing.size(), [&](std::size_t, std::size_t) {
        // Each index is drawn by one worker only, so the writes to decoded need no lock. With five
        // maps, 0 to 4 are work, and whoever draws 5 or more stops.
        for (std::size_t i; (i = next++) < missing.size();) {
            const std::string& file = missing[i].file.assetGuid;
            try {
                decoded[i] = missing[i].Decode(Files::ReadText(Files::Content() / file));
            } catch (const std::exception& problem) { Log::Error(file + ": " + problem.what()); }
        }
    });
    for (std::size_t i = 0; i < missing.size(); ++i)
        if (decoded[i]) loadedMaps[missing[i].guid] = decoded[i];
}

void HeightmapDatabase::UnloadPlanetData(const TerrainGlobalData& definition) {
    // The planet's claims must go first: while they stand, IsWanted would keep all its maps.
    planetMaps.erase(definition.name);
    std::erase_if(loadedMaps, [this](const auto& map) { return !IsWanted(map.first); });
}

bool HeightmapDatabase::IsWanted(const std::string& guid) const {
    return std::any_of(planetMaps.begin(), planetMaps.end(),
                       [&](const auto& planet) { return planet.second.contains(guid); });
}

void HeightmapDatabase::Dispose() {
    loadedMaps.clear();
    planetMaps.clear();
}

template <class T>
std::shared_ptr<const T> HeightmapDatabase::Find(const std::string& guid, const std::string& debugName, bool isCube,
                                                 const char* kind) const {
    // A blank guid means that no map was chosen, so there is no warning.
    if (guid.find_first_not_of(" \t\r\n") == std::string::npos) return T::Placeholder(isCube);
    const auto found = loadedMaps.find(guid);
    // A map of the other kind fails the cast and counts as not found.
    if (found != loadedMaps.end())
        if (auto map = std::dynamic_pointer_cast<const T>(found->second)) return map;
    Log::Warning(std::string(kind) + " with guid:" + guid + " not found! [" + (debugName.empty() ? "none" : debugName) +
                 "]");
    return T::Placeholder(isCube);
}

std::shared_ptr<const Heightmap> HeightmapDatabase::GetHeightmap(const std::string& guid, const std::string& debugName,
                                                                 bool isCube) {
    return Find<Heightmap>(guid, debugName, isCube, "Heightmap");
}

std::shared_ptr<const BiomeMask> HeightmapDatabase::GetBiomeMask(const std::string& guid, const std::string& debugName,
                                                                 bool isCube) {
    return Find<BiomeMask>(guid, debugName, isCube, "BiomeMask");
}
