// The whole map: all bodies, twenty vessels, Mars as the target.
#include <benchmark/benchmark.h>

#include <thread>

#include "game/screens/flight/GameManager.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/Navigation.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/places/SpaceCenter.h"
#include "tests/game/screens/flight/FlownGame.h"

namespace {
// Puts the rocket on a circle round the origin planet, height metres above its radius. The speed
// is the root of mass / radius, so mass already includes the gravitational constant. Place and
// velocity are at right angles, along z and x.
void PutInOrbit(Rocket& rocket, double height) {
    Planet& planet = *Planetarium::main->originPlanet;
    const double radius = planet.radius + height;
    rocket.physics->SetLocationAndState(
        {TimewarpManager::WorldTime(), &planet, false, {0, 0, -radius}, {std::sqrt(planet.mass / radius), 0, 0}}, {},
        {}, PhysicsLoadState::Unloaded);
}

// Expects a running Game. The player's ship goes to 60 km and up to nineteen more go above it, 50
// km apart: the first at 110 km, the last at 1010 km. A blueprint that yields no rocket leaves a
// gap.
void FillSolarSystem() {
    PutInOrbit(dynamic_cast<Rocket&>(*PlayerController::ActivePlayer()), 60e3);
    const auto build = PersistentSaves::main->TryLoadBuildPersistent();
    const LaunchLocation pad = GameManager::main->spaceCenter->GetLaunchLocation(LaunchLocationId::LaunchPad_2);
    for (int i = 1; i < 20; ++i)
        if (Rocket* rocket = RocketAssembly::CreateRocketFromBlueprint(*build, pad))
            PutInOrbit(*rocket, 60e3 + i * 50e3);
    Navigation::main->SetTarget(&Planetarium::main->GetPlanet("Mars"));
    Game::Fly(2);
}
}

static void map_frame(benchmark::State& state) {
    Game game;
    FillSolarSystem();
    for (auto _ : state) {
        GameManager::main->mapCamera->distance = 3000;  // the Earth and its moon
        state.counters["times the world view"] = TimesWithout([](bool on) { MapModeSwitcher::main->mapMode = on; });
        Planet& mars = Planetarium::main->GetPlanet("Mars");
        state.counters["a target, times none"] =
            TimesWithout([&](bool on) { Navigation::main->SetTarget(on ? &mars : nullptr); });
        const OrbitDrawer& ways = *OrbitDrawer::main;
        std::size_t vertices = 0;
        // Counts what the meshes hold after the last frame drawn above.
        for (const LineDrawer* line : {&ways.solidLine, &ways.dashedLine, &ways.dottedLine})
            vertices += line->mesh->data().positions.size();
        state.counters["vertices of lines"] = double(vertices);
        state.counters["points and texts"] = MapTextDrawer::main->drawnCount();
    }
}
// One pass is enough, as each pass would overwrite the counters of the one before.
BENCHMARK(map_frame)->Unit(benchmark::kMillisecond)->Iterations(1);

// Processor time of a second in orbit, without its pictures, as a multiple of one at rest at 1x.
static void work_in_orbit(benchmark::State& state) {
    Game game;
    // This is static and outlives the game, so it is set back after the loop.
    TerrainRenderer::waitsWithoutWindow = false;  // as players see it
    Frame::drawing = true;
    Frame::services.draw = nullptr;
    PutInOrbit(dynamic_cast<Rocket&>(*PlayerController::ActivePlayer()), 60e3);
    // Runs frames of 1/60 s until the given seconds of game time are over, and returns what they
    // cost.
    const auto workOf = [](double seconds) {
        return SecondsOf([&] {
            for (double flown = 0; flown < seconds; flown += 1 / 60.0) {
                Frame::Run(1 / 60.0);
                std::this_thread::sleep_for(std::chrono::milliseconds(15));  // workers have time as in a real flight
            }
        });
    };
    const auto turnMap = [](bool on) { MapModeSwitcher::main->mapMode = on; };
    for (auto _ : state) {
        // These five seconds are not counted, so that the work of starting up does not raise the
        // value at rest, by which all later ones are divided.
        workOf(5);
        const double atRest = workOf(3) / 3;
        const double memory = ResidentMegabytes();
        turnMap(true);
        workOf(3);
        turnMap(false);
        // A second with the map closed gives it time to let go of memory before the rest is
        // measured.
        workOf(1);
        state.counters["MB of the closed map"] = ResidentMegabytes() - memory;
        turnMap(true);
        // Dividing by 3 gives the cost of one second: if three seconds cost 0.6 s and one at rest
        // costs 0.1 s, the counter shows 2.
        state.counters["map opened again, times at rest"] = workOf(3) / atRest / 3;
        TimewarpManager::main->SetState(2500, {.realtime = false});
        // The change of speed itself is left out of the measurement.
        workOf(1);
        state.counters["2500x on the map, times at rest"] = workOf(3) / atRest / 3;
    }
    TerrainRenderer::waitsWithoutWindow = true;
}
BENCHMARK(work_in_orbit)->Unit(benchmark::kMillisecond)->Iterations(1);

// Megabytes that ten minutes of the map add after the first one.
static void map_memory_growth(benchmark::State& state) {
    for (auto _ : state) {
        Game game;
        FillSolarSystem();
        MapModeSwitcher::main->mapMode = true;
        // The first minute takes in what the map sets up once, so that the difference shows growth
        // alone.
        Game::Fly(60);
        const double before = ResidentMegabytes();
        Game::Fly(600);
        state.counters["MB_more"] = ResidentMegabytes() - before;
    }
}
BENCHMARK(map_memory_growth)->Unit(benchmark::kSecond)->Iterations(1);
