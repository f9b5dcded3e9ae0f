/*
 * Builds what surrounds a flight and brings in its ground. CreateEnvironment takes the cameras,
 * sets up the lights and walks the tree of planets from the root, giving each a PlanetHolder and
 * an entry in `environments`, which the other methods search. HasGroundFor asks for the ground
 * under one view and lets the caller ask again. InstantLoadTerrain loads everything in range
 * behind a loading screen, with physics held until it is done. CreateEnvironment has to come
 * first, as the planets, the sun's sprites and the cameras are made or set there.
 */
#include "game/space/environment/WorldEnvironment.h"

#include "engine/frame/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/space/environment/PlanetHolder.h"
#include "game/space/environment/light/AmbientLighting.h"
#include "game/space/environment/light/GroundLUT.h"
#include "game/space/environment/sky/PlanetSky.h"
#include "game/space/environment/sky/SkyMeshes.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/world/WorldView.h"
#include "game/space/world/places/StaticObject.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/LoadingMenu.h"

COMPONENT(WorldEnvironment)

namespace {
constexpr double shortestLoading = 0.1;  // seconds that its screen shows
constexpr double wideFlare = 80;         // radii of the star
}

WorldEnvironment::Environment* WorldEnvironment::Find(const Planet& planet) {
    for (Environment& environment : environments)
        if (environment.planet == &planet) return &environment;
    return nullptr;
}

// Creation

void WorldEnvironment::CreateEnvironment(Camera& camera, Camera& farCamera) {
    worldCamera = camera;
    scaledCamera = farCamera;
    scaledCamera->nearPlane = 1e-4;  // a metre: clouds come near
    scaledCamera->beforeDrawing.Add(this, &WorldEnvironment::PrepareDrawing);
    mainLight = object().AddChild("Sunlight").Add<Light>();
    Lighting::sky = std::make_shared<Material>("Space");
    ambientLighting = object().AddChild("Ambient Lighting").Add<AmbientLighting>();
    ambientLighting->SetSkyboxTemplate(std::make_shared<Material>("AmbientSky"));
    groundLUT = std::make_shared<GroundLUT>();
    CreatePlanetEnvironment(*Planetarium::main->rootPlanet);
}

void WorldEnvironment::OnDestroyed() {
    // These belong to the graphics, not to this component, and would keep this flight's values
    // after it has ended.
    for (const char* name : {"rangeSize", "atmosphereRadius", "_FullSky", "_SkyView", "_LightColorGradient"})
        Graphics::globals.Remove(name);
    Lighting::Reset();
}

void WorldEnvironment::CreatePlanetEnvironment(Planet& planet) {
    PlanetHolder& holder = PlanetHolder::AddTo(object(), planet, Layer::Scaled);
    // Runs when the holder loads, not now. By then the planet must have its entry in
    // `environments`, since SpawnTerrainRenderer uses what Find returns without a check.
    holder.spawnTerrain = [&] { return SpawnTerrainRenderer(planet, holder); };
    // Hangs under the sky and not under the ground, so the sun is seen without any terrain loaded.
    if (planet.isSun) CreateSun(planet, holder.sky->object());
    environments.push_back({&planet, holder});
    for (Planet* moon : planet.satellites) CreatePlanetEnvironment(*moon);
}

// Squares that face the camera: the disc, the glow around it, and a faint one that reaches far.
void WorldEnvironment::CreateSun(const Planet& star, SceneObject& sky) {
    sunSprites = sky.AddChild("Sun");
    sunSprites->layer = Layer::Scaled;
    // `size` is in radii of the star to each side of its middle: 1.2 for the surface makes a scale
    // of 2.4 radii, and the wide flare's 80 makes 160.
    const auto add = [&](const char* name, double size, int queue) {
        const auto material = std::make_shared<Material>("Sun");
        material->Set("_Size", size);
        material->ownQueue = queue;
        SkyMeshes::AddDrawing(*sunSprites, name, SkyMeshes::Square(), {material}, 2 * size * star.radius);
        return material;
    };
    surfaceMaterial = add("Surface", 1.2, 2990);  // before the air that dims it
    flareMaterial = add("Flare", star.sunData.scale * 1.6, 3015);
    flareMaterialWide = add("Wide Flare", wideFlare, 3016);
    flareMaterialWide->Set("_Wide", 1.0);
    // All three sprites use the same "Sun" material; this keyword is what sets the glows apart
    // from the disc.
    for (const auto& flare : {flareMaterial, flareMaterialWide}) flare->SetKeyword("FLARE");
}

