// The real game on its pad, drawn at 1080p: what a frame costs, and where the time goes.
#include <chrono>
#include <fstream>

#include <benchmark/benchmark.h>
#include <unistd.h>
#include <nlohmann/json.hpp>

#include "engine/canvas/Canvas.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "game/blueprint/BuildSave.h"
#include "game/flight/GameManager.h"
#include "game/flight/WorldPartSelection.h"
#include "game/flight/cameras/WorldCameraController.h"
#include "game/flight/controls/PlayerController.h"
#include "game/planets/Planet.h"
#include "game/rockets/Rocket.h"
#include "game/rockets/RocketAssembly.h"
#include "game/time/TimewarpManager.h"
#include "game/world/SpaceCenter.h"
#include "tests/game/app/OpenGame.h"

namespace {
// The orbit rocket with a docking port on its nose, 60 km up, a burn ahead of it.
Rocket& FlyWithPort() {
    std::string blueprint = Files::ReadText(Files::Content() / "blueprints/Orbit.json");
    // Changes the first match only. The text has to be there: otherwise find gives npos, and the
    // replacement throws.
    const auto replace = [&](const std::string& old, const char* with) {
        blueprint.replace(blueprint.find(old), old.size(), with);
    };
    replace("\"Parachute\"", "\"Docking_Port\"");
    replace("0,N:0,N:0", "0,N:0,N:1");  // its face stays free
    BuildSave build;
    BuildSave::Fields().Read(ParseJson(blueprint), &build);
    const LaunchLocation pad = GameManager::main->spaceCenter->GetLaunchLocation(LaunchLocationId::LaunchPad_2);
    Rocket& rocket = *RocketAssembly::CreateRocketFromBlueprint(build, pad);
    PlayerController::SetPlayer(&rocket);
    Planet& planet = *rocket.location->planet;
    const double radius = planet.radius + 60e3, time = TimewarpManager::WorldTime();
    // A circular orbit: the speed is the square root of mass / radius, at a right angle to the
    // position. The planet's mass already includes the gravitational constant here, so no other
    // factor appears.
    rocket.physics->SetLocationAndState(
        {time, &planet, false, {0, 0, -radius}, {std::sqrt(planet.mass / radius), 0, 0}}, {}, {},
        PhysicsLoadState::Unloaded);
    GameManager::main->gameCamerasManager->FixCameraRotation();
    OpenGame::Fly(1);
    // Ten minutes after the time read above, so the burn is still ahead while frames are measured.
    rocket.maneuvers.InsertNode(*rocket.GetTrajectory().GetOrbit(time + 600), time + 600, nullptr)
        .SetLocalDeltaV({.prograde = 30});
    return rocket;
}

// What a frame costs with something, as a multiple of one without: the least of several, taken in turns.
double TimesWithout(const std::function<void(bool)>& turn) {
    // Indexed by the switch: 0 holds the best time without, 1 the best time with.
    double least[2] = {1e9, 1e9};
    for (int i = 0; i < 10; ++i)
        for (const bool on : {false, true}) {
            turn(on);
            // Takes the cost of the switch itself, such as building what has just appeared, so
            // that it stays out of the measured frame.
            Frame::Run(1 / 60.0);  // gets ready
            // Work left over from the frame before must not count, while the card's work for the
            // measured frame must; hence a wait on both sides.
            Graphics::WaitForCard();
            const auto start = std::chrono::steady_clock::now();
            Frame::Run(1 / 60.0);
            Graphics::WaitForCard();
            const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
            least[on] = std::min(least[on], seconds.count());
        }
    return least[true] / least[false];
}

// Linux only: the first two numbers in the file are pages in total and pages in memory. With pages
// of 4096 bytes, 25000 of them make 102.4 MB.
double ResidentMegabytes() {
    std::size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

void MeasureFrames(benchmark::State& state, bool drawing, bool interface) {
    const OpenGame game;
    Frame::drawing = drawing;
    if (!interface) Overlay::draw = nullptr;
    // One frame outside the loop, so that first-time work is not counted.
    Frame::Run(1 / 60.0);
    for (auto _ : state) {
        Frame::Run(1 / 60.0);
        if (drawing) benchmark::DoNotOptimize(Graphics::Screen().Read().pixels[0]);  // waits for the picture
    }
}
}

// The three are read together: the first less the second is the cost of the interface, the second
// less the third that of drawing.
static void flight_frame(benchmark::State& state) { MeasureFrames(state, true, true); }
BENCHMARK(flight_frame)->Unit(benchmark::kMillisecond);
static void flight_frame_without_interface(benchmark::State& state) { MeasureFrames(state, true, false); }
BENCHMARK(flight_frame_without_interface)->Unit(benchmark::kMillisecond);
static void flight_frame_without_drawing(benchmark::State& state) { MeasureFrames(state, false, false); }
BENCHMARK(flight_frame_without_drawing)->Unit(benchmark::kMillisecond);

static void flight_frame_with_panels(benchmark::State& state) {
    const OpenGame game;
    Rocket& rocket = FlyWithPort();
    Frame::drawing = true;
    for (auto _ : state) {
        // A selected part brings its panel up, so that it is counted among the others.
        GameManager::main->gameSelect->ToggleSelectedPart(rocket.jointGroup.parts.front(), false);
        // Both layout and drawing are switched, since either alone would leave part of the cost.
        // The last turn is one with panels, so the interface is on again for the next measurement.
        state.counters["every panel, times none"] = TimesWithout([](bool on) {
            Frame::services.layOut = on ? Canvas::LayOut : nullptr;
            Overlay::draw = on ? Canvas::Draw : nullptr;
        });
        // The part's panel would otherwise be in both sides of the docking ratio and make it
        // smaller.
        GameManager::main->gameSelect->DeselectAll();
        state.counters["docking view, times without"] = TimesWithout(
            [&](bool on) { rocket.inputs->control_Mode = on ? Control_Mode::Docking : Control_Mode::Direct; });
    }
}
// A single iteration, as TimesWithout repeats and compares by itself.
BENCHMARK(flight_frame_with_panels)->Unit(benchmark::kMillisecond)->Iterations(1);

static void flight_start_to_first_frame(benchmark::State& state) {
    for (auto _ : state) {
        // Opened and closed inside the timed loop, so the result holds loading, the first frame
        // and the shutdown.
        const OpenGame game;
        Frame::drawing = true;
        Frame::Run(1 / 60.0);
    }
}
BENCHMARK(flight_start_to_first_frame)->Unit(benchmark::kMillisecond)->Iterations(3);

// Megabytes that ten minutes of flight add after the first one. The aim is none.
static void flight_memory_growth(benchmark::State& state) {
    for (auto _ : state) {
        const OpenGame game;
        // What is set up once or grows to its working size early falls into this minute and stays
        // out of the difference.
        OpenGame::Fly(60);
        const double before = ResidentMegabytes();
        OpenGame::Fly(600);
        state.counters["MB_more"] = ResidentMegabytes() - before;
    }
}
BENCHMARK(flight_memory_growth)->Unit(benchmark::kSecond)->Iterations(1);
