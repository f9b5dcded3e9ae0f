// What people cost, and whether they stand up: figures as ratios of two things in one run.
#include <benchmark/benchmark.h>

#include "tests/game/screens/flight/FlownGame.h"
#include "tests/game/ships/astronauts/Falls.h"

namespace {
// A world with some people who walk about, or with as many capsules that slide over the ground
double StepLength(int people, int capsules) {
    Outside world;
    std::vector<Astronaut_EVA*> walkers;
    for (int i = 0; i < people; ++i) walkers.push_back(&world.PutOnGround(0, 3.0 * i, "P" + std::to_string(i)));
    for (int i = 0; i < capsules; ++i) {
        SceneObject& object = world.scene.Add("capsule");
        // Half of the 1.8 m lifts the centre, so the lower end just touches the ground. At y = 5
        // they are clear of the astronaut who stands at y = 0.
        object.transform.SetPose(WorldView::FromPlanet_Pos(world.padPosition() + Double3(3.0 * i, 5, -0.9)),
                                 FromEuler({270, 0, 0}));
        object.Add<CapsuleCollider>([](CapsuleCollider& capsule) {
            capsule.radius = 0.45, capsule.height = 1.8;
            capsule.surface = SurfaceMaterial{0, 0};
        });
        RigidBody& body = object.Add<RigidBody>();
        body.SetTurning(false);
        body.SetVelocity({0, 1, 0});
    }
    // This one is part of the time for the capsules too, so the ratio compares 20 walkers with 20
    // capsules and one who stands.
    if (!people) world.PutOnGround();  // the one who looks
    for (Astronaut_EVA* walker : walkers) walker->input.direction = {0, 0, 1};
    // Lets everybody land and get up to speed, so that the start isn't measured.
    world.Fly(1);
    constexpr int steps = 400;
    return SecondsOf([] {
               for (int i = 0; i < steps; ++i) Frame::Run(Clock::stepLength);
           }) /
           steps;
}
}

static void astronauts_20_walkers_against_20_sliding_capsules(benchmark::State& state) {
    // The operands may be evaluated in either order. Each call destroys its world before it
    // returns, so there are never two at once.
    for (auto _ : state) state.counters["ratio"] = StepLength(20, 0) / StepLength(0, 20);
}
// One iteration is enough, as each side is already an average over 400 steps.
BENCHMARK(astronauts_20_walkers_against_20_sliding_capsules)->Iterations(1)->Unit(benchmark::kMillisecond);

static void astronauts_1000_falls(benchmark::State& state) {
    int lost = 0, falls = 0;
    for (auto _ : state)
        for (int seed = 0; falls < 1000; ++seed) {
            // Odd seeds fall with the gravity of the Moon, even ones with that of the Earth. At 16
            // people a run the loop ends after 63 runs with 1008 falls, so the counter shows a
            // little more than 1000.
            for (const std::string& one : Falls(seed, seed % 2 ? 1.62 : 9.8).Run()) ++lost, puts(one.c_str());
            falls += Falls::atOnce;
            StorageRoots::GetSavingFolder().DeleteFolder();  // else the next ones wake up among them
        }
    state.counters["falls"] = falls;
    state.counters["lost"] = lost;
}
BENCHMARK(astronauts_1000_falls)->Iterations(1)->Unit(benchmark::kSecond);

// Around the rocket on its pad
static void astronauts_frame_with_20_in_view(benchmark::State& state) {
    Game game;
    std::vector<Ref<SceneObject>> people;
    for (int i = 0; i < 20; ++i) {
        Location place = PlayerController::ActivePlayer()->physics->GetLocationNow();
        // 20 people at 18 degrees each close the circle of 7 m.
        const double angle = i * 18 * degrees;
        place.pos += Double3(std::cos(angle), std::sin(angle), 0) * 7.0;
        // A step sideways from the rocket leaves the height undefined, so it is set anew: terrain
        // plus the 1 m between his position and his soles.
        place.pos = place.pos.normalized() * (place.planet->radius + place.GetTerrainHeight() + 1);
        place.vel = {};
        people.emplace_back(
            EVASpawner::CreateAstronaut("P" + std::to_string(i), place, {270, 0, 0}, {}, 1, 0, StationaryData::New())
                ->object());
    }
    Game::Fly(1);
    // Switched on only after the second in which they settle, so that this isn't drawn.
    Frame::drawing = true;
    for (auto _ : state)
        state.counters["times without"] = TimesWithout([&](bool on) {
            for (const Ref<SceneObject>& one : people) one->SetActive(on);
        });
}
BENCHMARK(astronauts_frame_with_20_in_view)->Unit(benchmark::kMillisecond)->Iterations(1);
