// What painting and drawing the ground costs, as ratios of two things in one run.
#include <benchmark/benchmark.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/DrawCounts.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/window/Window.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/terrain/quads/TerrainQuadTree.h"
#include "game/space/terrain/quads/drawing/TerrainQuadRenderer.h"
#include "game/space/terrain/quads/paint/TerrainGenMaterials.h"
#include "game/space/terrain/quads/paint/TerrainTextureBaker.h"
#include "game/space/terrain/textures/TerrainTextureArrays.h"
#include "game/tools/settings/DevToggles.h"
#include "game/tools/settings/Settings.h"
#include "tests/Seconds.h"
#include "tests/engine/TestScene.h"
#include "tests/game/space/terrain/DrawnGround.h"
#include "tests/game/space/terrain/RealGround.h"

namespace {
constexpr int width = 1920, height = 1080;

// Waits for the card on both sides: before, so that older work isn't counted, and after, so that
// the work which act only queued is.
template <class F> double SecondsOnTheClock(F act) {
    Graphics::WaitForCard();
    return SecondsOf([&] { act(), Graphics::WaitForCard(); }, CLOCK_MONOTONIC);
}

// Sums the processor time of every thread of this process. Helpers count in full, while waiting
// and other programs don't, so it suits ratios better than the clock on a busy machine.
double ProcessorSeconds() { return ReadClock(CLOCK_PROCESS_CPUTIME_ID); }

// Each benchmark declares its Screen before its textures and pads. Locals go in reverse order, so
// those are destroyed before this resets the frame.
struct Screen {
    Screen() {
        Frame::Reset();
        Window::Open({.size = {64, 64}, .hidden = true});
        Graphics::Start();
    }
    ~Screen() { Frame::Reset(); }
};

// What the ground is drawn with, as in the game: without it, its pixels would be cheaper than they are.
struct GroundTextures {
    // The planet is declared further down but has its value already, as members are initialised
    // before this body runs.
    GroundTextures() {
        const TerrainTextureArrays::Loading textures = TerrainTextureArrays::LoadPlanetTextures(planet);
        while (!textures.IsDone()) Frame::Run(0.01);
        // Packing comes before the sources are let go, and both come after the loading, which
        // needs frames to get on.
        textures.pack();
        textures.unloadSources();
    }
    ~GroundTextures() { TerrainTextureArrays::ReleasePlanetArrays(planet); }
    Planet& planet = RealGround().GetPlanet("Earth");
};

// The ground around the launch site, 20 m above it
struct Pad {
    // The order matters: the tree is made for the terrain, and the base quads are the roots that
    // Load then starts from.
    Pad() {
        terrain = AddGround(planet);
        tree = std::make_unique<TerrainQuadTree>(*terrain, planet);
        tree->BuildBaseQuads();
    }
    void Load() { tree->Load(eye); }
    // Paints into textures that last only for this call. A quad can so be painted again and again
    // at the same cost, which includes making the two targets.
    void Bake(TerrainQuad& quad) {
        RenderTexture target(TerrainTextureBaker::Layout()), wide(TerrainTextureBaker::WideLayout(1));
        TerrainTextureBaker::Bake({{&quad.place, &TerrainQuadRenderer::Of(quad).meshData(), &target}},
                                  *terrain->terrainGenerationMaterials, planet, wide);
    }
    // Adds a new scene with its own camera on each call and prepares this pad's terrain for that
    // eye, so it has to be called once for every pad that is to be drawn.
    Camera& Look(int pixelsWide, int pixelsHigh) {
        Camera& camera = Scenes::New("View").Add("Camera").Add<Camera>();
        camera.target = std::make_shared<RenderTexture>(pixelsWide, pixelsHigh, PixelFormat::Rgba16F);
        camera.farPlane = 1e6;
        // The pad lies at -z, so up is -z and the 0.15 leans the view down by atan(0.15), about
        // 8.5 degrees. The picture so holds ground from nearby to the horizon.
        camera.transform().SetPose(eye, LookRotation({1, 0, 0.15}, eye.normalized()));
        terrain->PrepareDrawing({.planetRadius = planet.radius, .camera = eye, .dirToSun = eye.normalized()},
                                NoRotation());
        return camera;
    }

