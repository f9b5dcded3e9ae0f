// The real game on its pad, drawn at 1080p: what a frame costs, and where the time goes.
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
