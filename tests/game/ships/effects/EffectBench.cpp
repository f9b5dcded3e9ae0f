// What smoke costs, as ratios of two things in one run.
#include <benchmark/benchmark.h>

#include "engine/graphics/textures/RenderTexture.h"
#include "engine/physics/RigidBody.h"
#include "game/screens/flight/GameManager.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/effects/flames/EngineEffects.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/space/world/places/SpaceCenter.h"
#include "tests/game/screens/flight/FlownGame.h"
#include "tests/game/ships/Tower.h"

namespace {
// The least of each: what other programs take is not counted.
double Ratio(int rounds, const std::function<void()>& dear, const std::function<void()>& cheap) {
    // Both start above any time to be expected. The two are timed in turn, so a slow spell of the
    // machine touches both. Despite its name, most holds the least time of the dear one: 6 ms
    // against 4 ms gives 1.5.
    double most = 1e9, least = 1e9;
    for (int i = 0; i < rounds; ++i) {
        most = std::min(most, SecondsToDraw(dear));
        least = std::min(least, SecondsToDraw(cheap));
    }
    return most / least;
}

// Builds a chain of parts, listed from the top down in the launches here. Parts and nodes run in
// parallel, so the first part gets an empty node too.
BuildSave Stack(std::initializer_list<std::pair<const char*, float>> parts) {
    BuildSave save;
    for (const auto& [name, height] : parts) {
        PartSave& part = save.parts.emplace_back();
        part.n = name;
        part.p = {0, height, 0};
        save.nodes.emplace_back();
        // The new part is already in the list, so its own index is size - 1 and the one it hangs
        // on is size - 2: the third part is joined to part 1.
        if (save.parts.size() > 1) save.nodes.back() = BuildNodeSave{int(save.parts.size()) - 2, "N:1", "N:0"};
    }
    return save;
}
}

namespace {
std::size_t Flying() {
    std::size_t count = 0;
    for (ParticleSystem* system : ParticleSystem::All()) count += system->particles().size();
    return count;
}

// One picture of the scene as it stands, with all that flies or without it.
Image Draw(bool smoke) {
    // Copies are taken before anything is cleared and put back at the end, so drawing without
    // smoke doesn't rob the next picture of it. They are matched by index, which needs the list of
    // systems to stay the same during the frame.
    std::vector<std::vector<Particle>> kept;
    for (ParticleSystem* system : ParticleSystem::All()) {
        kept.push_back(system->particles());
        if (!smoke) system->Clear();
    }
    // World time stands still, so pictures with and without smoke show the same moment.
    Clock::timeScale = 0;
    Frame::drawing = true;
    Frame::Run(1 / 60.0);
    Image picture = Graphics::Screen().Read();
    Frame::drawing = false;
    Clock::timeScale = 1;
    for (std::size_t i = 0; i < kept.size(); ++i) ParticleSystem::All()[i]->particles() = kept[i];
    return picture;
}

// How much of the picture the smoke changes
double ShareOfPicture() {
    // Only one colour channel is compared, and a difference of up to 4 does not count as change.
    const Image with = Draw(true), without = Draw(false);
    std::size_t changed = 0;
    for (std::size_t i = 0; i < with.pixels.size(); ++i)
        changed += std::abs(int(with.pixels[i].y) - int(without.pixels[i].y)) > 4;
    return double(changed) / double(with.pixels.size());
}

// One picture is drawn ahead of the timing, so costs that arise only the first time stay out of
// the ratio.
double TimesWithoutSmoke(int rounds) {
    Draw(true);
    return Ratio(
        rounds, [] { Draw(true); }, [] { Draw(false); });
}

// Needs a living Game, since the pad comes from GameManager::main. The rocket becomes the player
// and gets a second of flight time before it is handed over.
Rocket& StandOnPad(const BuildSave& build) {
    const LaunchLocation pad = GameManager::main->spaceCenter->GetLaunchLocation(LaunchLocationId::LaunchPad_2);
    Rocket& rocket = *RocketAssembly::CreateRocketFromBlueprint(build, pad);
    PlayerController::SetPlayer(&rocket);
    Game::Fly(1);
    return rocket;
}
}

