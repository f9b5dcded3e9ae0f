// What smoke costs, as ratios of two things in one run.
#include <benchmark/benchmark.h>

#include "engine/graphics/textures/RenderTexture.h"
#include "game/effects/flames/EngineEffects.h"
#include "game/parts/engines/EngineModule.h"
#include "game/rockets/Rocket.h"
#include "game/rockets/RocketAssembly.h"
#include "game/rockets/RocketStaging.h"
#include "game/world/SpaceCenter.h"
#include "tests/game/flight/FlownGame.h"
#include "tests/game/world/TestWorld.h"

namespace {
double Seconds(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// The least of each: what other programs take is not counted.
double Ratio(int rounds, const std::function<void()>& dear, const std::function<void()>& cheap) {
    // Both hold a minimum: "most" is the shortest time of the dear work. Times of 12 and 10 ms
    // against 5 and 6 ms give 10 / 5 = 2.
    double most = 1e9, least = 1e9;
    for (int i = 0; i < rounds; ++i) {
        // The two take turns within a round, so a machine that slows down or speeds up affects
        // both alike.
        most = std::min(most, Seconds(dear));
        least = std::min(least, Seconds(cheap));
    }
    return most / least;
}

// Joins each part to the one listed before it, so the order of the list is the order of the stack.
// Nodes run parallel to parts: the first stays empty, and the second, with two parts present,
// points to index 2 - 2 = 0.
BuildSave Stack(std::initializer_list<std::pair<const char*, float>> parts) {
    BuildSave save;
    for (const auto& [name, height] : parts) {
        PartSave& part = save.parts.emplace_back();
        part.n = name;
        part.p = {0, height, 0};
        save.nodes.emplace_back();
        if (save.parts.size() > 1) save.nodes.back() = BuildNodeSave{int(save.parts.size()) - 2, "N:1", "N:0"};
    }
    return save;
}
}

static void effects_lift_off(benchmark::State& state) {
    Game game;
    const BuildSave build = Stack({{"Capsule", 7.5f}, {"Wide_Tank", 2.5f}, {"Heavy_Engine", 0}});
    const LaunchLocation pad = GameManager::main->spaceCenter->GetLaunchLocation(LaunchLocationId::LaunchPad_2);
    Rocket& rocket = *RocketAssembly::CreateRocketFromBlueprint(build, pad);
    PlayerController::SetPlayer(&rocket);
    rocket.throttle.throttlePercent = 1;
    rocket.GetModules<EngineModule>().front()->SetEngineOn(true);
    // The six seconds only have to build up smoke, so they pass without pictures.
    Frame::drawing = false;
    Game::Fly(6);
    Frame::drawing = true;
    const auto draw = [](bool smoke) {
        return [smoke] {
            std::vector<std::vector<Particle>> kept;
            for (ParticleSystem* system : ParticleSystem::All()) {
                // Kept and put back in both cases, so that each round starts from the same smoke
                // and the copying weighs equally on both sides. The way back goes by index, which
                // needs the list of systems to stay as it is during the frame.
                kept.push_back(system->particles());
                if (!smoke) system->Clear();
            }
            // Time stands still, so every round draws the same moment.
            Clock::timeScale = 0;
            Frame::Run(1 / 60.0);
            // Reading a pixel back makes the measurement wait until the picture is finished.
            benchmark::DoNotOptimize(Graphics::Screen().Read().pixels[0]);
            for (std::size_t i = 0; i < kept.size(); ++i) ParticleSystem::All()[i]->particles() = kept[i];
        };
    };
    for (auto _ : state) state.counters["with smoke, times without"] = Ratio(10, draw(true), draw(false));
    Clock::timeScale = 1;
}
// One iteration is enough, since Ratio does its own rounds.
BENCHMARK(effects_lift_off)->Iterations(1)->Unit(benchmark::kMillisecond);

static void effects_step_of_10000_particles(benchmark::State& state) {
    Frame::Reset();
    ParticleSystem& system = Scenes::New("Bench").Add("Smoke").Add<ParticleSystem>();
    // Only the measured call moves the particles, and with so long a lifetime none expires: all
    // 500 rounds of 0.02 s work on 10000.
    system.advancesItself = false;
    system.lifetime = 1e6f;
    system.speed = {5, 50};
    system.drag = 60;
    system.weight = 0.1f;
    system.floor = {{0, -10, 0}, Double3::up};
    system.Emit(10000);
    // A copy of the same particles, so the plain loop walks through as much memory as the real
    // step.
    std::vector<Particle> moved = system.particles();
    const auto move = [&] {
        for (Particle& one : moved) one.position += one.velocity * 0.02;
        benchmark::DoNotOptimize(moved.data());
    };
    for (auto _ : state)
        state.counters["times a loop that only moves them"] = Ratio(
            500, [&] { system.Advance(0.02); }, move);
    Frame::Reset();
}
BENCHMARK(effects_step_of_10000_particles)->Iterations(1)->Unit(benchmark::kMillisecond);

static void effects_cold_engines(benchmark::State& state) {
    TestWorld world;
    std::vector<std::pair<EngineModule*, EngineEffects>> engines;
    for (int i = 0; i < 100; ++i) {
        Rocket& rocket = world.Launch(Stack({{"Main_Engine", 0}}));
        engines.emplace_back(rocket.GetModules<EngineModule>().front(), EngineEffects());
        // Remembers the engine's own effects, so they can be given back after a turn without them.
        engines.back().second = engines.back().first->effects;
    }
    world.Fly(0.5);
    const auto frames = [&](bool flames) {
        return [&, flames] {
            // Done in both kinds of turn, so the swap itself hardly shows in the ratio. No engine
            // is switched on here: what is measured is the cost of effects at rest.
            for (auto& [engine, effects] : engines) engine->effects = flames ? effects : EngineEffects();
            for (int i = 0; i < 10; ++i) Frame::Run(1 / 60.0);
        };
    };
    for (auto _ : state) state.counters["with flames, times without"] = Ratio(60, frames(true), frames(false));
}
BENCHMARK(effects_cold_engines)->Iterations(1)->Unit(benchmark::kMillisecond);
