/*
 * Builds the ground data of planets from their definitions and registers the steps that load
 * heights, landmarks and textures. SetUp has to come first, as it makes the terrainData and the
 * heightGenerator that the other methods work on. LoadHeights has HeightmapDatabase fetch the
 * maps, then TakeHeights passes them to the planet's TerrainRuntime and gives the generator a new
 * sampler. LoadNow takes the same way but blocks until it is done, and Unload takes the sampler
 * and the maps away again.
 */
#include "game/space/terrain/heights/PlanetTerrain.h"

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/graphics/Graphics.h"
#include "engine/log/Log.h"
#include "engine/scene/AtStart.h"
#include "game/space/environment/PlanetLoader.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/heights/HeightGenerator.h"
#include "game/space/terrain/heights/HeightmapDatabase.h"
#include "game/space/terrain/heights/Landmark.h"
#include "game/space/terrain/textures/GroundRuntime.h"
#include "game/space/terrain/textures/TerrainTextureArrays.h"

namespace {
Task<> LoadHeights(Planet& loading, CancelToken token, PlanetLoader::Progress& progress) {
    // Tested again after the waiting, because the planet may be gone by then.
    const Ref<Planet> planet = loading;
    if (!planet->terrainData) co_return;
    const auto queue = std::make_shared<LoadingQueue>();
    const Routine maps =
        Tasks::Start(HeightmapDatabase::Main().LoadPlanetData(planet->terrainData, token, queue), planet.get());
    // The routine fills and empties the queue; this loop only copies its counts. Four maps, of
    // which three are read and one of those is decoded, show as 4 of 8.
    while (maps.IsRunning()) {
        progress = {queue->GetCompletedCount(), queue->GetTotalCount()};
        co_await NextFrame();
    }
    if (planet && !token.IsCancelled()) PlanetTerrain::TakeHeights(*planet);
}

// What the ground is drawn with
Task<> LoadTextures(Planet& loading, CancelToken token, PlanetLoader::Progress&) {
    const Ref<Planet> planet = loading;
    if (!planet->terrainData || !Graphics::IsRunning()) co_return;
    const TerrainTextureArrays::Loading textures = TerrainTextureArrays::LoadPlanetTextures(*planet);
    while (!textures.IsDone()) co_await NextFrame();
    // A cancelled load packs nothing, but its sources still have to be unloaded.
    if (planet && !token.IsCancelled()) textures.pack();
    textures.unloadSources();
}

// SetUp places the landmarks before it makes the height generator, so at first they stand as if
// the ground were level. This step reckons their positions again.
Task<> PlaceLandmarks(Planet& planet, CancelToken, PlanetLoader::Progress&) {
    if (planet.terrainData)
        for (const auto& landmark : planet.terrainData->landmarksOnMap) landmark->PositionOnSurface();
    co_return;
}

AT_START {
    PlanetLoader::AddStep({PlanetLoader::Heights, LoadHeights, PlanetTerrain::Unload});
    PlanetLoader::AddStep({PlanetLoader::Landmarks, PlaceLandmarks, {}});
    PlanetLoader::AddStep({PlanetLoader::Textures, LoadTextures, TerrainTextureArrays::ReleasePlanetArrays});
};
}

void PlanetTerrain::SetUp(Planetarium& planets) {
    for (Planet* planet : planets.planets) {
        if (!planet->hasTerrain) continue;
        const auto file = Files::Content() / "terrain/planets" / planet->name / "definition.json";
        // Inside the loop, so that one broken definition doesn't cost the remaining planets
        // theirs.
        try {
            auto definition = std::make_shared<TerrainGlobalData>();
            TerrainGlobalData::Fields().Read(ParseJson(Files::ReadText(file)), definition.get());
            SetUp(*planet, std::move(definition));
        } catch (const std::exception& problem) { Log::Error(file.string() + ": " + problem.what()); }
    }
}

void PlanetTerrain::SetUp(Planet& planet, std::shared_ptr<TerrainGlobalData> definition) {
    definition->terrainRuntimeData = std::make_unique<TerrainRuntime>(planet.radius, *definition);
    definition->groundRuntimeData = std::make_unique<GroundRuntime>(*definition);
    for (const NamedPlace& place : definition->places) {
        definition->landmarksOnMap.push_back(std::make_unique<Landmark>(place.name, place.latitude, place.longitude));
        definition->landmarksOnMap.back()->Initialize(planet);
    }
    // Only the pointer moves. The definition stays at its address, so references to it remain
    // valid.
    planet.terrainData = std::move(definition);
    planet.heightGenerator = std::make_unique<HeightGenerator>(planet);
}

void PlanetTerrain::LoadNow(Planet& planet) {
    if (planet.terrainData) {
        HeightmapDatabase::Main().LoadPlanetDataNow(*planet.terrainData);
        TakeHeights(planet);
    }
    // Planets without terrain data have nothing to fetch and count as loaded too.
    planet.resourceLoadState = LoadingState::Loaded;
}

void PlanetTerrain::TakeHeights(Planet& planet) {
    HeightGenerator* const generator = HeightGenerator::Of(planet);
    if (!generator || !planet.terrainData) return;
    TerrainRuntime& runtime = *planet.terrainData->terrainRuntimeData;
    // The maps must be in the runtime before the sampler is made from it.
    runtime.AssignHeightmaps(*planet.terrainData, HeightmapDatabase::Main());
    generator->SetSampler(std::make_shared<HeightSampler>(planet.radius, *planet.terrainData, runtime));
}

void PlanetTerrain::Unload(Planet& planet) {
    if (!planet.terrainData) return;
    // The generator lets go of its sampler before the runtime behind that sampler is replaced. The
    // database comes last and drops the maps that no other planet claims.
    if (HeightGenerator* generator = HeightGenerator::Of(planet)) generator->SetSampler(nullptr);
    // Whoever still reckons with them keeps what he needs.
    *planet.terrainData->terrainRuntimeData = TerrainRuntime(planet.radius, *planet.terrainData);
    HeightmapDatabase::Main().UnloadPlanetData(*planet.terrainData);
}
