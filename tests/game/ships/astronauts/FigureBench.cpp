// Posing an astronaut from all his clips at once, beside showing a single clip: until every bone has its place in the
// world, as drawing him needs it.
#include <benchmark/benchmark.h>

#include "engine/animation/Animator.h"
#include "engine/frame/Frame.h"
#include "engine/scene/Scene.h"
#include "game/ships/astronauts/animation/AstronautAnimationMixer.h"
#include "game/ships/astronauts/figure/AstronautFigure.h"
#include "game/ships/astronauts/figure/AstronautSuitModel.h"
#include "tests/Seconds.h"

namespace {
// In the middle of every change at once: nothing that he does needs more clips.
void FadeHalfway(AstronautAnimationMixer& mixer) {
    mixer.SetWalkBlend(0.5f);
    mixer.SetFallingBlend(0.5f);
    mixer.SetGravityWalk(0.5f, 1);
    mixer.SetJetpackWeight(0.5f);
    std::vector<Routine> fades;
    fades.push_back(Tasks::Start(mixer.BlendIdleVariant(1)));
    for (const auto& fade : {&AstronautAnimationMixer::BlendToFalling, &AstronautAnimationMixer::BlendToSwimming}) {
        fades.push_back(Tasks::Start((mixer.*fade)()));
        Frame::Run(0.1);
        Frame::Run(0.01);
        fades.back().Stop();
    }
    fades.push_back(Tasks::Start(mixer.PlayClip(AstronautAnimationReferences::Get().landing)));
    Frame::Run(0.1);
    for (Routine& fade : fades) fade.Stop();
}

void astronautsPose(benchmark::State& state) {
    Frame::Reset();
    const auto& clips = AstronautAnimationReferences::Get();
    Animator& animator = *AstronautFigure::AddTo(Scenes::New("Bench").Add("astronaut"), true).object().Get<Animator>();
    Frame::Run(0);  // now he plays what he likes; from here on it is ours
    AstronautAnimationMixer mixer(animator, clips);
    FadeHalfway(mixer);
    double time = 0;
    const auto place = [&] {
        for (const auto& bone : animator.bones) benchmark::DoNotOptimize(bone->transform.localToWorld());
    };
    const auto pose = [&] { animator.Advance(1 / 60.0), place(); };
    const auto show = [&] { animator.Show(*clips.gravityWalk, time = std::fmod(time + 1 / 60.0, 0.75)), place(); };
    for (auto _ : state) pose();
    // The least of many short runs: what other programs take from the machine doesn't count.
    double all = 1, one = 1;
    for (int i = 0; i < 200; ++i) {
        all = std::min(all, SecondsFor(100, pose));
        one = std::min(one, SecondsFor(100, show));
    }
    state.counters["times a single clip"] = all / one;
    Frame::Reset();
}
BENCHMARK(astronautsPose)->Unit(benchmark::kMicrosecond);
}
