// A build of 500 parts, in groups of four
#include <benchmark/benchmark.h>

#include "tests/game/screens/build/TestBay.h"
#include "tests/game/ships/Tower.h"

namespace {
// Groups start at level 5 and go up to 495, which makes 99 of them. The last has the parts 496 to
// 499, just within the 500. The lowest four parts, 1 to 4, stay without a symmetry origin.
BuildSave LargeBuild() {
    BuildSave save = Tower(500);
    save.vertical = true;
    for (PartSave& part : save.parts) part.p.y += 125;
    for (int level = 5; level < 500; level += 5)
        save.symmetryOrigins.push_back({.partIndices = {level + 1, level + 2, level + 3, level + 4}});
    return save;
}

// The world makes solids of its new parts when it is next asked.
void MakeSolid() { Physics::SphereTouches(Double3::zero, 0.1); }
}

// The parts alone, without nodes, stages or symmetry, to be held against the loading of the same
// save below.
static void build_merely_creating_500_parts(benchmark::State& state) {
    TestBay bay;
    const BuildSave save = LargeBuild();
    for (auto _ : state) {
        std::vector<Part*> parts;
        for (const PartSave& part : save.parts) parts.push_back(&part.CreatePart());
        // Asked for inside the measured time, or the work on the solids would be put off until the
        // clock stands still.
        MakeSolid();
        // Clearing away is not measured, but it has to happen, or each round would start with 500
        // more parts in the scene.
        state.PauseTiming();
        for (Part* part : parts) part->object().Destroy();
        bay.Run(0.05);
        state.ResumeTiming();
    }
}
BENCHMARK(build_merely_creating_500_parts)->Unit(benchmark::kMillisecond);

static void build_loading_500_parts(benchmark::State& state) {
    TestBay bay;
    const BuildSave save = LargeBuild();
    for (auto _ : state) {
        BuildInBay::Load(save);
        MakeSolid();
        state.PauseTiming();
        // Shown beside the time, so that a load which leaves parts out is not taken for a fast
        // one.
        state.counters["parts"] = double(bay.builder().build_Holder.parts().size());
        bay.manager().ClearBuildArea();
        bay.Run(0.05);
        state.ResumeTiming();
    }
}
BENCHMARK(build_loading_500_parts)->Unit(benchmark::kMillisecond);

static void build_drag_step_at_500_parts(benchmark::State& state) {
    TestBay bay;
    BuildInBay::Load(LargeBuild());
    bay.Run(0.1);
    // Taken once, ahead of the loop, so only the dragging is measured and not the making of the
    // part.
    bay.builder().TakeNewPart("Fin", {900, 500});
    int step = 0;
    // The pointer goes from 800 to 999 one pixel at a time and then jumps back to 800, so no two
    // steps in a row are at the same place.
    for (auto _ : state) bay.builder().OnDrag({800 + float(step++ % 200), 500});
}
BENCHMARK(build_drag_step_at_500_parts)->Unit(benchmark::kMillisecond);

static void build_frame_with_a_part_in_hand(benchmark::State& state) {
    TestBay bay;
    BuildInBay::Load(LargeBuild());
    bay.Run(0.1);
    bay.builder().TakeNewPart("Fin", {900, 500});
    // The pointer rests here: this is what a frame costs while a part is merely held.
    for (auto _ : state) Frame::Run(1 / 60.0);
}
BENCHMARK(build_frame_with_a_part_in_hand)->Unit(benchmark::kMillisecond);

static void build_autosave_of_500_parts(benchmark::State& state) {
    TestBay bay;
    BuildInBay::Load(LargeBuild());
    bay.Run(0.1);
    // Nothing changes between the rounds, so each one saves the same build.
    for (auto _ : state) BuildManager::SavePersistent();
}
BENCHMARK(build_autosave_of_500_parts)->Unit(benchmark::kMillisecond);
