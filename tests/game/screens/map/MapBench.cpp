// The whole map: all bodies, twenty vessels, Mars as the target.
#include <benchmark/benchmark.h>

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
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/places/SpaceCenter.h"
#include "tests/game/screens/flight/FlownGame.h"

namespace {
void PutInOrbit(Rocket& rocket, double height) {
    Planet& planet = *Planetarium::main->originPlanet;
    const double radius = planet.radius + height;
    rocket.physics->SetLocationAndState(
        {TimewarpManager::WorldTime(), &planet, false, {0, 0, -radius}, {std::sqrt(planet.mass / radius), 0, 0}}, {},
        {}, PhysicsLoadState::Unloaded);
}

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
        for (const LineDrawer* line : {&ways.solidLine, &ways.dashedLine, &ways.dottedLine})
            vertices += line->mesh->data().positions.size();
        state.counters["vertices of lines"] = double(vertices);
        state.counters["points and texts"] = MapTextDrawer::main->drawnCount();
    }
}
BENCHMARK(map_frame)->Unit(benchmark::kMillisecond)->Iterations(1);

// Megabytes that ten minutes of the map add after the first one.
static void map_memory_growth(benchmark::State& state) {
    for (auto _ : state) {
        Game game;
        FillSolarSystem();
        MapModeSwitcher::main->mapMode = true;
        Game::Fly(60);
        const double before = ResidentMegabytes();
        Game::Fly(600);
        state.counters["MB_more"] = ResidentMegabytes() - before;
    }
}
BENCHMARK(map_memory_growth)->Unit(benchmark::kSecond)->Iterations(1);
