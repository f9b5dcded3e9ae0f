#include <benchmark/benchmark.h>

#include "game/ships/parts/fuel/ResourceModule.h"
#include "tests/game/ships/rockets/Newcomer.h"

namespace {
double FuelOf(const Rocket& rocket) {
    double left = 0, room = 0;
    for (const ResourceModule* tank : rocket.GetModules<ResourceModule>()) {
        left += tank->resourcePercent * tank->MaxResourceAmount();
        room += tank->MaxResourceAmount();
    }
    return left / room;
}

// Up to 32 km, and round from there. The share of fuel that is left in orbit, 0 for who falls back.
double Ascend(const char* name, double lean) {
    TestWorld world(true);
    Newcomer flight(world, name, false);
    flight.ClimbUntil([&] { return flight.height() > 1000; }, 60);
    flight.LeanOver(lean);
    const double radius = world.earth().radius;
    double highest = 0;
    bool isRound = false;
    flight.ClimbUntil(
        [&] {
            const Location now = flight.rocket->location->Value().ToTargetRelative(false);
            const auto orbit = Orbit::TryCreateOrbit(now, Encounters::Ignore);
            highest = std::max(highest, flight.height());
            if (!orbit) return false;
            const double toTop = orbit->GetNextTimeAtTrueAnomaly(now.time, pi) - now.time;
            const bool isNearTop = toTop < 30 || toTop > orbit->period / 2;
            flight.rocket->throttle.throttleOn = isNearTop || orbit->apoapsis < radius + 32000;
            isRound = orbit->periapsis > radius + 21000;
            return isRound || flight.height() < highest / 2;
        },
        2000);
    return isRound && flight.isWhole ? FuelOf(*flight.rocket) : 0;
}
}

// By the degrees that a newcomer leans over at 1 km
static void ascents(benchmark::State& state) {
    const char* name = readyRockets[state.range()];
    for (auto _ : state)
        for (const int lean : {10, 15, 20, 25, 30}) state.counters[std::to_string(lean)] = Ascend(name, lean);
    state.SetLabel(name);
}
BENCHMARK(ascents)->DenseRange(0, 5)->Iterations(1)->Unit(benchmark::kMillisecond);
