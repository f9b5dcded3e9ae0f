// What parts that build their own shape cost, against plain work of the same size.
#include <benchmark/benchmark.h>

#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/window/Window.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/paint/ColorPalettes.h"
#include "tests/game/ships/parts/FairingFlight.h"

namespace {
// Starts the frame state afresh and fills a new scene with palettes, parts and the icon renderer.
// It holds nothing itself: a benchmark makes one before it creates parts, outside the timed loop.
struct Library {
    Library() {
        Frame::Reset();
        SceneObject& base = Scenes::New("Bench").Add("Base");
        base.Add<ColorPalettes>();
        base.Add<PartsLoader>().LoadAllPartsNow();
        base.Add<IconRenderer>();
    }
};

// Adds layers until the profile has as many points as it may have, then builds the meshes once, so
// that a caller can read their sizes at once.
FairingModule& FairingOfNineLayers() {
    FairingModule& fairing = *PartsLoader::main->CreatePart("Fairing").GetModule<FairingModule>();
    while (int(fairing.profile.points.size()) < FairingProfile::mostLayers) fairing.profile.AddLayer();
    fairing.UpdateMeshesAndMass();
    return fairing;
}

void RebuildFairing(benchmark::State& state) {
    Library library;
    FairingModule& fairing = FairingOfNineLayers();
    SceneState::buildManager = fairing;  // there the player pulls at it
    for (auto _ : state) fairing.UpdateMeshesAndMass();
}

// Arrays of the same sizes, corner after corner.
void FillItsArrays(benchmark::State& state) {
    // The yardstick for the rebuild: it makes new arrays of the same length with trivial contents.
    // Space is not reserved, so the cost of growing them is part of the measure.
    Library library;
    const std::vector<Renderer*> renderers =
        FairingOfNineLayers().object().FindChild("segments")->GetAllBelow<Renderer>();
    for (auto _ : state)
        for (const Renderer* renderer : renderers) {
            const MeshData& from = renderer->mesh->data();
            MeshData mesh;
            for (std::size_t i = 0; i < from.positions.size(); ++i) {
                const float number = float(i);
                mesh.positions.emplace_back(number);
                mesh.normals.emplace_back(number);
                mesh.colours.emplace_back(number);
                for (auto& coordinates : mesh.coordinates) coordinates.emplace_back(number);
            }
            std::vector<std::uint32_t>& triangles = mesh.subMeshes.emplace_back();
            // Only the first submesh is copied in size, and the indices simply count up.
            for (std::size_t i = 0; i < from.subMeshes[0].size(); ++i) triangles.push_back(std::uint32_t(i));
            // Without this the compiler could drop the mesh, and with it the work to be timed,
            // since nothing reads it.
            benchmark::DoNotOptimize(std::make_shared<Mesh>(std::move(mesh)));
        }
}

void TwelveIcons(benchmark::State& state) {
    // Window and graphics have to be up before the library, which adds the icon renderer.
    Window::Open({.size = {64, 64}, .hidden = true});
    Graphics::Start();
    Library library;
    const char* const names[] = {"Capsule",   "Medium_Tank",   "Main_Engine", "Separator", "Fairing", "Wing",
                                 "Large_Leg", "Vacuum_Engine", "Booster",     "Truss",     "Fin",     "Docking_Port"};
    // One round draws all twelve icons past the cache and then waits for the card. Without the
    // wait only the handing over of the work would be timed.
    const auto take = [&] {
        for (const char* name : names) IconRenderer::main->CreateIcon_NoCache(name, false, {150, 150});
        Graphics::WaitForCard();
    };
    take();  // shaders are ready by then
    for (auto _ : state) take();
}

// Times one step of the whole world with a rocket that carries the given part. The rocket flies on
// from one pass to the next, so the passes are successive moments of one flight.
void StepOfARocketWith(benchmark::State& state, const char* part) {
    TestWorld world(true);
    LaunchInto60Km(world, part);
    for (auto _ : state) Frame::Run(Clock::stepLength);
}

// The run to compare with: the same launch and step, but with a separator as the part. What the
// fairing costs is the difference between the two.
BENCHMARK_CAPTURE(StepOfARocketWith, separator, "Separator")
    ->Name("shapes/step without a fairing")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(StepOfARocketWith, fairing, "Fairing")
    ->Name("shapes/step with a fairing")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK(FillItsArrays)
    ->Name("shapes/fill arrays as large as a fairing of nine layers")
    ->Unit(benchmark::kMicrosecond);
// To be read beside the filling of arrays above. Both use the same nine-layer fairing and the same
// unit, so their ratio tells what the shaping costs beyond the writing.
BENCHMARK(RebuildFairing)->Name("shapes/rebuild a fairing of nine layers")->Unit(benchmark::kMicrosecond);
// In milliseconds, and for all twelve icons together, not for one.
BENCHMARK(TwelveIcons)->Name("shapes/twelve icons")->Unit(benchmark::kMillisecond);
}