void WorldEnvironment::ShowSunsFace() {
    // Down from 12 in each channel, and reddest now. CreateSun must have run before, and the names
    // below must be those it gave to the glows.
    discLight = {5, 3.2f, 1.3f};
    for (const char* flare : {"Flare", "Wide Flare"}) sunSprites->FindChild(flare)->SetActive(false);
}

TerrainRenderer* WorldEnvironment::SpawnTerrainRenderer(Planet& planet, PlanetHolder& holder) {
    // Clouds hang on the terrain renderer, so a body with clouds alone gets one too. After null
    // the holder still counts as loaded, just without terrain.
    if (!planet.hasTerrain && !planet.hasClouds) return nullptr;
    return &TerrainRenderer::AddTo(holder.object(), *holder.loaded, Find(planet)->layer, planet, false);
}

void WorldEnvironment::Enlarge(const std::string& name, double factor) {
    for (Environment& environment : environments)
        if (environment.planet->name == name) environment.enlarged = factor;
}

// The ground

void WorldEnvironment::PositionStaticObjects(const Location& view) { StaticObject::PositionAll(view); }

bool WorldEnvironment::IsPlanetLoaded(const Planet& planet) {
    const Environment* environment = Find(planet);
    return environment && environment->holder->IsLoaded();
}

bool WorldEnvironment::HasGroundFor(const Location& view) {
    const Environment* environment = Find(*view.planet);
    // True means that there is nothing to wait for: an unknown planet, one without terrain, or,
    // below, one too far away to need its ground.
    if (!environment || !view.planet->hasTerrain) return true;
    if (!environment->holder->ShouldBeLoaded(view.pos.magnitude(), planetLoadDistanceMultiplier)) return true;
    // Fine to repeat each frame: once the load has begun this changes nothing, and the answer
    // stays false until the ground is there. It doesn't look at the holder's useLoader.
    environment->holder->SetLoaded(true);
    return environment->holder->IsLoaded();
}

void WorldEnvironment::InstantLoadTerrain(std::optional<Double3> solarPosition, std::function<void()> onLoaded) {
    // The fallback is worked out even when a place was given, so the camera has to be tested in
    // any case. Without a camera it is the origin of the solar system.
    const Double3 place = solarPosition.value_or(
        worldCamera ? WorldView::GetCameraSolarSystemPosition(worldCamera->transform().position()) : Double3());
    Start(InstantLoadTerrainIE(place, std::move(onLoaded)));
}

// Several may run at once: the flight goes on when the last has ended.
Task<> WorldEnvironment::InstantLoadTerrainIE(Double3 solarPosition, std::function<void()> onLoaded) {
    // Counts in its constructor and destructor, so the holds are given back however the routine
    // ends. With two loads at once the count goes 1, 2, 1, 0, and isInstantLoading turns false
    // only at 0.
    struct Running {
        Ref<WorldEnvironment> environment;  // may end before its routine does
        explicit Running(WorldEnvironment& of) : environment(of) {
            of.isInstantLoading = ++of.instantLoads > 0;
            ++::Frame::physicsHolds;  // bodies would fly straight on: gravity pauses with the game
        }
        ~Running() {
            // Not tied to the environment: it must be given back even if that has gone, or physics
            // would stay held.
            --::Frame::physicsHolds;
            if (environment) environment->isInstantLoading = --environment->instantLoads > 0;
        }
    };
    // Declared outside the block below, so the screen outlasts the hold on physics and covers the
    // two frames at the end.
    const ShownTask shown{{.name = Loc::Loading()}};
    {
        const Running running(*this);
        // Holds references of its own, because a holder may be destroyed while the loop below
        // waits for another one.
        std::vector<Ref<PlanetHolder>> inRange;
        for (const Environment& environment : environments)
            if (environment.holder->ShouldBeLoaded(solarPosition, planetLoadDistanceMultiplier))
                inRange.push_back(environment.holder);
        // All are asked before any is waited for; SyncLoadTerrainInRangeIE then finds them loading
        // and only waits.
        for (const Ref<PlanetHolder>& holder : inRange)
            holder->SetLoaded(true, {.showLoadingScreen = true});  // workers can begin
        for (const Ref<PlanetHolder>& holder : inRange)
            if (holder) co_await holder->SyncLoadTerrainInRangeIE(solarPosition);
        co_await RealSeconds(shortestLoading);
        if (onLoaded) onLoaded();  // before the planets that nobody is at go again
    }
    // The flight goes on: cameras find their places, instruments have something to read, and the shaders of the first
    // picture are made, before anybody sees.
    co_await NextFrame();
    if (LoadingMenu::main) LoadingMenu::main->DrawBehind();
    co_await NextFrame();
}
