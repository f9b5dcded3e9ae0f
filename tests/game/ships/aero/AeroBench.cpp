// What air, fire and water cost, each against the same without it.
#include <benchmark/benchmark.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "game/ships/aero/DragModule.h"
#include "game/tools/settings/DevToggles.h"
#include "tests/Seconds.h"
#include "tests/game/ships/Nudges.h"
#include "tests/game/ships/Tower.h"
#include "tests/game/ships/aero/FireWorld.h"
#include "tests/game/ships/aero/SeaWorld.h"

namespace {
// All faces of all parts in one list
std::vector<Face> FacesOf(const Rocket& rocket) {
    // The modules append to one list, all given the same partHolder transform, so the faces can be
    // summed without going through the parts again.
    std::vector<Face> faces;
    for (const Part* part : rocket.jointGroup.parts)
        DragModule::Of(*part)->AddFixedFaces(rocket.partHolder->transform, faces);
    return faces;
}
}

// What each part costs beside the look at its faces
static void aero_drag_of_100_parts(benchmark::State& state) {
    TestWorld world(true);
    const Rocket& rocket = world.Launch(Tower(100));
    world.Fly(0.1);
    const std::vector<Face> faces = FacesOf(rocket);
    const Vector3 flow = Normalized(Vector3(0.1f, -1, 0.2f));
    // The least the work can cost: the faces are gathered beforehand, and only their evaluation
    // and sum are timed.
    const auto plainLoop = [&] {
        DragSampleSum sum;
        for (const Face& face : faces) sum.Add(face.Evaluate(flow));
        // Without this the compiler could drop a sum that nobody reads.
        benchmark::DoNotOptimize(sum.ToSample());
    };
    const auto drag = [&] { benchmark::DoNotOptimize(DragManager::GetDrag(rocket, flow)); };
    for (auto _ : state) drag();
    // Both run 20000 times, so the counts cancel out; 1 would mean that going through the parts
    // costs nothing extra.
    state.counters["times a plain loop"] = SecondsFor(20000, drag) / SecondsFor(20000, plainLoop);
}
BENCHMARK(aero_drag_of_100_parts)->Unit(benchmark::kMicrosecond);

// Ten rockets that swim, against ten that stand on the ground
static void aero_step_of_10_floating_rockets(benchmark::State& state) {
    const auto place = [](TestWorld& world, double height) {
        for (int i = 0; i < 10; ++i) {
            Rocket& rocket = world.Launch("First orbit");
            // Normalising gives the direction from the planet's centre, so all ten get the same
            // height above the curved surface. On the land world, the tenth is 360 m aside, where
            // the surface lies 360² / (2 × 318550), about 0.2 m, below a flat plane.
            const Double3 up = (world.padPosition() + Double3{i * 40.0, 0, 0}).normalized();
            rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
            rocket.physics->SetLocationAndState({0, &world.earth(), true, up * (world.earth().radius + height), {}},
                                                {270, 0, 0}, {}, PhysicsLoadState::Loaded_Physics);
        }
        // The rockets get five seconds to come to rest before the nudges start.
        world.Fly(5);
        world.scene.Add("nudges").Add<Nudges>();
    };
    const auto step = [] { Frame::Run(Clock::stepLength); };
    double standing = 0;
    {
        // The worlds share the global Planetarium::main, Frame and Physics, so the braces end this
        // one before the sea is built.
        TestWorld land(true);
        place(land, 7);
        standing = SecondsFor(500, step);
    }
    SeaWorld sea;
    place(sea, 3);
    const double floating = SecondsFor(500, step);
    for (auto _ : state) step();
    state.counters["times standing ones"] = floating / standing;
}
BENCHMARK(aero_step_of_10_floating_rockets)->Unit(benchmark::kMicrosecond);

// A picture of 100 parts in the fire, against the same without it
static void aero_frame_with_100_parts_in_the_fire(benchmark::State& state) {
    FireWorld world;
    Rocket& rocket = world.Launch(Tower(100));
    world.Fly(0.1);
    // The way runs along y, at right angles to up, so the flight starts level. The turn of 180
    // degrees about z below points the rocket's top to -y, and so it flies tail first.
    const Double3 up = -Double3::forward, way{0, 1500, 0};
    rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
    rocket.physics->SetLocationAndState(
        {world.time.worldTime, &world.earth(), true, up * (world.earth().radius + 16000), way}, {0, 0, 180}, {},
        PhysicsLoadState::Loaded_Rails);
    world.Fly(0.1);
    Camera& camera = world.scene.Add("camera").Add<Camera>();
    camera.target = std::make_shared<RenderTexture>(1280, 720, PixelFormat::Rgba16F);
    const auto frame = [&] {
        for (Part* part : rocket.jointGroup.parts) part->temperature = 0;  // it has to last
        ReentryManager::RunReentry(false);
        Frame::Run(1 / 60.0);
        // Follows the rocket after the frame has moved it, so that it stays in the picture at 1500
        // m/s.
        camera.transform().SetPosition(rocket.rb->centreOfMass() + Double3{0, 0, -40});
        camera.Render();
        // Rendering only hands work to the card; without waiting, the clock would miss most of
        // what the fire costs there.
        Graphics::WaitForCard();
    };
    const auto fire = [&](bool on) {
        DevToggles::reentry.value = on;
        // One frame outside the clock takes whatever the switch itself costs.
        frame();
        return SecondsFor(20, frame);
    };
    // The first round is thrown away, so that one-time work doesn't count against either side.
    fire(true);
    // The fire is measured last and so stays on for the count of exposed parts and for the loop
    // below.
    const double cold = fire(false), hot = fire(true);
    state.counters["exposed"] = ReentryManager::CountExposedParts(rocket);
    for (auto _ : state) frame();
    state.counters["times without fire"] = hot / cold;
}
BENCHMARK(aero_frame_with_100_parts_in_the_fire)->Unit(benchmark::kMillisecond);
