/*
 * Measures three waits: the frame that makes an autosave, reading a world back, and opening the
 * menu over 100 quicksaves. Each benchmark builds its world once, before the timed loop. Autosave
 * and OpenQuicksaves also keep the least time of all rounds, which other work on the machine
 * disturbs less than a mean.
 */
#include <benchmark/benchmark.h>

#include <malloc.h>

#include "engine/canvas/Canvas.h"
#include "engine/files/SafeWriter.h"
#include "engine/graphics/textures/Texture.h"
#include "engine/input/ScriptedInput.h"
#include "engine/tasks/Task.h"
#include "game/ships/saves/menus/QuicksaveList.h"
#include "game/ships/saves/menus/SaveLoadMenu.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "tests/Seconds.h"
#include "tests/game/ships/ReadyRocket.h"
#include "tests/game/ships/saves/SavedWorld.h"

namespace {
// About a hundred parts each, side by side and out of sight
void LaunchStations(SavedWorld& world, int count) {
    BuildSave station = ReadyRocket("First orbit");
    // Taken before the loop, as the list grows with each copy and only the first parts are to be
    // copied.
    const std::size_t once = station.parts.size();
    for (int copy = 1; copy < 4; ++copy)
        for (std::size_t i = 0; i < once; ++i) {
            PartSave part = station.parts[i];
            part.p.x += 8.0f * float(copy);
            station.parts.push_back(part);
            auto node = station.nodes[i];
            // Parents are indices into the whole list, so they move on by the parts that come
            // before the copy. With 30 parts, parent 4 becomes 64 in copy 2.
            if (node) node->parentIndex += int(once) * copy;
            else node = BuildNodeSave{};  // on the first part
            station.nodes.push_back(node);
        }
    for (int i = 0; i < count; ++i) world.Launch(station).physics->SwitchState(PhysicsLoadState::Unloaded);
}

// What an autosave costs the frame in which it is made
void Autosave(benchmark::State& state) {
    SavedWorld world;
    LaunchStations(world, 20);
    double least = 1;
    for (auto _ : state) {
        // Processor time of this thread alone: waiting, and work done on other threads, is not
        // counted.
        least = std::min(least, SecondsOf([&] { world.saves.SaveRunningWorld({.addRevertBackup = true}); },
                                          CLOCK_THREAD_CPUTIME_ID));
        state.PauseTiming();
        // Finishes the writing off the clock, so that files from one round do not burden the next.
        SafeWriter::Finish();
        state.ResumeTiming();
    }
    state.counters["parts"] = double(world.rocket().jointGroup.parts.size());
    state.counters["least ms"] = least * 1000;
}

void ReadWorld(benchmark::State& state) {
    SavedWorld world;
    for (int i = 0; i < 5; ++i) world.Launch("First orbit");
    world.saves.SaveRunningWorld({});
    for (auto _ : state) benchmark::DoNotOptimize(JsonWrapper::TryLoad<GameSave>(world.file()));
}

// Until all that is seen is there, against merely decoding all their pictures, one after the other
void OpenQuicksaves(benchmark::State& state) {
    // Memory that was freed stays, as in a game that has loaded its planets: else new pages are all that is measured.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    // Blocks below 32 MB now come from the heap, and its free end goes back to the system only
    // beyond 64 MB.
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
    SavedWorld world;
    world.Launch("First orbit");
    Image picture(512, 512);
    // Red rises from left to right, green from top to bottom, and blue jumps from pixel to pixel.
    // A plain colour would decode too quickly to compare with.
    for (std::size_t i = 0; i < picture.pixels.size(); ++i)
        picture.pixels[i] = {i % 512 / 2, i / 1024, (i * 7 + i / 512 * 13) % 64, 255};
    const std::string jpeg = picture.ToJpeg(90);
    for (int i = 0; i < 100; ++i) {
        const std::string name = "Save " + std::to_string(i);
        QuicksaveList::WriteQuicksave(name);
        world.session.reference->GetQuicksaveThumbnailPath(name).WriteText(jpeg);
    }
    ScriptedInput input;
    input.Resize(1920, 1080);
    RectTransform& canvas = Canvas::New(world.scene).rect();
    Frame::services.layOut = Canvas::LayOut;
    world.scene.Add("screens").Add<ScreenManager>().Initialize(Make::Screen(canvas, "Base"));
    double opening = 1e9, decoding = 1e9;
    for (auto _ : state) {
        // Each round builds a menu and takes it down again at its end, so none starts with what an
        // earlier one holds.
        SaveLoadMenu& menu = SaveLoadMenu::AddTo(canvas, std::make_unique<QuicksaveList>());
        opening = std::min(opening, SecondsOf([&] {
                               menu.OpenLoadMenu();
                               // Four frames, with the background work finished after each, let
                               // the pictures that were asked for arrive within the measured time.
                               for (int frame = 0; frame < 4; ++frame) {
                                   Frame::Run(1 / 60.0);
                                   Tasks::FinishWork();
                               }
                           }));
        decoding = std::min(decoding, SecondsOf([&] {
                                for (int i = 0; i < 100; ++i) benchmark::DoNotOptimize(Image::Decode(jpeg));
                            }));
        ScreenManager::main->CloseStack();
        menu.object().DestroyNow();
    }
    // A ratio depends less on the machine than milliseconds do. At 0.5, the menu is there in half
    // the time that decoding all 100 pictures takes.
    state.counters["times decoding"] = opening / decoding;
}
}

BENCHMARK(Autosave)->Name("saves: autosave of 20 rockets with a way back")->Unit(benchmark::kMillisecond);
BENCHMARK(ReadWorld)->Name("saves: reading a world of 5 rockets")->Unit(benchmark::kMillisecond);
// The count is fixed because the library would otherwise call the function again and again to find
// one, and write the 100 saves each time.
BENCHMARK(OpenQuicksaves)->Name("saves: opening 100 quicksaves")->Unit(benchmark::kMillisecond)->Iterations(20);
