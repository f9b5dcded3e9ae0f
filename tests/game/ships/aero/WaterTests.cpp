/*
 * Checks floating, from the wet volume of a single cube up to whole craft at sea. The first test
 * gives box meshes to WaterCollider and compares volume and centre with numbers worked out by
 * hand. The others put craft or an astronaut into a world whose ground has been replaced by a sea,
 * let time pass and look at what broke, came to rest or counts as landed. The tests on SavedWater
 * use the saves fixture, and one of them leaves its world and comes back to it.
 */
#include "game/ships/aero/water/PartWater.h"

#include "game/ships/logbook/FlightLogs.h"
#include "tests/game/ships/aero/SeaWorld.h"
#include "tests/game/ships/astronauts/Outside.h"
#include "tests/game/ships/saves/SavedWorld.h"

TEST(WaterCollider, ACubeDisplacesWhatLiesBelowTheSurface) {
    const TestWorld::Fresh fresh;
    Scene& scene = Scenes::New("Test");
    // With the surface 0.4 above the middle, a unit cube is wet from -0.5 to 0.4, which makes a
    // volume of 0.9 centred at -0.05. The stretched one has 2 * 3 * 4 = 24, of which half is wet,
    // centred a quarter of its height of 3 below the middle. On its edge, the wet half is a
    // triangle 0.707 deep, whose centroid lies a third of that below the surface. A mirrored cube
    // must not yield a negative volume, although its scale turns the faces inside out.
    const struct {
        const char* name;
        Double3 scale;
        double height, turn;  // of the water over the middle, and of the cube about its x axis
        float volume;
        double centre;  // of what is wet, above the cube's own
    } cases[] = {{"dry", {1, 1, 1}, -0.6, 0, 0, 0},
                 {"half under", {1, 1, 1}, 0, 0, 0.5f, -0.25},
                 {"just the top is dry", {1, 1, 1}, 0.4, 0, 0.9f, -0.05},
                 {"under", {1, 1, 1}, 2, 0, 1, 0},
                 {"stretched", {2, 3, 4}, 0, 0, 12, -0.75},
                 {"mirrored", {-1, 1, 1}, 0, 0, 0.5f, -0.25},
                 {"on its edge", {1, 1, 1}, 0, 45, 0.5f, -std::sqrt(0.5) / 3},
                 {"up to the brim", {1, 1, 1}, 0.5, 0, 1, 0}};
    for (const auto& [name, scale, height, turn, volume, centre] : cases) {
        SCOPED_TRACE(name);
        SceneObject& cube = scene.Add("cube");
        cube.transform.SetLocalScale(scale);
        // Away from the origin, so that a result in the cube's own coordinates would not pass.
        cube.transform.SetPosition({5, 7, 9});
        cube.transform.SetLocalRotation(FromEuler({turn, 0, 0}));
        const WaterCollider water({cube, PartColliderUtility::CreateBoxMesh(cube.Add<BoxCollider>())});
        const auto wet = water.ComputeSubmersion({{0, 7 + height, 0}, Double3::up});
        EXPECT_NEAR(wet.volume, volume, 1e-4);
        // Nothing wet has no centre to compare.
        if (wet.volume == 0) continue;
        EXPECT_NEAR(wet.centre.y, 7 + centre, 1e-3);
    }
}

TEST(Water, WhatFallsInFloatsOrBreaks) {
    const struct {
        const char* part;
        double speed, lean;  // m/s, degrees
        bool breaks;
    } cases[] = {{"Capsule", 5, 0, false},     {"Capsule", 25, 150, false},  {"Capsule", 50, 0, true},
                 {"RCS_Tank", 25, 90, false},  {"Long_Tank", 10, 30, false}, {"Long_Tank", 45, 90, true},
                 {"Heat_Shield", 28, 0, false}};
    for (const auto& [part, speed, lean, breaks] : cases) {
        SCOPED_TRACE(std::string(part) + " at " + std::to_string(speed));
        SeaWorld world;
        Ref<Rocket> rocket = Drop(world, part, speed, lean);
        double fastestAfter = 0;
        // The condition comes true only when the rocket is gone. One that holds is watched for the
        // full 60 seconds, while its fastest rise after the splash is noted.
        world.FlyUntil(
            [&] {
                if (!rocket) return true;
                const Double3 up = rocket->location->pos.normalized();
                if (rocket->hasSplashedIntoWater)
                    fastestAfter = std::max(fastestAfter, Double3::Dot(rocket->location->vel, up));
                return false;
            },
            60);
        // This has to be an ASSERT, because the lines below use the rocket.
        ASSERT_EQ(!rocket, breaks);
        if (breaks) continue;
        EXPECT_TRUE(rocket->hasSplashedIntoWater);
        // The water may throw it up at little more than a quarter of its speed of impact: for 25
        // m/s the limit is 9.25 m/s.
        EXPECT_LT(fastestAfter, 3 + speed / 4) << "flung out";
        EXPECT_LT(rocket->rb->velocity().magnitude(), 0.1);
        EXPECT_LT(rocket->rb->angularVelocity().magnitude(), 0.2);
        // The seabed lies at -300 m, so a ship that sank and now rests there fails here, although
        // it is still.
        EXPECT_GT(rocket->location->Height(), -5);
    }
}

