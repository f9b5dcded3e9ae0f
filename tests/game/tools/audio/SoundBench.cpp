// What sounds cost the frame; the device mixes them beside it.
#include <benchmark/benchmark.h>

#include "engine/sound/Sound.h"
#include "game/tools/audio/ContinuousAudio.h"
#include "game/tools/audio/SoundPlayer.h"
#include "tests/Seconds.h"
#include "tests/game/ships/Nudges.h"
#include "tests/game/ships/Tower.h"

// A flight with 64 sounds, against the same one in silence
static void sound_frame_with_64_sounds(benchmark::State& state) {
    TestWorld world(true);
    world.Launch(Tower(100));
    world.scene.Add("nudges").Add<Nudges>();
    world.scene.Add("Sound").Add<SoundPlayer>();
    Sound::Start();
    std::vector<ContinuousAudio*> loops;
    for (int i = 0; i < 64; ++i)
        loops.push_back(&world.scene.Add("loop").Add<ContinuousAudio>(
            [](ContinuousAudio& loop) { loop.audioConfig = {"Engine"}; }));
    const auto seconds = [&](bool on) {
        for (ContinuousAudio* loop : loops) loop->SetPlaying(on, 1);
        world.Fly(0.2);
        return SecondsOf([&] { world.Fly(0.5); }, CLOCK_THREAD_CPUTIME_ID);
    };
    seconds(true);
    // By turns, and the fastest of each: other programs disturb both alike.
    double silent = 1e9, loud = 1e9;
    for (int turn = 0; turn < 20; ++turn) {
        silent = std::min(silent, seconds(false));
        loud = std::min(loud, seconds(true));
    }
    for (auto _ : state) Frame::Run(1 / 60.0);
    state.counters["times silence"] = loud / silent;
    Sound::Stop();
}
BENCHMARK(sound_frame_with_64_sounds)->Unit(benchmark::kMicrosecond);