    Planet& planet = RealGround().GetPlanet("Earth");
    // The pad itself is 5.1 m above the radius, so 25 m leave about 20 m of air.
    const Double3 eye = PlaceAt(0, 0) * (planet.radius + 25);
    Ref<TerrainRenderer> terrain;
    // Declared after the terrain it refers to, and so destroyed before it.
    std::unique_ptr<TerrainQuadTree> tree;
};
}

static void terrain_baking_a_quad_against_a_clear_and_copy(benchmark::State& state) {
    Screen screen;
    Pad pad;
    pad.Load();
    // The yardstick has the size of a whole picture, 1920 by 1080, however small the quad's
    // textures are.
    RenderTexture from(width, height), to(width, height);
    // Making the programs takes longer than all the painting, but only until the driver has them in its files.
    pad.tree->ForEachQuad([&](TerrainQuad& quad) { pad.Bake(quad); });
    double bakes = 0, copies = 0;
    int quads = 0;
    for (auto _ : state)
        pad.tree->ForEachQuad([&](TerrainQuad& quad) {
            // Bake and copy take turns for each quad, so a machine that slows down for a while
            // slows both and the ratio holds.
            bakes += SecondsOnTheClock([&] { pad.Bake(quad); });
            copies += SecondsOnTheClock([&] {
                from.Clear();
                FullScreen::Copy(from, to);
            });
            ++quads;
        });
    state.counters["ratio"] = bakes / copies;
    state.counters["ms_a_quad"] = bakes / quads * 1000;
}
// One iteration is enough, as it goes over all quads. What counts are the counters: the time that
// the library reports covers bakes and copies together.
BENCHMARK(terrain_baking_a_quad_against_a_clear_and_copy)->Unit(benchmark::kMillisecond)->Iterations(1);

static void terrain_blocking_load_against_its_bakes(benchmark::State& state) {
    double loads = 0, all = 0, own = 0;  // what isn't seen from there is painted after the load
    Screen screen;
    for (auto _ : state) {
        // A new pad each time, since a second load of the same tree would find its quads ready.
        Pad pad;
        loads += SecondsOnTheClock([&] { pad.Load(); });
        for (const auto& [id, quad] : pad.tree->quadsById) {
            const double bake = SecondsOnTheClock([&, quad = quad] { pad.Bake(*quad); });
            all += bake;
            // A quad that already has its texture was painted within the load, so only its bake
            // may be compared with the load itself. The rest are in "all" alone.
            if (TerrainQuadRenderer::Of(*quad).picture().texture) own += bake;
        }
    }
    state.counters["ratio"] = loads / all;
    state.counters["ratio_to_its_own"] = loads / own;
    state.counters["seconds"] = loads / double(state.iterations());
}
BENCHMARK(terrain_blocking_load_against_its_bakes)->Unit(benchmark::kMillisecond)->Iterations(1);

// Of all that processors do for new ground, the card's work apart
static void terrain_share_of_the_main_thread(benchmark::State& state) {
    // With painting skipped, what remains is the work of the processors. The switch is global, so
    // it's put back after the loop for the benchmarks that follow.
    DevToggles::skipGenerateTex.value = true;
    double own = 0, all = 0;
    Screen screen;
    for (auto _ : state) {
        Pad pad;
        // Subtracting the clock here and adding it after the load leaves the difference: with 2 s
        // before and 5 s after, the sum grows by 3.
        own -= ReadClock(CLOCK_THREAD_CPUTIME_ID), all -= ReadClock(CLOCK_PROCESS_CPUTIME_ID);
        pad.Load();
        own += ReadClock(CLOCK_THREAD_CPUTIME_ID), all += ReadClock(CLOCK_PROCESS_CPUTIME_ID);
        state.counters["ms_a_quad"] = own / double(pad.tree->quadsById.size()) * 1000;
    }
    DevToggles::skipGenerateTex.value = false;
    // 1 would mean that the main thread does everything itself; the smaller the number, the more
    // is done by other threads.
    state.counters["ratio"] = own / all;
}
BENCHMARK(terrain_share_of_the_main_thread)->Unit(benchmark::kMillisecond)->Iterations(1);

