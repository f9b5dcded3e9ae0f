// Figures of the ground, as ratios of two things in one run.
#include <benchmark/benchmark.h>

#include "game/space/planning/TeleportTarget.h"
#include "game/space/terrain/GroundPiece.h"
#include "game/space/terrain/heights/TerrainProjection.h"
#include "game/space/terrain/scatter/GroundObjectsManager.h"
#include "game/tools/settings/DevToggles.h"
#include "tests/game/screens/flight/FlownGame.h"
#include "tests/game/ships/GroundWorld.h"

namespace {
// Counts the processor time of the calling thread alone, so waiting and the work of other threads
// stay out of the figures.
template <class F> double OwnSecondsOf(F act) { return SecondsOf(act, CLOCK_THREAD_CPUTIME_ID); }

// A walk over some kilometres: what a piece of ground asks for
Double3 Step(int i) { return PlaceAt(20 + 0.0003 * (i % 100), -10 + 0.0003 * (i / 100 % 100)); }

// Reads the two global maps and the active layers of biomes that have weight here, and simply adds
// up what it reads. That is the floor below GetTerrainHeight's cost: with r = 0.25 and g = 0 the
// weights are 0.75, 0.25, 0, 0, so at most six layers are read.
double BareLookups(const HeightSampler& ground, const Double3& direction, const BipolarUVs& tiles) {
    const CubeFaceUV place = CubeFaceUV::Of(direction);
    const TerrainRuntime& runtime = ground.runtime;
    double sum = runtime.globalHeightmap->SampleCube(place);
    const auto [r, g] = runtime.globalBiomeMask->SampleCube(place);
    const double weights[] = {1 - r - g, r, g, 0};
    for (int i = 0; i < 4; ++i)
        for (const auto* layer :
             {&runtime.biomes[i].layerLarge, &runtime.biomes[i].layerMedium, &runtime.biomes[i].layerSmall})
            if (weights[i] > 0 && layer->active)
                sum += TerrainSampleOffsets::SampleLayer(*layer->heightmap, layer->repeat, layer->antiTile,
                                                         runtime.antiTileConfig, tiles);
    return sum;
}
}

static void terrain_height_against_its_lookups(benchmark::State& state) {
    const HeightSampler& ground = GroundOf("Earth");
    // The tile coordinates are worked out before the clock starts, so the bare side does not pay
    // for them, while GetTerrainHeight gets just the direction.
    std::vector<std::pair<Double3, BipolarUVs>> places;
    for (int i = 0; i < 10000; ++i)
        places.emplace_back(Step(i), TerrainProjection::GetBlendedUVs(Step(i), ground.runtime.bipolarTransitionSize));
    double whole = 0, bare = 0, sum = 0;
    for (auto _ : state) {
        whole += OwnSecondsOf([&] {
            for (const auto& [direction, tiles] : places) sum += ground.GetTerrainHeight(direction);
        });
        bare += OwnSecondsOf([&] {
            for (const auto& [direction, tiles] : places) sum += BareLookups(ground, direction, tiles);
        });
    }
    // Both sums end in this one value; without a use of it the compiler could drop the lookups.
    benchmark::DoNotOptimize(sum);
    // Both sides are timed in turn within each iteration, so a change in the machine's speed
    // touches them alike and mostly cancels out here.
    state.counters["ratio"] = whole / bare;
    // Seconds for one round over 10000 places, turned into nanoseconds for one: 0.002 s a round
    // are 200 ns.
    state.counters["ns_a_height"] = whole / double(state.iterations()) / 10000 * 1e9;
}
BENCHMARK(terrain_height_against_its_lookups)->Unit(benchmark::kMillisecond);

