/*
 * Times saving and loading a world of five launched rockets. Both benchmarks set the world up
 * before the loop, so that only the save or the read is timed.
 */
#include <benchmark/benchmark.h>

#include "engine/files/SafeWriter.h"
#include "game/core/files/JsonWrapper.h"
#include "tests/game/saves/SavedWorld.h"

// What a save costs the frame in which it is made, with five rockets of 23 parts
static void SaveRunningWorld(benchmark::State& state) {
    SavedWorld world;
    for (int i = 0; i < 5; ++i) world.Launch("Orbit");
    for (auto _ : state) {
        world.saves.SaveRunningWorld(true, false);
        state.PauseTiming();
        // Finishes pending writing with the clock stopped, so it neither counts nor runs on into
        // the next round.
        SafeWriter::Finish();
        state.ResumeTiming();
    }
}
BENCHMARK(SaveRunningWorld)->Unit(benchmark::kMillisecond);

static void ReadWorld(benchmark::State& state) {
    SavedWorld world;
    for (int i = 0; i < 5; ++i) world.Launch("Orbit");
    world.saves.SaveRunningWorld(false, false);
    for (auto _ : state) benchmark::DoNotOptimize(JsonWrapper::TryLoad<GameSave>(world.file()));
}
BENCHMARK(ReadWorld)->Unit(benchmark::kMillisecond);
