// Stands for one planet in one view: the world has one for each planet, the map another. Shows a smooth ball until the
// ground is loaded, then the ground with its air and rings. Its owner places, turns and scales `root` and
// `sky`; everything in here follows them and nothing else.
#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"
#include "engine/tasks/Task.h"
#include "game/space/planets/Planet.h"

class CloudMaterials;
class PlanetSky;
class TerrainRenderer;

struct PlanetLoading {
    bool map = false;  // else the world wants it
    bool showLoadingScreen = false;
    std::function<void()> onComplete{};
};

class PlanetHolder : public Component {
public:
    // Makes the ground when the planet is loaded; null for a body that has none.
    using SpawnTerrain = std::function<TerrainRenderer*()>;
    SpawnTerrain spawnTerrain;
    static PlanetHolder& AddTo(SceneObject& parent, Planet& planet, int skyLayer);

    Ref<Planet> planet;       // the solar system may end first
    Ref<SceneObject> root;    // as large as the view draws what is near
    Ref<SceneObject> loaded;  // the ground
    Ref<PlanetSky> sky;       // what lies behind all else, also while nothing is loaded. Always scaled
    Ref<TerrainRenderer> terrain;
    const CloudMaterials* clouds() const;  // none before the ground is loaded, or without any

    // Loading by distance, without hysteresis. These return whether the state changed.
    bool useLoader = true;  // off: distance changes nothing
    bool IsLoaded() const { return loadState == LoadingState::Loaded; }
    bool ShouldBeLoaded(double distance, double multiplier) const;  // metres from the planet's middle
    bool ShouldBeLoaded(const Double3& solarSystemPosition, double multiplier) const;
    bool RunUpdateWorld(const Double3& cameraSolarSystemPosition, double multiplier);
    bool RunUpdateMap(double distance, double multiplier);
    bool SetLoaded(bool load, PlanetLoading how = {});

    // Now, with the ground around the camera, while the loading screen shows.
    Task<> SyncLoadTerrainInRangeIE(Double3 cameraSolarSystemPosition);

    // Once a frame, while it is loaded: see TerrainRenderer::RunUpdate.
    void RunTerrain(const Double3& eye, const Double3& direction, double halfAngle);
    void UpdateShownObject();
    void OnDestroyed() override { Dispose(); }
    void Dispose();  // the view ends: its planet's ground may leave the memory

private:
    Task<> LoadTerrainIE(bool showLoadingScreen, std::function<void()> onComplete);
    bool Unload();
    bool IsWanted() const { return planet->worldLoaded || planet->mapLoaded; }

    bool isOfMap = false;
    LoadingState loadState = LoadingState::Unloaded;
    Routine loadRoutine;
    CancelToken terrainCancellation;
};
