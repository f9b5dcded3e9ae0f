// Whole frames at 1920 × 1080, also as multiples of the least that any frame costs on the same machine:
// a clear and one textured draw over the whole screen.
#include <benchmark/benchmark.h>

#include "engine/frame/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/DrawCounts.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/window/Window.h"
#include "game/tools/settings/GraphicsSettings.h"
#include "tests/Seconds.h"

namespace {
constexpr glm::ivec2 size{1920, 1080};

// The least of several: what other programs take is not counted.
double LeastFrame() {
    RenderTexture target(size.x, size.y), source(size.x, size.y);
    source.Clear();
    // Starts at one second, so slower draws would be reported as 1.
    double least = 1;
    for (int i = 0; i < 20; ++i)
        least = std::min(least, SecondsToDraw([&] {
                             target.Clear();
                             FullScreen::Copy(source, target);
                         }));
    return least;
}

// Call it with a scene in place. The first three frames aren't timed, so that one-time preparation
// stays out of the result.
void Measure(benchmark::State& state) {
    for (int i = 0; i < 3; ++i) Frame::Run(1 / 60.0);
    const double unit = LeastFrame();
    double least = 1e9;
    for (auto _ : state) least = std::min(least, SecondsToDraw([] { Frame::Run(1 / 60.0); }));
    // A frame of 6 ms where the least takes 1.5 ms gives 4, a figure that can be compared between
    // machines.
    state.counters["times the least"] = least / unit;
    // The counts are read after the loop, whose last drawing was a whole frame and not the bare
    // copy in LeastFrame.
    state.counters["draws"] = DrawCounts::now.draws;
    state.counters["objects"] = DrawCounts::now.copies;
    state.counters["shader changes"] = DrawCounts::now.shaders;
    state.counters["material changes"] = DrawCounts::now.materials;
    state.counters["triangles"] = DrawCounts::now.triangles;
}

// Starts the engine for one benchmark and resets the frame at its end. Declare it first, as scenes
// are loaded into the running engine.
struct Engine {
    Engine() {
        Frame::Reset();
        Window::Open({.size = size, .hidden = true});
        Graphics::Start();
        Physics::Start();
    }
    ~Engine() { Frame::Reset(); }
};

void Gallery(benchmark::State& state) {
    const Engine engine;
    Scenes::Load("Gallery");
    Measure(state);
}

// What the presets of the settings cost, each as a share of "Medium", in one run.
void Presets(benchmark::State& state) {
    using Quality = GraphicsSettings::OverallQuality;
    const Engine engine;
    Scenes::Load("Gallery");
    std::array<double, 4> least{1e9, 1e9, 1e9, 1e9};
    // Each round goes through all four presets, so a machine that slows down during the run
    // affects them alike.
    for (auto _ : state)
        for (int preset = 0; preset < 4; ++preset) {
            GraphicsSettings settings;
            // The number is cast to the enum, so its order must match the names below.
            settings.FillFromPreset(Quality(preset));
            settings.PutIntoEffect();
            // Two untimed frames let the new settings settle before the timed one.
            for (int i = 0; i < 2; ++i) Frame::Run(1 / 60.0);
            least[preset] = std::min(least[preset], SecondsToDraw([] { Frame::Run(1 / 60.0); }));
        }
    const char* const names[] = {"Low", "Medium", "High", "Ultra"};
    // Medium comes out as 1; a preset that takes 3 ms against its 2 ms shows 1.5.
    for (int preset = 0; preset < 4; ++preset) state.counters[names[preset]] = least[preset] / least[1];
    // Settings outlive this benchmark, so the defaults are put back for the next one.
    GraphicsSettings().PutIntoEffect();
}

// Balls of different size share 20 materials.
void ManyObjects(benchmark::State& state) {
    const Engine engine;
    Scene& scene = Scenes::New("Many");
    scene.Add("Camera").Add<Camera>().transform().SetPosition({0, 0, -60});
    scene.Add("Sun").Add<Light>();
    std::vector<std::shared_ptr<Material>> materials(20);
    for (std::size_t i = 0; i < materials.size(); ++i) {
        materials[i] = std::make_shared<Material>("Standard");
        materials[i]->Set("_Color_1", Colour(float(i) / 20, 0.5f, 0.5f));
    }
    MeshData sheet{.positions = {{0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}}, .subMeshes = {{0, 1, 2, 0, 2, 3}}};
    std::vector<std::shared_ptr<Mesh>> meshes;
    for (int i = 0; i < 50; ++i) {
        // The corner moves on with each mesh, from 1.01 to 1.5, so all 50 differ.
        sheet.positions[2].x += 0.01f;
        meshes.push_back(std::make_shared<Mesh>(sheet));
    }
    for (int i = 0; i < 2000; ++i) {
        SceneObject& object = scene.Add("Sheet");
        // Makes 40 rows of 50, with x from -25 to 24 and y from -20 to 19: object 1234 lands at 9,
        // 4. The integer division for y is intended.
        object.transform.SetPosition({i % 50 - 25.0, i / 50 - 20.0, 0});
        object.Add<Renderer>([&](Renderer& renderer) {
            // As 7 and 50 share no factor, any 50 objects in a row use each mesh once. Together
            // with the 20 materials this makes 100 pairs, each used 20 times.
            renderer.mesh = meshes[std::size_t(i * 7 % 50)];
            renderer.materials = {materials[std::size_t(i % 20)]};
        });
    }
    Measure(state);
}
}

// Eight rounds give each preset eight timings, of which the fastest counts.
BENCHMARK(Presets)->Name("frame by preset")->Unit(benchmark::kMillisecond)->Iterations(8);
BENCHMARK(Gallery)->Name("frame of the gallery")->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK(ManyObjects)->Name("frame with 2000 objects of 20 materials")->Unit(benchmark::kMillisecond)->Iterations(20);
