/*
 * Measures how fast orbits are reckoned: Kepler's equation alone, a frame of many moving objects,
 * and a whole transfer search. Both solvers of the equation go through Solve with the same
 * questions, so their times and worst errors can be compared. The other two work in the small test
 * system.
 */
#include <benchmark/benchmark.h>
#include <libnova/elliptic_motion.h>

#include "engine/math/Rotation.h"
#include "game/space/orbits/Kepler.h"
#include "game/space/orbits/Trajectory.h"
#include "game/space/planning/TransferPlanner.h"
#include "tests/game/space/planets/TestSystem.h"

namespace {
struct Question {
    double mean, ecc;
};

std::vector<Question> Questions() {
    std::vector<Question> all;
    // 64 angles times 11 eccentricities make 704 questions. The 0.37 keeps the angles off 0 and
    // pi, where the answer is simply the angle itself: the first is 0.37 / 64 · 2π = 0.036.
    for (int i = 0; i < 64; ++i)
        for (const double ecc : {0.001, 0.0167, 0.1, 0.3, 0.5, 0.7, 0.8, 0.9, 0.95, 0.99, 0.999})
            all.push_back({(i + 0.37) / 64 * 2 * pi, ecc});
    return all;
}

// How far from the equation the answer is, reckoned in longer numbers. Radians.
double ErrorOf(const Question& q, double anomaly) {
    // As a long double it also picks the longer std::sin, so the rounding of this check stays
    // below the error it measures.
    const long double exact = anomaly;
    return std::abs(double(exact - q.ecc * std::sin(exact) - std::remainder(q.mean, 2 * pi)));
}

void Solve(benchmark::State& state, double (*solve)(const Question&)) {
    const auto questions = Questions();
    double worst = 0;
    // Done before the timed loop, so that it costs no measured time. Answers are folded into -pi
    // to pi, as ErrorOf does with the mean anomaly; otherwise whole turns would count as error.
    for (const Question& q : questions) worst = std::max(worst, ErrorOf(q, std::remainder(solve(q), 2 * pi)));
    for (auto _ : state)
        for (const Question& q : questions) benchmark::DoNotOptimize(solve(q));
    // One iteration solves the whole list, so the rate is told per equation, not per list.
    state.SetItemsProcessed(std::int64_t(state.iterations() * questions.size()));
    state.counters["worst error"] = worst;
}

void Ours(benchmark::State& state) {
    Solve(state, [](const Question& q) { return Kepler::GetEccentricAnomaly(q.mean, q.ecc); });
}
void Libnova(benchmark::State& state) {
    // libnova takes and returns degrees, hence the change of units on both sides.
    Solve(state, [](const Question& q) { return ln_solve_kepler(q.ecc, q.mean / degrees) * degrees; });
}

// From low orbits to those that meet the moon
void ObjectsOnRails(benchmark::State& state) {
    TestSystem system;
    std::vector<Trajectory> ways;
    for (int i = 0; i < state.range(0); ++i) {
        const double speed = 1650 + 2.5 * i;
        ways.push_back(Trajectory::CreateTrajectory({0, &system.home, false, {360e3, 0, 0}, {0, 100, speed}}));
    }
    // Lives outside the loop: each frame goes on one second after the last, and the ways keep what
    // CheckConicEnd has changed in them.
    double time = 0;
    for (auto _ : state) {
        time += 1;
        for (Trajectory& way : ways) {
            way.CheckConicEnd(time);
            benchmark::DoNotOptimize(way.GetLocation(time));
        }
    }
}

void TransferSearch(benchmark::State& state) {
    TestSystem system;
    const Orbit start(Location{0, &system.home, false, {360e3, 0, 0}, {0, 0, 1670}});
    const Orbit target(11.4e9, 0.09, 180, 0, 0, system.star);
    for (auto _ : state) benchmark::DoNotOptimize(TransferPlanner::PlanTransferFromOrbit(start, 0, target, 2.8e6));
}
}

BENCHMARK(Ours)->Name("orbits: Kepler's equation");
BENCHMARK(Libnova)->Name("orbits: Kepler's equation, libnova");
BENCHMARK(ObjectsOnRails)->Name("orbits: a frame of objects on rails")->Arg(200);
BENCHMARK(TransferSearch)->Name("orbits: one full transfer search");
