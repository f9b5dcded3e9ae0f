/*
 * Keeps one planet's ground in step with the viewer's distance. The distance tests feed SetLoaded,
 * which either starts LoadTerrainIE as a routine or goes to Unload. The routine waits for the
 * planet's data, spawns the terrain and has UpdateShownObject switch what is seen. Holders of one
 * planet share its worldLoaded and mapLoaded flags, and the data may only go when both are false.
 */
#include "game/space/environment/PlanetHolder.h"

#include "game/space/environment/PlanetLoader.h"
#include "game/space/environment/sky/PlanetSky.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/LoadingMenu.h"

COMPONENT(PlanetHolder)

namespace {
constexpr double loadDistance = 1000;  // radii of the planet
}

PlanetHolder& PlanetHolder::AddTo(SceneObject& parent, Planet& planet, int skyLayer) {
    return parent.AddChild(planet.name).Add<PlanetHolder>([&](PlanetHolder& holder) {
        holder.planet = planet;
        holder.root = holder.object().AddChild("Root");
        holder.loaded = holder.root->AddChild("Loaded");
        holder.sky = PlanetSky::AddTo(holder.object(), planet, skyLayer);
        holder.UpdateShownObject();
    });
}

bool PlanetHolder::ShouldBeLoaded(double distance, double multiplier) const {
    // With a radius of 2,000 m and a multiplier of 0.5 the limit is 1,000,000 m; at exactly that
    // distance the planet counts as out of range.
    return distance < planet->radius * loadDistance * multiplier;
}

bool PlanetHolder::ShouldBeLoaded(const Double3& solarSystemPosition, double multiplier) const {
    return ShouldBeLoaded(Double3::Distance(solarSystemPosition, planet->solarSystemPosition), multiplier);
}

bool PlanetHolder::RunUpdateWorld(const Double3& camera, double multiplier) {
    return useLoader && SetLoaded(ShouldBeLoaded(camera, multiplier));
}

bool PlanetHolder::RunUpdateMap(double distance, double multiplier) {
    return useLoader && SetLoaded(ShouldBeLoaded(distance, multiplier), {.map = true});
}

bool PlanetHolder::SetLoaded(bool load, PlanetLoading how) {
    // Remembered so that Dispose takes back the same view's wish. The flag below is written before
    // any early return, because IsWanted must know this wish even when nothing changes here.
    isOfMap = how.map;
    (isOfMap ? planet->mapLoaded : planet->worldLoaded) = load;
    if (!load) return Unload();
    // Loading or loaded already: the new request ends here, and its onComplete is dropped with it.
    if (loadState != LoadingState::Unloaded) return false;
    loadState = LoadingState::Loading;
    loadRoutine = Start(LoadTerrainIE(how.showLoadingScreen, std::move(how.onComplete)));
    return true;
}

// A load that this view began goes on while the other one wants the planet.
bool PlanetHolder::Unload() {
    if (loadState == LoadingState::Unloaded) return false;
    loadState = LoadingState::Unloaded;
    // This stops only the waiting. PlanetLoader's queue runs in a routine of its own and is told
    // separately below.
    loadRoutine.Stop();
    terrainCancellation.Cancel();
    if (terrain) {
        terrain->DestroyTerrain();
        terrain->object().Destroy();
        terrain = nullptr;
    }
    if (!IsWanted() && !planet->doNotUnload && PlanetLoader::main) PlanetLoader::main->UnloadPlanet(*planet);
    UpdateShownObject();
    return true;
}

Task<> PlanetHolder::LoadTerrainIE(bool showLoadingScreen, std::function<void()> onComplete) {
    // A body without terrain has nothing to fetch and counts as loaded at once, so one that has
    // only clouds still gets to spawnTerrain.
    if (planet->hasTerrain && PlanetLoader::main) co_await PlanetLoader::main->LoadAsync(*planet, showLoadingScreen);
    else planet->resourceLoadState = LoadingState::Loaded;
    if (planet->resourceLoadState == LoadingState::Loaded) {
        // Made anew for each load, since Unload cancels the one before.
        terrainCancellation = CancelToken::Linked({CancelToken::WhenDestroyed(*this)});
        if (spawnTerrain) terrain = spawnTerrain();
        if (terrain) terrain->InstantiateBaseQuads(terrainCancellation);
        loadState = LoadingState::Loaded;
    } else loadState = LoadingState::Unloaded;  // somebody cancelled it: the next frame asks again
    UpdateShownObject();
    // Called after a cancelled load too, so whoever needs the ground must ask IsLoaded.
    if (onComplete) onComplete();
}

Task<> PlanetHolder::SyncLoadTerrainInRangeIE(Double3 camera) {
    if (loadState == LoadingState::Unloaded) SetLoaded(true, {.showLoadingScreen = true});
    while (loadState == LoadingState::Loading) co_await NextFrame();
    // Either the load was cancelled or the body has no ground to build.
    if (!terrain) co_return;
    terrain->SetViewPosition(
        planet->SpaceToSurface_Pos(camera - planet->solarSystemPosition, TimewarpManager::WorldTime()));
    const ShownTask shown({.name = Loc::Loading_Planet().InjectPlanet(Planet::GetDisplayName(planet->name))});
    co_await terrain->SyncLoad();
    UpdateShownObject();
}

void PlanetHolder::RunTerrain(const Double3& eye, const Double3& direction, double halfAngle) {
    if (!IsLoaded() || !terrain) return;
    const bool wasDrawn = terrain->IsDrawn();
    terrain->RunUpdate(eye, direction, halfAngle);
    // The sky is shown differently over drawn ground, so it is told only when that changes.
    if (terrain->IsDrawn() != wasDrawn) UpdateShownObject();
}

void PlanetHolder::UpdateShownObject() {
    loaded->SetActive(IsLoaded());
    sky->Show(IsLoaded(), terrain && terrain->IsDrawn(), clouds());
}

const CloudMaterials* PlanetHolder::clouds() const { return terrain ? terrain->cloudMaterials.get() : nullptr; }

void PlanetHolder::Dispose() {
    if (planet) SetLoaded(false, {.map = isOfMap});
}
