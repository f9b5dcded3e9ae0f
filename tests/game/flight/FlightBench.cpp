// The real game on its pad, drawn at 1080p: what a frame costs, and where the time goes.
#include <chrono>
#include <fstream>

#include <benchmark/benchmark.h>
#include <unistd.h>

#include "engine/canvas/Canvas.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/window/Window.h"
#include "game/app/SceneLoader.h"
#include "game/flight/FlightUI.h"
#include "game/flight/GameManager.h"
#include "game/flight/controls/ControlModeSelector.h"
#include "game/flight/controls/PlayerController.h"
#include "game/parts/gear/DockingPort.h"
#include "game/rockets/Rocket.h"

namespace {
struct Game {
    Game() {
        Frame::Reset();
        Window::Open({.size = {1920, 1080}, .hidden = true});
        Window::Resize({1920, 1080});
        Graphics::Start();
        Physics::Start();
        Frame::services.layOut = Canvas::LayOut;
        Overlay::draw = Canvas::Draw;
        Frame::drawing = false;
        SceneLoader::Initialize();
        Scenes::Load(SceneLoader::GetSceneName(SceneType::Loader));
        Fly(2);
    }
    ~Game() {
        Overlay::draw = nullptr;
        Scenes::onLoaded.Clear();
        Frame::Reset();
        Physics::Stop();
    }
    static void Fly(double seconds) {
        for (double flown = 0; flown < seconds; flown += 1 / 60.0) Frame::Run(1 / 60.0);
    }
};

double ResidentMegabytes() {
    std::size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

void MeasureFrames(benchmark::State& state, bool drawing, bool interface) {
    Game game;
    Frame::drawing = drawing;
    if (!interface) Overlay::draw = nullptr;
    Frame::Run(1 / 60.0);
    for (auto _ : state) {
        Frame::Run(1 / 60.0);
        if (drawing) benchmark::DoNotOptimize(Graphics::Screen().Read().pixels[0]);  // waits for the picture
    }
}
}

static void flight_frame(benchmark::State& state) { MeasureFrames(state, true, true); }
BENCHMARK(flight_frame)->Unit(benchmark::kMillisecond);
static void flight_frame_without_interface(benchmark::State& state) { MeasureFrames(state, true, false); }
BENCHMARK(flight_frame_without_interface)->Unit(benchmark::kMillisecond);
static void flight_frame_without_drawing(benchmark::State& state) { MeasureFrames(state, false, false); }
BENCHMARK(flight_frame_without_drawing)->Unit(benchmark::kMillisecond);

// What the panels cost, and the view out of a docking port: each against the same frames without it.
static void flight_panels(benchmark::State& state) {
    Game game;
    GameManager::launch = true;
    SceneLoader::main->LoadGameScene();
    for (int frame = 0; frame < 3000 && !PlayerController::ActivePlayer(); ++frame) Frame::Run(1 / 60.0);
    auto& rocket = dynamic_cast<Rocket&>(*PlayerController::ActivePlayer());
    Part& nose = *rocket.jointGroup.parts.front();
    nose.object().Add<DockingPort>().part = &nose;
    Frame::drawing = true;
    const auto seconds = [] {
        const auto start = std::chrono::steady_clock::now();
        for (int frame = 0; frame < 40; ++frame) {
            Frame::Run(1 / 60.0);
            benchmark::DoNotOptimize(Graphics::Screen().Read().pixels[0]);
        }
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    const auto interface = Overlay::draw;
    for (auto _ : state) {
        Overlay::draw = nullptr;
        const double bare = seconds();
        Overlay::draw = interface;
        const double panels = seconds();
        FlightUI::main->controlModeDrawer->SelectMode(Control_Mode::Docking);
        const double docking = seconds();
        FlightUI::main->controlModeDrawer->SelectMode(Control_Mode::Direct);
        state.counters["panels_to_none"] = panels / bare;
        state.counters["docking_to_panels"] = docking / panels;
    }
}
BENCHMARK(flight_panels)->Unit(benchmark::kSecond)->Iterations(2);

static void flight_start_to_first_frame(benchmark::State& state) {
    for (auto _ : state) {
        Game game;
        Frame::drawing = true;
        Frame::Run(1 / 60.0);
    }
}
BENCHMARK(flight_start_to_first_frame)->Unit(benchmark::kMillisecond)->Iterations(3);

// Megabytes that ten minutes of flight add after the first one. The aim is none.
static void flight_memory_growth(benchmark::State& state) {
    for (auto _ : state) {
        Game game;
        Game::Fly(60);
        const double before = ResidentMegabytes();
        Game::Fly(600);
        state.counters["MB_more"] = ResidentMegabytes() - before;
    }
}
BENCHMARK(flight_memory_growth)->Unit(benchmark::kSecond)->Iterations(1);