static void terrain_picture_against_the_plain_shader(benchmark::State& state) {
    Screen screen;
    GroundTextures textures;
    Pad pad;
    pad.Load();
    Camera& camera = pad.Look(width, height);
    const std::vector<Renderer*> quads = pad.terrain->quadsHolder->GetAllBelow<Renderer>();
    // The quads' own materials are kept here, because each round puts the plain one in their place
    // and needs them back for its next picture.
    std::vector<std::vector<std::shared_ptr<Material>>> own;
    for (const Renderer* quad : quads) own.push_back(quad->materials);
    const auto plain = std::make_shared<Material>("Standard");
    constexpr int rounds = 10;
    double ownSeconds = 0, plainSeconds = 0, onTheClock = 0;
    for (auto _ : state)
        for (int round = -1; round < rounds; ++round)  // the first one makes its programs
            for (const bool isPlain : {false, true}) {
                for (std::size_t i = 0; i < quads.size(); ++i)
                    quads[i]->materials = isPlain ? std::vector{plain} : own[i];
                // The two are initialised from left to right, so the processor time is read before
                // the picture is drawn.
                const double begin = ProcessorSeconds(), seconds = SecondsOnTheClock([&] { camera.Render(); });
                // Skips the sums for round -1, so exactly ten pictures of each kind are counted
                // and onTheClock can be divided by rounds.
                if (round < 0) continue;
                (isPlain ? plainSeconds : ownSeconds) += ProcessorSeconds() - begin;
                if (!isPlain) onTheClock += seconds;
            }
    state.counters["ratio"] = ownSeconds / plainSeconds;
    state.counters["ms_a_picture"] = onTheClock / rounds * 1000;
}
BENCHMARK(terrain_picture_against_the_plain_shader)->Unit(benchmark::kMillisecond)->Iterations(1);

// What the presets of the settings save, each as a share of "Medium": a picture of the ground, and painting a quad of
// it.
static void terrain_by_preset(benchmark::State& state) {
    using Quality = GraphicsSettings::OverallQuality;
    Screen screen;
    GroundTextures textures;
    // The settings are global. This copy goes back into effect at the end, so that later
    // benchmarks don't run with "Ultra".
    const GraphicsSettings before = Settings::graphicsSettings;
    const char* const names[] = {"Low", "Medium", "High", "Ultra"};
    double pictures[4], quads[4];
    for (auto _ : state)
        for (int preset = 0; preset < 4; ++preset) {
            // The preset is cast from its index, so the names above must stand in the order of the
            // enum's values.
            Settings::graphicsSettings.FillFromPreset(Quality(preset));
            Settings::graphicsSettings.PutIntoEffect();
            // Made only after the settings are in effect, so that its quads are built and painted
            // with this preset and not the one before.
            Pad pad;
            pad.Load();
            Camera& camera = pad.Look(width / 2, height / 2);
            TerrainQuad& quad = *pad.tree->quadsById.begin()->second;
            // Starts far above any real time, so the first round always replaces it. Since only
            // the quickest of ten rounds stays, the first one, which may still make programs, does
            // no harm.
            pictures[preset] = quads[preset] = 1e9;
            for (int round = 0; round < 10; ++round) {
                pictures[preset] = std::min(pictures[preset], SecondsToDraw([&] { camera.Render(); }));
                quads[preset] = std::min(quads[preset], SecondsToDraw([&] { pad.Bake(quad); }));
            }
        }
    for (int preset = 0; preset < 4; ++preset) {
        // Index 1 is "Medium", whose own two counters are therefore 1.
        state.counters[names[preset]] = pictures[preset] / pictures[1];
        state.counters[std::string(names[preset]) + ", painting"] = quads[preset] / quads[1];
    }
    (Settings::graphicsSettings = before).PutIntoEffect();
}
BENCHMARK(terrain_by_preset)->Unit(benchmark::kMillisecond)->Iterations(1);

