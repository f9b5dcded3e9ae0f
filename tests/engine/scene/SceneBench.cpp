/*
 * Measures what scenes cost per frame, per copy and per search, in part against plain C++ that
 * does similar work. Two helpers build the scenes: many objects with a spinner each, or a tree of
 * panels that refer to one another. Both start with Frame::Reset, and the benchmarks that use them
 * end with it, so that no scene is left over for the next one.
 */
#include <benchmark/benchmark.h>

#include "engine/frame/Frame.h"
#include "engine/scene/Scene.h"

namespace {
class Spinner : public Component {
public:
    double angle = 0;
    void OnFrame() override { angle += 0.1; }
};

struct I_Menu {
    virtual ~I_Menu() = default;
};
class Panel : public Component, public I_Menu {
public:
    Ref<Component> next;
    double values[4] = {};
    FIELDS(Panel, next)
};

// Two kinds, so that the compiler can't guess which function is meant.
struct Plain {
    virtual ~Plain() = default;
    virtual void OnFrame() = 0;
};
struct PlainSpinner : Plain {
    double angle = 0;
    void OnFrame() override { angle += 0.1; }
};
struct PlainCounter : Plain {
    int count = 0;
    void OnFrame() override { ++count; }
};

void FillWithSpinners(int count) {
    Frame::Reset();
    Scene& scene = Scenes::New("Bench");
    for (int i = 0; i < count; ++i) scene.Add("spinner").Add<Spinner>();
}

SceneObject& TreeOf(int count) {
    Frame::Reset();
    SceneObject& root = Scenes::New("Bench").Add("root");
    SceneObject* at = &root;
    for (int i = 1; i < count; ++i) {
        // Every eighth part starts a new branch at the root, the others hang below the part made
        // before. 100 objects, root included, make 13 branches of up to 8 parts.
        SceneObject& made = (i % 8 ? *at : root).AddChild("part");
        // The part made before may sit in another branch: part 8 hangs at the root but refers to
        // part 7. Part 1 finds no panel, as the root has none.
        made.Add<Panel>().next = at->Get<Panel>();
        at = &made;
    }
    return root;
}
}

static void scene_frame_of_10000_components(benchmark::State& state) {
    FillWithSpinners(10000);
    for (auto _ : state) Frame::Run(0.001);
    Frame::Reset();
}
BENCHMARK(scene_frame_of_10000_components)->Unit(benchmark::kMicrosecond);

static void scene_plain_loop_of_10000_virtual_calls(benchmark::State& state) {
    std::vector<std::unique_ptr<Plain>> plain;
    // The first one counts, the other 9999 spin.
    for (int i = 0; i < 10000; ++i)
        plain.push_back(i ? std::unique_ptr<Plain>(new PlainSpinner) : std::make_unique<PlainCounter>());
    for (auto _ : state)
        for (const auto& one : plain) one->OnFrame();
}
BENCHMARK(scene_plain_loop_of_10000_virtual_calls)->Unit(benchmark::kMicrosecond);

static void scene_copy_of_100_objects(benchmark::State& state) {
    SceneObject& root = TreeOf(100);
    for (auto _ : state) {
        root.Copy(nullptr).Destroy();
        state.PauseTiming();
        // Destroy only marks; the copy goes when a frame runs. That happens with the clock
        // stopped, and without it the copies would pile up from round to round.
        Frame::Run(0.001);
        state.ResumeTiming();
    }
    Frame::Reset();
}
BENCHMARK(scene_copy_of_100_objects)->Unit(benchmark::kMicrosecond);

static void scene_find_interface_in_300_parts(benchmark::State& state) {
    SceneObject& root = TreeOf(300);
    for (auto _ : state) benchmark::DoNotOptimize(root.GetAllBelow<I_Menu>());
    Frame::Reset();
}
BENCHMARK(scene_find_interface_in_300_parts)->Unit(benchmark::kMicrosecond);

// What the search costs when every cast has to be found out anew.
static void scene_find_interface_in_300_parts_without_cache(benchmark::State& state) {
    SceneObject& root = TreeOf(300);
    for (auto _ : state) {
        std::vector<I_Menu*> found;
        // I_Menu and Component are unrelated types, so the cast has to search the whole object's
        // type at run time.
        root.ForEachBelow<Component>([&](Component& one) {
            if (auto* menu = dynamic_cast<I_Menu*>(&one)) found.push_back(menu);
        });
        benchmark::DoNotOptimize(found);
    }
    Frame::Reset();
}
BENCHMARK(scene_find_interface_in_300_parts_without_cache)->Unit(benchmark::kMicrosecond);
