/*
 * Sets up a holder for the root planet and its satellites, down through their moons, and moves
 * them each frame to where the view wants them. CreateEnvironment has to come first: it fills the
 * list that the other methods walk and makes the camera and light that UpdateEnvironment uses
 * unchecked. Ground is fetched in two ways: HasGroundFor asks for that of the view's planet and
 * answers at once, while InstantLoadTerrain starts a routine that waits for each planet in range.
 * Such routines share a counter, which drives isInstantLoading.
 */
#include "game/environment/WorldEnvironment.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/environment/PlanetHolder.h"
#include "game/environment/light/SpaceLight.h"
#include "game/environment/sky/PlanetBall.h"
#include "game/localisation/Loc.h"
#include "game/planets/Planetarium.h"
#include "game/terrain/quads/TerrainRenderer.h"
#include "game/time/TimewarpManager.h"
#include "game/ui/dialogs/LoadingMenu.h"
#include "game/world/StaticObject.h"
#include "game/world/WorldView.h"

COMPONENT(WorldEnvironment)

namespace {
constexpr double shortestLoading = 0.1;  // seconds that its screen shows
}

// Compares addresses, so a copy of a planet is not found. Callers have to expect null.
PlanetHolder* WorldEnvironment::HolderOf(const Planet& planet) const {
    for (const Environment& environment : environments)
        if (environment.planet == &planet) return environment.holder.get();
    return nullptr;
}

// Creation

void WorldEnvironment::CreateEnvironment(Camera& camera, Camera& farCamera) {
    worldCamera = camera;
    scaledCamera = farCamera;
    light = object().AddChild("Light").Add<SpaceLight>();
    CreatePlanetEnvironment(*Planetarium::main->rootPlanet);
}

void WorldEnvironment::Enlarge(const std::string& name, double factor) {
    for (const Environment& environment : environments)
        if (environment.planet->name == name) environment.holder->root->transform.SetLocalScale(Double3::one * factor);
}

// Enters a planet before it descends to its moons, which gives the list its order: star, planet,
// its moons, next planet.
void WorldEnvironment::CreatePlanetEnvironment(Planet& planet) {
    PlanetHolder& holder = PlanetHolder::AddTo(object(), planet);
    // Holds references to the planet and the holder themselves, so both must live as long as this
    // function can be called.
    holder.spawnTerrain = [&] { return SpawnTerrainRenderer(planet, holder); };
    environments.push_back({&planet, holder});
    for (Planet* moon : planet.satellites) CreatePlanetEnvironment(*moon);
}

TerrainRenderer* WorldEnvironment::SpawnTerrainRenderer(Planet& planet, PlanetHolder& holder) {
    // Clouds alone are reason enough for a renderer; with neither there is none, and the caller
    // gets null.
    if (!planet.hasTerrain && !planet.hasClouds) return nullptr;
    TerrainRenderer& terrain = holder.object().AddChild("Terrain Loader").Add<TerrainRenderer>();
    terrain.quadsHolder = holder.loaded;
    terrain.Initialize(Layer::Default, planet, false, nullptr);
    return &terrain;
}

// The frame

void WorldEnvironment::PositionStaticObjects(const Location& view) { StaticObject::PositionAll(view); }

void WorldEnvironment::UpdateEnvironment(const Transform& camera) {
    scaledCamera->transform().SetPose(camera.position(), camera.rotation());
    PositionStaticObjects(WorldView::main->viewLocation);

    const Location& view = WorldView::main->viewLocation;
    const double time = TimewarpManager::main->worldTime;
    // In a view that turns with its planet, this undoes the planet's turn. Below, the two cancel
    // out for that planet, so its ground stands still and the others swing around it. In a view
    // that doesn't turn, each planet shows its own turn.
    const Rotation toView =
        view.surfaceRelative ? Inverse(view.planet->GetLocalToGlobalQuaternion(time)) : NoRotation();
    const Double3 eye = WorldView::GetCameraSolarSystemPosition(camera.position());
    for (const auto& [planet, holder] : environments) {
        holder->RunUpdateWorld(eye, planetLoadDistanceMultiplier);
        holder->root->transform.SetPose(WorldView::FromSolar_Pos(planet->solarSystemPosition),
                                        toView * planet->GetLocalToGlobalQuaternion(time));
        // Comes after SetPose, because the ball reads the pose of its parent. The way to the sun
        // is the negated position, which takes the sun to be at the origin of the solar system.
        if (holder->ball) holder->ball->LookFrom(camera.position(), toView * -planet->solarSystemPosition.normalized());
    }
    light->ShineAt(view, camera.position());
}

// The ground

bool WorldEnvironment::IsPlanetLoaded(const Planet& planet) const {
    const PlanetHolder* holder = HolderOf(planet);
    return holder && holder->IsLoaded();
}

// True also means that there is nothing to wait for: no holder, no terrain, or too far away.
// Otherwise the call itself requests the ground, so asking again each frame is how a caller waits.
bool WorldEnvironment::HasGroundFor(const Location& view) {
    PlanetHolder* holder = HolderOf(*view.planet);
    if (!holder || !view.planet->hasTerrain) return true;
    if (!holder->ShouldBeLoaded(view.pos.magnitude(), planetLoadDistanceMultiplier)) return true;
    holder->SetLoaded(true, false);
    return holder->IsLoaded();
}

void WorldEnvironment::InstantLoadTerrain(std::optional<Double3> solarPosition, std::function<void()> onLoaded) {
    // The argument of value_or is worked out even if a position was given, so the camera is
    // checked in either case.
    const Double3 place = solarPosition.value_or(
        worldCamera ? WorldView::GetCameraSolarSystemPosition(worldCamera->transform().position()) : Double3());
    Start(InstantLoadTerrainIE(place, std::move(onLoaded)));
}

// Several may run at once: the flight goes on when the last has ended.
Task<> WorldEnvironment::InstantLoadTerrainIE(Double3 solarPosition, std::function<void()> onLoaded) {
    struct Running {
        Ref<WorldEnvironment> environment;  // may end before its routine does
        ShownTask shown{{.name = Loc::Loading()}};
        // Two overlapping loads count 1, 2, 1, 0, and the flag falls only with the last step. As
        // the destructor counts down, a routine that is dropped halfway is counted out too.
        explicit Running(WorldEnvironment& of) : environment(of) { of.isInstantLoading = ++of.instantLoads > 0; }
        ~Running() {
            if (environment) environment->isInstantLoading = --environment->instantLoads > 0;
        }
    };
    {
        // The block ends before onLoaded is called, so the callback finds this load already
        // counted out and its loading screen gone.
        const Running running(*this);
        // Walks a copy, since the list could change while the routine is suspended, and that would
        // break the iteration. The loop keeps the copy alive across the waits.
        for (const auto& [planet, holder] : std::vector(environments))
            if (holder->ShouldBeLoaded(solarPosition, planetLoadDistanceMultiplier))
                co_await holder->SyncLoadTerrainInRangeIE(solarPosition);
        // Also waited for when nothing was in range, so that the screen doesn't just flash up.
        co_await RealSeconds(shortestLoading);
    }
    if (onLoaded) onLoaded();
}
