/*
 * Compares what a simulation step costs for 20 landers standing on legs with the same 20 resting
 * on their hulls. Each measurement builds a world of its own, flies it for 5 seconds so that the
 * landers can settle, and times steps only after that.
 */
#include <benchmark/benchmark.h>

#include "tests/Seconds.h"
#include "tests/game/ships/Nudges.h"

namespace {
// 20 of them side by side: on four legs, or on the bottom of their tanks
struct Landers : TestWorld {
    explicit Landers(bool onLegs) {
        BuildSave save;
        save.parts.resize(6);
        save.nodes.resize(6);
        save.parts[0].n = "Short_Tank";
        save.parts[1].n = "Lander_Cabin", save.parts[1].p = {0, 1.25f, 0};
        save.nodes[1] = BuildNodeSave{0, "N:0", "N:1"};
        for (int i = 0; i < 4; ++i) {
            PartSave& leg = save.parts[2 + i];
            const double turn = i * 90 * degrees;
            leg.n = "Small_Leg";
            leg.p = {1.25 * std::cos(turn), 0.6, 1.25 * std::sin(turn)};
            // Turns the leg against the angle of its place. Adding 720 keeps fmod from returning a
            // negative angle: i = 1 gives 630, and so 270.
            leg.r = {0, std::fmod(720 - i * 90, 360), 0};
            if (onLegs)
                leg.d = {
                    {"animation_time", "1.5"}, {"animation_speed", "1"}, {"enabled", "1"}, {"piston_position", "1"}};
            save.nodes[2 + i] = BuildNodeSave{0, "", "N:0"};
        }
        for (int i = 0; i < 20; ++i) {
            Rocket& rocket = Launch(save);
            // Rows of five, 15 apart. The division is a whole-number one, so lander 7 moves by
            // (30, 15).
            rocket.SetPosition(rocket.Position() + Double3(i % 5 * 15, i / 5 * 15, 0));
        }
        Fly(5);
        scene.Add("nudges").Add<Nudges>();
    }
};

double StepsOf(bool onLegs) {
    Landers landers(onLegs);
    double fastest = 1e9;
    // Keeps the quickest of 20 rounds, since other work on the machine can only slow a round down.
    for (int i = 0; i < 20; ++i) fastest = std::min(fastest, SecondsFor(20, [] { Frame::Run(Clock::stepLength); }));
    return fastest;
}
}

static void gear_20_landers_on_legs_against_20_on_their_hulls(benchmark::State& state) {
    for (auto _ : state) {
        const double legs = StepsOf(true), hulls = StepsOf(false);
        state.counters["times"] = legs / hulls;
        // The 20 is the number of steps in a round of StepsOf and has to change with it.
        state.counters["legs_ms"] = legs / 20 * 1000, state.counters["hulls_ms"] = hulls / 20 * 1000;
    }
}
BENCHMARK(gear_20_landers_on_legs_against_20_on_their_hulls)->Iterations(3)->Unit(benchmark::kMillisecond);
