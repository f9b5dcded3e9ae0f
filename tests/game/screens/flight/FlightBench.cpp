// The real game on its pad, drawn at 1080p: what a frame costs, and where the time goes.
#include <benchmark/benchmark.h>

#include "engine/graphics/textures/RenderTexture.h"
#include "game/screens/flight/FlightUI.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/GamePauseMenu.h"
#include "game/screens/flight/WorldPartSelection.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/places/SpaceCenter.h"
#include "tests/game/screens/flight/FlownGame.h"
#include "tests/game/ships/ReadyRocket.h"

namespace {
// The orbit rocket with a docking port on its nose, 60 km up, a burn ahead of it.
Rocket& FlyWithPort() {
    BuildSave build = ReadyRocket("First orbit");
    const auto nose = std::ranges::find(build.parts, "Parachute", &PartSave::n);
    nose->n = "Docking_Port";
    // Parts and nodes run in the same order, so the distance from the first part is also the index
    // of the node that belongs to it.
    build.nodes[std::size_t(nose - build.parts.begin())]->myMagnet = "N:1";  // its face stays free
    const LaunchLocation pad = GameManager::main->spaceCenter->GetLaunchLocation(LaunchLocationId::LaunchPad_2);
    Rocket& rocket = *RocketAssembly::CreateRocketFromBlueprint(build, pad);
    PlayerController::SetPlayer(&rocket);
    Planet& planet = *rocket.location->planet;
    const double radius = planet.radius + 60e3, time = TimewarpManager::WorldTime();
    // Place and speed are at right angles, and sqrt(mass / radius) is the speed of a circular
    // orbit, mass serving as the gravitational parameter. So the ship stays at its 60 km.
    rocket.physics->SetLocationAndState(
        {time, &planet, false, {0, 0, -radius}, {std::sqrt(planet.mass / radius), 0, 0}}, {}, {},
        PhysicsLoadState::Unloaded);
    GameManager::main->gameCamerasManager->FixCameraRotation();
    Game::Fly(1);
    // `time` was read before the second of flight above, so the burn begins a little less than 600
    // s from now.
    rocket.maneuvers.InsertNode(*rocket.GetTrajectory().GetOrbit(time + 600), time + 600, nullptr)
        .SetLocalDeltaV({.prograde = 30});
    return rocket;
}

// Measures single frames of 1/60 s. One frame runs ahead of the loop, so that work done only in
// the first one isn't counted.
void MeasureFrames(benchmark::State& state, bool drawing, bool interface) {
    Game game;
    Frame::drawing = drawing;
    // Only the drawing of the interface is taken away here; its layout is left as it is.
    if (!interface) Overlay::draw = nullptr;
    Frame::Run(1 / 60.0);
    for (auto _ : state) {
        Frame::Run(1 / 60.0);
        if (drawing) benchmark::DoNotOptimize(Graphics::Screen().Read().pixels[0]);  // waits for the picture
    }
}
}

// These three variants leave out more and more: nothing, the interface, all drawing. The
// difference between two of them is the price of what was left out.
static void flight_frame(benchmark::State& state) { MeasureFrames(state, true, true); }
BENCHMARK(flight_frame)->Unit(benchmark::kMillisecond);
static void flight_frame_without_interface(benchmark::State& state) { MeasureFrames(state, true, false); }
BENCHMARK(flight_frame_without_interface)->Unit(benchmark::kMillisecond);
static void flight_frame_without_drawing(benchmark::State& state) { MeasureFrames(state, false, false); }
BENCHMARK(flight_frame_without_drawing)->Unit(benchmark::kMillisecond);

// The result is in the counters, each a comparison of the same scene with something switched on
// and off. The part's panel is open for the first one and closed before the second, so that it has
// no share in the cost of the docking view.
static void flight_frame_with_panels(benchmark::State& state) {
    Game game;
    Rocket& rocket = FlyWithPort();
    Frame::drawing = true;
    for (auto _ : state) {
        PartSelection::main->Toggle(rocket.jointGroup.parts.front(), false);
        state.counters["every panel, times none"] = TimesWithout([](bool on) {
            // Layout and drawing go off together, since a panel costs time in both.
            Frame::services.layOut = on ? Canvas::LayOut : nullptr;
            Overlay::draw = on ? Canvas::Draw : nullptr;
        });
        WorldPartSelection::DeselectAll();
        state.counters["docking view, times without"] = TimesWithout(
            [&](bool on) { rocket.inputs->control_Mode = on ? Control_Mode::Docking : Control_Mode::Direct; });
    }
}
BENCHMARK(flight_frame_with_panels)->Unit(benchmark::kMillisecond)->Iterations(1);

// What the pause menu costs, as a share of a flight at rest.
static void flight_paused(benchmark::State& state) {
    Game game;
    Frame::drawing = true;
    const auto work = [] { return SecondsToDraw([] { Game::Fly(0.5); }); };
    for (auto _ : state) {
        // Rest is measured first and in the same game, so the counter is a plain ratio: 1 would
        // mean that the open menu costs as much as the flight without it.
        const double atRest = work();
        GameManager::main->ui->gamePauseMenu->Open();
        Frame::Run(1 / 60.0);
        Frame::Run(2);  // all has settled
        state.counters["times at rest"] = work() / atRest;
    }
}
BENCHMARK(flight_paused)->Unit(benchmark::kMillisecond)->Iterations(1);

static void flight_start_to_first_frame(benchmark::State& state) {
    for (auto _ : state) {
        // The game is made and destroyed within the loop, so each of the three iterations counts a
        // whole start, a single frame and the end of the game.
        Game game;
        Frame::drawing = true;
        Frame::Run(1 / 60.0);
    }
}
BENCHMARK(flight_start_to_first_frame)->Unit(benchmark::kMillisecond)->Iterations(3);

// Megabytes that ten minutes of flight add after the first one.
static void flight_memory_growth(benchmark::State& state) {
    for (auto _ : state) {
        Game game;
        // What is loaded or filled just once in the first minute falls before the first reading,
        // so it doesn't pass for growth.
        Game::Fly(60);
        const double before = ResidentMegabytes();
        Game::Fly(600);
        state.counters["MB_more"] = ResidentMegabytes() - before;
    }
}
BENCHMARK(flight_memory_growth)->Unit(benchmark::kSecond)->Iterations(1);