TEST(Water, ACapsuleRightsItself) {
    SeaWorld world;
    Rocket& capsule = Drop(world, "Capsule", 8, 170);
    world.Fly(15);
    // Dropped almost upside down, at 170 degrees, it must end within about 18 degrees of upright.
    EXPECT_GT(Double3::Dot(capsule.partHolder->transform.up(), capsule.location->pos.normalized()), 0.95);
}

// It bobs for a long time, but nobody wants to wait for that.
TEST(Water, TimeRunsFastForWhoeverIsAfloat) {
    SeaWorld world;
    // Both limits lie far above the capsule, so that height alone cannot be what allows the faster
    // time.
    world.earth().timewarpHeight_Ascend = world.earth().timewarpHeight_Descend = 20000;
    Rocket& capsule = Drop(world, "Capsule", 8, 0);
    world.Fly(1);
    world.time.AccelerateTime();
    EXPECT_TRUE(world.time.realtimePhysics) << "still falling";
    world.time.StopTimewarp(false);
    world.Fly(12);
    world.time.AccelerateTime();
    EXPECT_FALSE(world.time.realtimePhysics);
    world.Fly(10);
    world.time.StopTimewarp(false);
    world.Fly(10);
    // Back from the fast time, physics gets ten seconds in which a capsule set down too high, too
    // deep or too fast would show it.
    EXPECT_NEAR(capsule.location->Height(), 0, 2);
    EXPECT_LT(capsule.rb->velocity().magnitude(), 0.5);
}

// The ready-made rocket is too heavy at its foot to swim upright.
TEST(Water, AWholeRocketSwimsAndStaysWhole) {
    SeaWorld world;
    Rocket& rocket = Drop(world, world.Launch("First orbit"), 5, 10);
    const std::size_t parts = rocket.jointGroup.parts.size();
    world.Fly(120);
    EXPECT_EQ(rocket.jointGroup.parts.size(), parts);
    EXPECT_TRUE(rocket.hasSplashedIntoWater);
    EXPECT_LT(rocket.rb->velocity().magnitude(), 0.2);
    EXPECT_LT(rocket.rb->angularVelocity().magnitude(), 0.1);
}

using SavedWater = SavesTest;

TEST_F(SavedWater, AnAstronautDiesOfAHardSplashOnly) {
    // Only the first pair names its type, from which the list takes the type of the others.
    for (const auto& [speed, lives] : {std::pair(8, true), {12, true}, {17, false}}) {
        SCOPED_TRACE(speed);
        Outside world;
        MakeSea(world);
        Astronaut_EVA& astronaut = world.PutOnGround(3);
        astronaut.SetVelocity({0, 0, double(speed)});
        world.Fly(1);
        EXPECT_TRUE(astronaut.hasSplashedIntoWater);
        EXPECT_EQ(astronaut.IsAlive(), lives);
    }
}

// Though it still bobs
TEST_F(SavedWater, WhoeverCanBeRecoveredFromTheSeaCountsAsLanded) {
    SavedWorld world;
    MakeSea(world);
    Rocket& capsule = Drop(world, "Capsule", 8, 0);
    FlightLogs& logs = *capsule.object().Get<FlightLogs>();
    // Moves its place up by a thousandth of the distance from the planet's middle before the first
    // record. The logs thus begin with a ship that is not landed, and the later "landed" is a real
    // change.
    capsule.location->pos *= 1.001;  // it comes from far up
    logs.Record();
    ASSERT_FALSE(logs.GetTrackerState().landed);
    world.Fly(15);
    EXPECT_TRUE(capsule.IsRecoverable(false));
    EXPECT_TRUE(logs.GetTrackerState().landed);
}

TEST_F(SavedWater, WhoQuitsAfloatIsAfloatAgain) {
    std::optional<SavedWorld> world(std::in_place);
    MakeSea(*world);
    Drop(*world, "Capsule", 5, 0);
    world->Fly(30);
    const double height = world->rocket().location->Height();
    Frame::AskToQuit();
    world.reset(), world.emplace();
    // The new world begins with its usual ground, so the sea has to be made again before any time
    // passes.
    MakeSea(*world);
    world->Fly(10);
    Rocket& capsule = world->rocket();
    EXPECT_TRUE(capsule.hasSplashedIntoWater);
    EXPECT_NEAR(capsule.location->Height(), height, 0.1);
    EXPECT_LT(capsule.rb->velocity().magnitude(), 0.03);
}