static void effects_lift_off(benchmark::State& state) {
    Game game;
    Rocket& rocket = StandOnPad(Stack({{"Capsule", 7.5f}, {"Wide_Tank", 2.5f}, {"Heavy_Engine", 0}}));
    rocket.throttle.throttleOn = true;
    rocket.throttle.throttlePercent = 0.9f;
    rocket.GetModules<EngineModule>().front()->SetEngineOn(true);
    Game::Fly(4);
    GameManager::main->worldCamera().distance = 60;
    // A short flight after the camera was moved lets the new distance take effect before pictures
    // are compared.
    Game::Fly(0.1);
    state.counters["particles"] = double(Flying());
    state.counters["share of the picture"] = ShareOfPicture();
    // One iteration is enough, as Ratio repeats the drawing by itself. The counter is the result,
    // not the time that the benchmark prints.
    for (auto _ : state) state.counters["with smoke, times without"] = TimesWithoutSmoke(10);
}
BENCHMARK(effects_lift_off)->Iterations(1)->Unit(benchmark::kMillisecond);

// A hundred parts fall on the pad: the dearest of all frames.
static void effects_crash(benchmark::State& state) {
    Game game;
    Rocket& rocket = StandOnPad(Tower(100));
    // Lifted by 30 and sent down at 60, it needs about half a second to hit, well within the 25
    // moments of 0.1 s that are watched.
    rocket.rb->transform().SetPosition(rocket.rb->transform().position() + rocket.rb->transform().up() * 30);
    rocket.rb->SetVelocity(rocket.rb->transform().up() * -60);
    double dearest = 0, most = 0;
    for (auto _ : state)
        for (int moment = 0; moment < 25; ++moment) {
            Game::Fly(0.1);
            most = std::max(most, double(Flying()));
            // Moments without particles are skipped, as both pictures would be the same there.
            if (Flying() > 0) dearest = std::max(dearest, TimesWithoutSmoke(3));
        }
    state.counters["particles"] = most;
    state.counters["with effects, times without"] = dearest;
}
BENCHMARK(effects_crash)->Iterations(1)->Unit(benchmark::kMillisecond);

static void effects_step_of_10000_particles(benchmark::State& state) {
    Frame::Reset();
    ParticleSystem& system = Scenes::New("Bench").Add("Smoke").Add<ParticleSystem>();
    // Only the measured call may move the particles, and the long lifetime keeps their number at
    // 10000 through all the rounds.
    system.advancesItself = false;
    system.lifetime = 1e6f;
    system.speed = {5, 50};
    system.drag = 60;
    system.weight = 0.1f;
    system.floor = {{0, -10, 0}, Double3::up};
    system.Emit(10000);
    // The plain loop works on its own copy, so neither side changes what the other measures.
    std::vector<Particle> moved = system.particles();
    const auto move = [&] {
        for (Particle& one : moved) one.position += one.velocity * 0.02;
        // Without this the compiler could drop the loop, as nothing reads its result.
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
    BuildSave build = Stack({{"Capsule", 0}});
    // A hundred engines in a grid of ten by ten, each joined to the capsule, which is part 0.
    // Engine 37 stands at x = 14 and z = 9.
    for (int i = 0; i < 100; ++i) {
        PartSave& engine = build.parts.emplace_back();
        engine.n = "Main_Engine";
        engine.p = {float(i % 10) * 2, 0, 3 + float(i / 10) * 2};
        build.nodes.push_back(BuildNodeSave{0, "", "N:0"});
    }
    const std::vector<EngineModule*> engines = world.Launch(build).GetModules<EngineModule>();
    // Holds the blank effects while the engines have their real ones, and the other way round
    // after a swap.
    std::vector<EngineEffects> aside(engines.size());
    bool haveFlames = true;
    world.Fly(0.5);
    const auto frames = [&](bool flames) {
        // flames is captured by value because the returned function outlives the call that made
        // it; the rest is shared by reference, so both functions see the same haveFlames.
        return [&, flames] {
            if (std::exchange(haveFlames, flames) != flames)  // swapped: copies would cost more than what is measured
                for (std::size_t i = 0; i < engines.size(); ++i) std::swap(engines[i]->effects, aside[i]);
            for (int i = 0; i < 10; ++i) Frame::Run(1 / 60.0);
        };
    };
    for (auto _ : state) state.counters["with flames, times without"] = Ratio(60, frames(true), frames(false));
}
BENCHMARK(effects_cold_engines)->Iterations(1)->Unit(benchmark::kMillisecond);
