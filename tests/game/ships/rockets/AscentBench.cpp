/*
 * Measures how well a newcomer's simple way of flying brings the ready rockets into orbit. Ascend
 * flies one attempt in a world of its own and gives a speed, or nothing when the flight fails.
 * SpeedLeft then burns off what is aboard to value it. The benchmark repeats this over heights,
 * leans and delays and turns the results into counters, so its numbers matter more than its time.
 */
#include <benchmark/benchmark.h>

#include "game/ships/parts/engines/Thrust.h"
#include "game/ships/parts/fuel/ResourceManager.h"
#include "tests/game/ships/rockets/Newcomer.h"

namespace {
// What all fuel that is left would still bring, in m/s.
double SpeedLeft(Newcomer& flight) {
    double speed = 0;
    // Looked up anew at each call, because the engine that runs changes from stage to stage.
    const auto engine = [&]() -> const EngineModule* {
        for (const EngineModule* engine : flight.rocket->GetModules<EngineModule>())
            if (engine->isOn) return engine;
        return nullptr;
    };
    flight.rocket->throttle.throttleOn = true;
    while (flight.ClimbUntil([&] { return engine() != nullptr; }, 30) && engine()) {
        const double efficiency = engine()->efficiency_Isp, before = flight.rocket->rb->mass();
        // Drains the running stage in one go instead of flying it empty. The rocket equation then
        // needs just the masses before and after: a mass that halves brings 0.69 times the exhaust
        // speed.
        flight.rocket->resourceManager->liquidFuelFlowModel->RunConsumption(1e6, false);
        flight.rocket->UpdateCenterOfMass();
        speed += efficiency * kilonewtonsPerTonneForce * std::log(before / flight.rocket->rb->mass());
        flight.ClimbUntil([&] { return !engine(); }, 1);
    }
    return speed;
}

// Up to 32 km, and round from there. Nothing for who falls back.
std::optional<double> Ascend(const char* name, double throttle, double height, double lean, double late) {
    TestWorld world(true);
    Newcomer flight(world, name, false);
    flight.rocket->throttle.throttlePercent = float(throttle);
    flight.late = late;
    flight.ClimbUntil([&] { return flight.height() > height; }, 60);
    flight.LeanOver(lean);
    const double radius = world.earth().radius;
    double highest = 0;
    bool isRound = false;
    flight.ClimbUntil(
        [&] {
            // An orbit needs the velocity in the frame that does not turn with the ground.
            const Location now = flight.rocket->location->Value().ToTargetRelative(false);
            const auto orbit = Orbit::TryCreateOrbit(now, Encounters::Ignore);
            highest = std::max(highest, flight.height());
            if (!orbit) return false;
            // The true anomaly pi is the highest point of the orbit, so this is the time until the
            // rocket gets there.
            const double toTop = orbit->GetNextTimeAtTrueAnomaly(now.time, pi) - now.time;
            const double missing = std::sqrt(world.earth().mass / now.pos.magnitude()) - now.vel.magnitude();
            const double halfBurn = missing / 16;  // in seconds, for most upper stages
            bool& on = flight.rocket->throttle.throttleOn;
            // Burns until the top is high enough, then again around the top. More than half a
            // period to go means that the top has just been passed. With 480 m/s missing, half the
            // burn is 30 s: the engine starts 30 s ahead, but once on it stays on up to 60 s, so
            // it doesn't flicker at the limit.
            on = orbit->apoapsis < radius + 32000 || toTop > orbit->period / 2 || toTop < halfBurn * (on ? 2 : 1);
            isRound = orbit->periapsis > radius + 21000;
            // Falling below half the greatest height ends the attempt early, for example under 20
            // km after a top of 40 km.
            return isRound || flight.height() < highest / 2;
        },
        2000);
    if (!isRound || !flight.isWhole) return {};
    return SpeedLeft(flight);
}
}

// Orbits out of ten by the kilometres at which a newcomer leans over, by 5 to 25 degrees, with stages that go at once
// and late; and what is left there in m/s, in the middle and at least.
static void ascents(benchmark::State& state) {
    const char* name = readyRockets[state.range(0)];
    const double throttle = double(state.range(1)) / 100;
    std::vector<double> left;
    for (auto _ : state)
        for (const auto& [height, label] : {std::pair{400, "0.4km"}, {1000, "1km"}, {2000, "2km"}}) {
            const std::size_t before = left.size();
            // Five leans with two delays make ten flights for each height, which is why the
            // counter reads as orbits out of ten.
            for (const double lean : {5, 10, 15, 20, 25})
                for (const double late : {0.5, 6.0})
                    if (const auto speed = Ascend(name, throttle, height, lean, late)) left.push_back(*speed);
            state.counters[label] = double(left.size() - before);
        }
    std::ranges::sort(left);
    // Sorted, so the middle entry is the median; of an even number the upper one is taken, such as
    // the third of four.
    state.counters["left"] = left.empty() ? 0 : left[left.size() / 2];
    state.counters["least"] = left.empty() ? 0 : left.front();
    state.SetLabel(name);
}
BENCHMARK(ascents)
    ->ArgNames({"", "throttle"})
    ->ArgsProduct({{0, 1, 2, 3, 4, 5}, {70, 100}})
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);
