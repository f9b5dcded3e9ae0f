// All height maps and biome masks in memory, by identifier. Planets share them: one goes when no loaded planet uses it
// any more. Main thread only; workers decode.
#pragma once

#include <map>
#include <set>

#include "engine/tasks/Task.h"
#include "game/space/terrain/heights/LoadingQueue.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/heights/TerrainRuntime.h"

struct HeightmapReference;

class HeightmapDatabase final : public TerrainRuntime::Maps {
public:
    static HeightmapDatabase& Main();

    // Ends when all maps of a planet are there, could not be loaded, or nobody wants them any more. What is missing or
    // broken is in the log; a flat map stands in for it.
    Task<> LoadPlanetData(std::shared_ptr<const TerrainGlobalData> definition, CancelToken token,
                          std::shared_ptr<LoadingQueue> queue);
    void LoadPlanetDataNow(const TerrainGlobalData& definition);  // waits for it
    void UnloadPlanetData(const TerrainGlobalData& definition);
    void Dispose();

    std::shared_ptr<const Heightmap> GetHeightmap(const std::string& guid, const std::string& debugName,
                                                  bool isCube) override;
    std::shared_ptr<const BiomeMask> GetBiomeMask(const std::string& guid, const std::string& debugName,
                                                  bool isCube) override;
    int Count() const { return int(loadedMaps.size()); }

private:
    using Map = std::shared_ptr<const BaseHeightmap>;
    struct Wanted {
        std::string guid;
        AssetRef file;
        bool isMask;
        Map Decode(const std::string& blob) const;
    };
    std::vector<Wanted> FindMissing(const TerrainGlobalData& definition);
    bool IsWanted(const std::string& guid) const;  // by a planet that is loaded
    template <class T>
    std::shared_ptr<const T> Find(const std::string& guid, const std::string& debugName, bool isCube,
                                  const char* kind) const;

    std::map<std::string, Map> loadedMaps;
    std::map<std::string, std::set<std::string>> planetMaps;  // of each planet that was loaded
};
