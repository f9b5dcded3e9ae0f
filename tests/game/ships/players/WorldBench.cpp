/*
 * Times how long the simulated world takes for its steps with towers of parts in orbit, on the
 * ground and in a crash. A benchmark launches its rockets into a TestWorld and sets them by hand
 * where it wants them. The orbit and ground cases do this ahead of the timed loop, so the loop
 * measures frames or moves of the origin alone. The crash builds a new world in each iteration and
 * reports a time that it took itself.
 */
#include <benchmark/benchmark.h>

#include "tests/Seconds.h"
#include "tests/game/ships/Tower.h"

namespace {
// Side by side on one orbit
void LaunchIntoOrbit(TestWorld& world, int rockets, int parts) {
    for (int i = 0; i < rockets; ++i) {
        Rocket& rocket = world.Launch(Tower(parts));
        const double radius = world.earth().radius + 60000;
        // The planet's mass serves as its gravitational parameter here, so the root of mass over
        // radius is the speed of a circle at that height.
        const Location place{
            0, &world.earth(), false, {radius, i * 30.0, 0}, {0, 0, std::sqrt(world.earth().mass / radius)}};
        rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
        rocket.physics->SetLocationAndState(place, {}, {}, PhysicsLoadState::Loaded_Rails);
    }
    world.Fly(0.2);
}

void Measure(benchmark::State& state, int rockets, int parts) {
    TestWorld world;
    LaunchIntoOrbit(world, rockets, parts);
    // How much of it the bodies themselves take
    double solving = 0;
    // The old function is copied into the lambda before the assignment happens; without that copy
    // the wrapper would call itself without end.
    Frame::services.moveBodies = [&solving, solve = Frame::services.moveBodies] { solving += SecondsOf(solve); };
    const double all = SecondsOf([&] {
        for (auto _ : state) Frame::Run(Clock::stepLength);
    });
    state.counters["solver_share"] = solving / all;
}
}

static void world_step_of_one_100_part_rocket(benchmark::State& state) { Measure(state, 1, 100); }
BENCHMARK(world_step_of_one_100_part_rocket)->Unit(benchmark::kMicrosecond);
static void world_step_of_20_such_rockets(benchmark::State& state) { Measure(state, 20, 100); }
BENCHMARK(world_step_of_20_such_rockets)->Unit(benchmark::kMicrosecond);

// At each kilometre flown
static void world_move_of_the_origin_with_20_such_rockets(benchmark::State& state) {
    TestWorld world;
    LaunchIntoOrbit(world, 20, 100);
    Location view = WorldView::main->viewLocation;
    for (auto _ : state) {
        // Swings between two points 1000 m apart, from 0 to 1000 and back to 0, so the view stays
        // near however many iterations run.
        view.pos.y += view.pos.y > 0 ? -1000 : 1000;
        WorldView::main->SetViewLocation(view);
        Frame::services.moveBodies();
    }
}
BENCHMARK(world_move_of_the_origin_with_20_such_rockets)->Unit(benchmark::kMicrosecond);

static void world_step_of_20_standing_side_by_side(benchmark::State& state) {
    TestWorld world;
    for (int i = 0; i < 20; ++i) {
        Rocket& rocket = world.Launch(Tower(100));
        // Standing as on the pad, but beyond the test's own ground
        const Double3 beside = world.padPosition() + Double3(2500 + i % 5 * 15, i / 5 * 15, 0);
        // A straight step sideways from the pad leads away from the planet's centre, so the place
        // is pulled back to the distance at which the rocket was launched.
        const Double3 place = beside.normalized() * rocket.location->Radius();
        rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
        rocket.physics->SetLocationAndState({0, &world.earth(), true, place, {}}, {270, 0, 0}, {},
                                            PhysicsLoadState::Loaded_Physics);
    }
    world.Fly(5);
    for (auto _ : state) Frame::Run(Clock::stepLength);
    // These counters tell whether the rockets really stood: a high speed or more than 20 rockets
    // would mean that some fell or broke, and that the time is not that of standing ones.
    double highest = 0;
    for (const Rocket* rocket : WorldSimulation::main->rockets())
        highest = std::max(highest, rocket->location->vel.magnitude());
    state.counters["fastest"] = highest;
    state.counters["rockets"] = double(WorldSimulation::main->rockets().size());
}
BENCHMARK(world_step_of_20_standing_side_by_side)->Unit(benchmark::kMillisecond);

static void world_worst_step_of_a_150_part_crash(benchmark::State& state) {
    for (auto _ : state) {
        TestWorld world;
        Rocket& rocket = world.Launch(Tower(150));
        rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
        const Double3 up = -Double3::forward;
        rocket.physics->SetLocationAndState({0, &world.earth(), true, up * (world.earth().radius + 120), up * -100},
                                            {270, 0, 0}, {}, PhysicsLoadState::Loaded_Physics);
        double worst = 0;
        // From 120 m at 100 m/s the tower meets the ground after a little over a second, so the
        // slowest step is looked for well beyond the first contact.
        for (int step = 0; step < 250; ++step)
            worst = std::max(worst, SecondsOf([] { Frame::Run(Clock::stepLength); }));
        state.SetIterationTime(worst);
    }
}
BENCHMARK(world_worst_step_of_a_150_part_crash)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);