static void terrain_piece_in_place_against_a_box(benchmark::State& state) {
    Frame::Reset();
    Physics::Start();
    Scene& scene = Scenes::New("Bench");
    // Made once, outside the timing: what is compared is putting a finished piece into the scene,
    // not building it.
    const auto piece =
        GroundPiece::Make(QuadID{PlaneAxis::ZPlane, PlaneSide::Back, 900, 900}.GetCoords(4096), GroundOf("Earth"));
    double pieces = 0, boxes = 0;
    // Times the whole life of a collider: adding, being taken over by physics, removal. The sphere
    // is a million up, far from the object, so the query has nothing to find. DestroyNow clears
    // the scene before the next object comes.
    const auto place = [&](auto add) {
        return OwnSecondsOf([&] {
            SceneObject& object = scene.Add("ground");
            add(object);
            Physics::SphereTouches({0, 1e6, 0}, 1);  // takes it over
            object.DestroyNow();
        });
    };
    for (auto _ : state) {
        pieces += place([&](SceneObject& object) {
            object.Add<MeshCollider>([&](MeshCollider& made) { made.mesh = piece.mesh, made.ground = piece.shape; });
        });
        boxes += place([](SceneObject& object) { object.Add<BoxCollider>(); });
    }
    state.counters["ratio"] = pieces / boxes;
    Frame::Reset();
    Physics::Stop();
}
BENCHMARK(terrain_piece_in_place_against_a_box)->Unit(benchmark::kMicrosecond);

static void terrain_low_flight_against_a_high_one(benchmark::State& state) {
    GroundWorld world("Earth");
    Rocket& rocket = world.Launch("First orbit");
    const Double3 east = Double3::Cross(PlaceAt(22, -30), Double3::up).normalized();
    // After the jump to a new height the world first flies 0.3 s uncounted, so the settling in
    // does not weigh on the 100 frames that follow.
    const auto fly = [&](double height) {
        world.Put(rocket, PlaceAt(22, -30), height, east * 300);
        world.FlyInRealTime(0.3);
        double seconds = 0;
        for (int i = 0; i < 100; ++i) {
            seconds += OwnSecondsOf([] { Frame::Run(Clock::stepLength); });
            // Finished between the timed frames, so background work is ready for the next frame
            // but not part of the sum.
            Tasks::FinishWork();
        }
        return seconds;
    };
    double low = 0, high = 0;
    for (auto _ : state) low += fly(350), high += fly(3000);
    state.counters["ratio"] = low / high;
}
BENCHMARK(terrain_low_flight_against_a_high_one)->Unit(benchmark::kMillisecond);

// A second at 10 m/s over grass and trees, with all that a frame does but the drawing itself
static void terrain_meadow_against_bare_ground(benchmark::State& state) {
    const Game game;
    Frame::drawing = true;
    Frame::services.draw = nullptr;
    auto& rocket = dynamic_cast<Rocket&>(*PlayerController::ActivePlayer());
    const auto fly = [&](bool withObjects) {
        DevToggles::groundObjects.value = withObjects;
        const TeleportTarget meadow{
            .planet = rocket.location->planet, .latitude = 0.6, .longitude = -0.8, .surfaceHeight = 20};
        Location place = meadow.GetLocation(TimewarpManager::WorldTime(), 0);
        // Replaces the velocity that came with the location by 10 m/s along the ground, as the
        // cross product is at right angles to the vertical.
        place.vel = Double3::Cross(meadow.SurfaceDirection(), Double3::up).normalized() * 10;
        rocket.physics->SetLocationAndState(place, {}, {}, PhysicsLoadState::Unloaded);
        for (int i = 0; i < 10; ++i) Frame::Run(1 / 60.0);
        // Off only for the counted frames and put back afterwards, so the ten uncounted frames of
        // the next call run with it on again.
        GroundObjectsManager::waitsWithoutWindow = false;
        double seconds = 0;
        for (int i = 0; i < 60; ++i) {
            seconds += OwnSecondsOf([] { Frame::Run(1 / 60.0); });
            Tasks::FinishWork();  // as they do in a sixtieth of a second
        }
        GroundObjectsManager::waitsWithoutWindow = true;
        return seconds;
    };
    double meadow = 1e9, bare = 1e9;  // the least of several: what other programs take is not counted
    for (auto _ : state) meadow = std::min(meadow, fly(true)), bare = std::min(bare, fly(false));
    state.counters["ratio"] = meadow / bare;
    // `meadow` is the time of 60 frames: 0.12 s come out as 2 ms a frame.
    state.counters["ms_a_frame"] = meadow / 60 * 1000;
    // The loop ended with a flight without objects, so one more with them is needed before they
    // can be counted.
    fly(true);
    state.counters["objects"] = GroundObjectsManager::Count();
    GroundObjectsManager::Clear();
}
// A fixed number of rounds, so the least is always taken from ten flights of each kind.
BENCHMARK(terrain_meadow_against_bare_ground)->Unit(benchmark::kMillisecond)->Iterations(10);
