// Two views ask for planets, drop them and ask again, while loads take their time.
#include <gtest/gtest.h>

#include <random>

#include "engine/graphics/Quality.h"
#include "game/space/environment/PlanetHolder.h"
#include "game/space/environment/PlanetLoader.h"
#include "tests/engine/TestScene.h"
#include "tests/game/space/planets/TestSystem.h"

namespace {
// What the card and the files would hold.
std::map<const Planet*, int> inMemory;
// How many loads are running, how many have ended, and how often the Sun's was tried.
int loading = 0, loads = 0, brokenMaps = 0;

// A loading step that takes up to three frames and stops early when it is cancelled. The Moon
// reports that by throwing, while other planets simply return, so the loader meets both ways of
// ending.
Task<> LoadSlowly(Planet& planet, CancelToken token, PlanetLoader::Progress&) {
    EXPECT_EQ(++loading, 1) << "one planet after the other";
    for (int pieces = 0; pieces < 3 && !token.IsCancelled(); ++pieces) co_await NextFrame();
    // Counted before anything is thrown, or a failed load would seem to be running still.
    --loading, ++loads;
    // Set after a cancelled load too, as part of it may be in memory. The loader then has to run
    // the unloading step, which sets this back to 0.
    inMemory[&planet] = 1;
    if (planet.name == "Moon" && token.IsCancelled()) throw Cancelled();
    if (planet.name == "Sun" && brokenMaps++ == 0) throw std::runtime_error("a broken map");  // the planet does without
}

// Builds a planet system with two views on each planet, one of them for the map. The member fresh
// comes first, so frames are reset before the scene is made and again after all other members are
// gone.
struct Views {
    struct Fresh {
        Fresh() { Frame::Reset(); }
        ~Fresh() { Frame::Reset(); }
    } fresh;
    TestSystem system;
    Scene& scene = Scenes::New("Test");
    Ref<PlanetLoader> loader = scene.Add("Loader").Add<PlanetLoader>();
    struct View {
        Ref<PlanetHolder> holder;
        bool map, wanted = false;
    };
    std::vector<View> views;

    Views() {
        // A static, so the step is added once for the whole run. The loader's steps outlast a
        // single Views, and adding it again would load each planet twice.
        static const bool known =
            (PlanetLoader::AddStep({PlanetLoader::Heights, LoadSlowly, [](Planet& planet) { inMemory[&planet] = 0; }}),
             true);
        (void)known;
        // The keys are addresses, which planets of a later system may get again.
        inMemory.clear();
        for (Planet* planet : system.planetarium.planets)
            for (const bool map : {false, true}) {
                planet->hasTerrain = true;
                // The two views of a planet lie side by side, at an even index and the odd one
                // after it. The check at the end of the first test relies on that.
                views.push_back({PlanetHolder::AddTo(scene.Add("View"), *planet, 0), map});
            }
    }
};
}

TEST(PlanetLoading, EndsAsWantedInWhateverOrderPlanetsAreAskedForAndDropped) {
    // Each seed gives the same orders on every run, and the trace names the one that failed.
    for (unsigned seed = 0; seed < 1000; ++seed) {
        SCOPED_TRACE(seed);
        Views world;
        std::mt19937 chance(seed);
        for (int i = 0; i < 12; ++i) {
            Views::View& view = world.views[chance() % world.views.size()];
            view.holder->SetLoaded(view.wanted = !view.wanted, {.map = view.map});
            // Skipping the frame about half the time lets several wishes fall into one frame, and
            // others into the middle of a load.
            if (chance() % 2) Frame::Run(0.02);
        }
        // Time for the loads still waiting, since they run one after the other.
        for (int frame = 0; frame < 60; ++frame) Frame::Run(0.02);

        for (const Views::View& view : world.views) EXPECT_EQ(view.holder->IsLoaded(), view.wanted);
        for (std::size_t i = 0; i < world.views.size(); i += 2) {
            const Planet& planet = *world.views[i].holder->planet;
            // A planet stays as long as either of its views wants it, and goes when neither does.
            const bool wanted = world.views[i].wanted || world.views[i + 1].wanted;
            EXPECT_EQ(inMemory[&planet], wanted) << planet.name;
            EXPECT_EQ(planet.resourceLoadState, wanted ? LoadingState::Loaded : LoadingState::Unloaded);
        }
        if (HasFailure()) break;
    }
}

TEST(PlanetLoading, TheHomePlanetStaysUntilItsMapsAreWantedFiner) {
    Views world;
    world.system.home.doNotUnload = true;
    PlanetHolder& view = PlanetHolder::AddTo(world.scene.Add("View"), world.system.home, 0);
    // The test before this one counts here too.
    loads = 0;
    // Asks for the planet, gives it ten frames, drops it again, and returns how many loads there
    // have been since the count was reset.
    const auto look = [&] {
        view.SetLoaded(true);
        for (int frame = 0; frame < 10; ++frame) Frame::Run(0.02);
        EXPECT_TRUE(view.IsLoaded());
        view.SetLoaded(false);
        return loads;
    };
    Quality::skippedHeightmapMips = 1;
    EXPECT_EQ(look(), 1);
    // Still 1: the planet was dropped but not unloaded, so nothing is read again.
    EXPECT_EQ(look(), 1);
    Quality::skippedHeightmapMips = 0;
    // One level more of the height map is wanted now than is in memory, so it has to be loaded
    // once more.
    EXPECT_EQ(look(), 2);
}