// Quads that share textures, and those that are also drawn together, against quads drawn one by one, without what an
// empty picture costs. Pixels are the same each way: the smaller the picture, the more it shows.
static void terrain_quads_drawn_together(benchmark::State& state) {
    Screen screen;
    // One way to draw the same ground, with a pad of its own and the best times found so far. The
    // fourth, "nothing", keeps its pad empty and stands for the cost of an empty picture.
    struct Way {
        std::string name;
        bool packs, combines;
        std::unique_ptr<Pad> pad;
        double seconds = 1e9, processorSeconds = 1e9;  // of the quickest picture: others may be at work, too
        int draws = 0;
    } ways[] = {{"alone", false, false}, {"packed", true, false}, {"combined", true, true}}, nothing;
    for (Way& way : ways) {
        // The switches are set while a pad is made and loaded, and are off again before the first
        // picture. The pads differ in how they were built, not in how they are drawn.
        DevToggles::packVirtualTexture.value = way.packs;
        DevToggles::combineChunkMeshes.value = way.combines;
        way.pad = std::make_unique<Pad>();
        way.pad->Load();
    }
    DevToggles::packVirtualTexture.value = DevToggles::combineChunkMeshes.value = false;
    const int size = int(state.range(0));
    Camera* camera = nullptr;
    // Each call prepares one pad's terrain, and the last camera then draws them all, which works
    // because every pad has the same eye. The height keeps the shape of the screen: 32 by 18, 320
    // by 180, 1920 by 1080.
    for (Way& way : ways) camera = &way.pad->Look(size, size * height / width);
    for (auto _ : state)
        for (int round = -1; round < 10 + 3000 / size; ++round)  // the first one makes its programs
            for (Way* way : {&ways[0], &ways[1], &ways[2], &nothing}) {
                // Shows one pad and hides the other two. For "nothing" no address matches, so all
                // three are hidden.
                for (Way& other : ways) other.pad->terrain->quadsHolder->SetActive(&other == way);
                // Set to zero right before the picture and read right after it, so that it holds
                // the draws of this one alone.
                DrawCounts::now = {};
                const double begin = ProcessorSeconds(), seconds = SecondsOnTheClock([&] { camera->Render(); });
                way->draws = DrawCounts::now.draws;
                if (round < 0) continue;
                way->processorSeconds = std::min(way->processorSeconds, ProcessorSeconds() - begin);
                way->seconds = std::min(way->seconds, seconds);
            }
    for (const Way& way : ways) {
        // With 6 ms alone, 3 ms combined and 2 ms for nothing, this gives (3 - 2) / (6 - 2) =
        // 0.25. "alone" is 1 by definition.
        state.counters[way.name] =
            (way.processorSeconds - nothing.processorSeconds) / (ways[0].processorSeconds - nothing.processorSeconds);
        state.counters[way.name + "_on_the_clock"] =
            (way.seconds - nothing.seconds) / (ways[0].seconds - nothing.seconds);
        state.counters[way.name + "_draws"] = way.draws;
        state.counters[way.name + "_ms"] = way.processorSeconds * 1000;
    }
}
BENCHMARK(terrain_quads_drawn_together)->Unit(benchmark::kMillisecond)->Iterations(1)->Arg(32)->Arg(320)->Arg(width);
