/*
 * Drops, lands and parks ships over uneven ground and checks where they end when they are flown,
 * warped or left alone. Apart from one test that asks about a bare Location, each launches a ship
 * in a GroundWorld, moves it with Put to a direction from PlaceAt, a height and a velocity, lets
 * time pass and reads height, speed or attitude. Time passes in two ways: Fly, FlyInRealTime and
 * Frame::Run step the world, while adding to worldTime jumps over what lies between. Physics state
 * and player are set before such jumps, as they decide whether a ship falls, waits or stays.
 */
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/rockets/HasControlSwitch.h"
#include "tests/game/ships/GroundWorld.h"
#include "tests/game/ships/HandBuilt.h"

TEST(GroundFlight, GroundIsReadyBeforeALowFlightGetsThere) {
    GroundWorld world("Earth");
    Rocket& rocket = world.Put(world.Launch("First orbit"), PlaceAt(28, 40), 300, {});
    // A cross product with the position is at right angles to it, so the flight starts level.
    const Double3 east = Double3::Cross(rocket.location->pos, Double3::up).normalized();
    world.Put(rocket, PlaceAt(28, 40), 300, east * 300);
    world.FlyInRealTime(0.5);
    // The counter is static, so what was built until now, the first half second included, is the
    // base to compare with.
    const int before = TerrainColliderManager::builtWithinStep;
    world.FlyInRealTime(4);
    // Without any collider the next check would hold for the wrong reason.
    EXPECT_GT(TerrainColliderManager::main->Count(), 0);
    EXPECT_EQ(TerrainColliderManager::builtWithinStep, before);
}

TEST(GroundFlight, ALanderStandsInACraterAndStillDoesAfterAWarp) {
    GroundWorld world("Moon");
    const Double3 crater = PlaceAt(-43.1, 78.6);
    // PlaceAt gives a vector of length one away from the centre, so times -2 it is 2 m/s straight
    // down.
    Rocket& rocket = world.Put(world.Launch("First orbit"), crater, 12, crater * -2);
    TerrainColliderManager::main->UpdatePlanet(*world.planetarium.rootPlanet);  // a loaded save took the view here
    world.FlyInRealTime(25);
    EXPECT_LT(rocket.location->vel.magnitude(), 0.3);
    const double height = rocket.location->GetHeightFromTerrain();
    // Less would mean that it sank in, more than 20 that it hangs or was thrown up again.
    EXPECT_GT(height, 0.3);
    EXPECT_LT(height, 20);
    const Double3 stood = rocket.location->pos;
    // Unloaded first, so that the 20000 seconds pass as one jump and not as steps of physics.
    rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
    world.time.worldTime += 20000;
    world.Fly(0.1);
    EXPECT_LT(Double3::Distance(rocket.location->ToTargetRelative_Pos(true), stood), 0.5);
    EXPECT_FALSE(rocket.IsMarked());
}

TEST(GroundFlight, TheReadyLandersStandOnSteepGround) {  // 20 to 24 degrees
    const struct {
        const char *ship, *ground;
        double latitude, longitude, down, east = 0;  // m/s
    } landings[] = {{"Mars explorer", "Mars", 5, -150.76, 1.2},       {"Mars explorer", "Mars", 5, -70.35, 1.2},
                    {"Mars explorer", "Mars", 5, -11.87, 1.2},        {"Moon lander", "Moon", -33.05, -65.17, 2},
                    {"Moon lander", "Moon", -16.56, -110.39, 2, 0.5}, {"Moon lander", "Moon", 34.30, 66.47, 2, 0.5}};
    for (const auto& [name, ground, latitude, longitude, down, east] : landings) {
        SCOPED_TRACE(testing::Message() << ground << ", " << longitude);
        GroundWorld world(ground);
        const Double3 place = PlaceAt(latitude, longitude);
        Rocket& ship = world.Put(world.Launch(name), place, 9000, {});
        ship.throttle.throttleOn = false;
        // Each trigger has to shorten the list, or this never ends. The last stage stays unfired.
        while (ship.staging->data.stages.size() > 1) {  // down to the lander, its legs out
            ship.staging->TriggerStage();
            world.Fly(0.1);
        }
        world.Fly(4);
        // Normalized, as the cross product is shorter than one wherever the place isn't at right
        // angles to up, and the drift would be too slow. With 2 down and 0.5 east the ship meets
        // the ground at about 2.06 m/s.
        world.Put(ship, place, 5.6, place * -down + Double3::Cross(place, Double3::up).normalized() * east);
        world.FlyInRealTime(12);
        // A slope of 24 degrees leaves 11 for legs that give way unevenly; a ship that fell over
        // would be near 90.
        EXPECT_LT(AngleBetween(ship.GetControlTransform()->transform.up(), ship.location->pos), 35);
    }
}

TEST(GroundFlight, WhoStandsOnAPlanetThatNobodyLooksAtStillDoes) {
    GroundWorld world("Moon");
    // At rest, 3 km above the planet's radius. The same Location gets both answers below, so the
    // planet's load state alone makes the difference.
    const Location high{0, &world.earth(), true, PlaceAt(10, 20) * (world.earth().radius + 3000), {}};
    EXPECT_FALSE(ObjectPhysics::IsLanded(high)) << "no ground is there";
    world.earth().resourceLoadState = LoadingState::Unloaded;
    EXPECT_TRUE(ObjectPhysics::IsLanded(high)) << "it may be";
}

// As on the hall at the launch site
TEST(GroundFlight, WhoStandsOnAHighRoofIsStillThereAfterATimeWarp) {
    GroundWorld world("Moon");
    const Double3 up = PlaceAt(10, 20);
    Rocket& rocket = world.Put(world.Launch("First orbit"), up, 170, {});
    SceneObject& roof = world.scene.Add("roof");
    roof.layer = Layer::TerrainCollider;
    // Turns the thin side of the box to the local vertical, so that its broad face lies level
    // under the ship.
    roof.transform.SetRotation(FromTo(Double3::up, up));
    // The middle of the box is 20 m below the ship, so at about 150 m, and its upper face 1 m
    // higher. Whoever rests above 150 m stands on it.
    roof.Add<TestGround>().place = WorldView::ToPlanet_Pos(rocket.Position() - up * 20);
    roof.Add<BoxCollider>([](BoxCollider& box) { box.size = {20, 2, 20}; });
    world.FlyInRealTime(15);
    const double height = rocket.location->GetHeightFromTerrain();
    // If it missed the roof, the comparison after the warp would say nothing about roofs.
    ASSERT_GT(height, 150);
    rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
    world.time.worldTime += 3600;
    world.FlyInRealTime(3);
    EXPECT_NEAR(rocket.location->GetHeightFromTerrain(), height, 0.1);
}

TEST(GroundFlight, EveryPartOfAWreckEndsOnTheGround) {
    // With the Moon's 1.6 m/s², a fall of 15 km ends at sqrt(2 * 1.6 * 15000), about 219 m/s.
    for (const double speed : {15.0, 60.0, 220.0}) {  // the last one: from 15 km without brakes
        SCOPED_TRACE(speed);
        GroundWorld world("Moon");
        const Double3 crater = PlaceAt(-43.8, 79.3);
        world.Put(world.Launch("First orbit"), crater, 40, crater * -speed);
        world.FlyInRealTime(15);
        // What breaks off flies on as a rocket of its own, so the whole list is searched. Parts
        // that were destroyed are no longer in it and don't count.
        for (const Rocket* rocket : WorldSimulation::main->rockets())
            for (const Part* part : rocket->jointGroup.parts) {
                // The centre of mass, as a part's origin may lie at its edge and dip into the
                // ground while the part rests on it.
                const Double3 place =
                    WorldView::ToPlanet_Pos(part->transform().PointToWorld(Double3(part->centerOfMass)));
                // Solid ground leaves out what is smaller than a few steps.
                const double ground = world.earth().heightGenerator->GetTerrainHeight(place) - 0.5;
                EXPECT_GT(place.magnitude() - world.earth().radius, ground) << part->object().name;
            }
    }
}

TEST(GroundFlight, ASmallPieceOfAWreckMeetsTheGroundHoweverFast) {
    const HandBuilt piece("Thruster_Block");
    // At 400 m/s a frame of 1/60 s covers 6.7 m, so a piece can be above the ground in one frame
    // and well below it in the next.
    for (const double speed : {100, 200, 300, 400}) {
        SCOPED_TRACE(speed);
        GroundWorld world("Moon");
        const Double3 place = PlaceAt(10, 20);
        Rocket& thrown = world.Put(world.Launch(piece), place, 0.7, Double3::Cross(place, Double3::up) * 20);
        world.Fly(0.1);
        const Ref<Rocket> falling = world.Put(thrown, place, 500, place * -speed);
        // Long enough for the slowest: 500 m at 100 m/s take less than 5 seconds.
        world.FlyInRealTime(7);
        // The Ref turns false once the piece is destroyed. Breaking on the ground is as good as
        // lying on it; falling through is not.
        EXPECT_TRUE(!falling || falling->location->GetHeightFromTerrain() > -1);
    }
}

TEST(GroundFlight, WhatFallsUnseenEndsOnTheGroundButWhoCanBeFlownWaits) {
    const struct {
        const char* name;
        bool canBeFlown;
        double height;
        double round = 0;  // over the ground, as a share of a round way there
    } cases[] = {{"debris", false, 3000},
                 {"a ship", true, 3000},
                 {"a ship from far up", true, 50000},
                 {"a ship that would leave the air again", true, 50000, 0.76}};
    for (const auto& [name, canBeFlown, height, round] : cases) {
        SCOPED_TRACE(name);
        GroundWorld world("Moon");
        const Double3 up = PlaceAt(10, 20);
        world.earth().hasAtmosphere = round > 0;
        // The speed of a round orbit at that height, times the share. A share of 0 gives a fall
        // straight down.
        const double speed = round * std::sqrt(world.earth().mass / (world.earth().radius + height));
        Rocket& rocket =
            world.Put(world.Launch("First orbit"), up, height, Double3::Cross(up, Double3::up).normalized() * speed);
        // Without the part that holds its control switch nobody can fly it, which makes it debris.
        if (!canBeFlown)
            rocket.GetModules<HasControlSwitch>()[0]->object().Get<Part>()->DestroyPart(DestroyReason::Intentional);
        // The debris is destroyed on the way, so from here on the Ref is asked and not the plain
        // reference.
        const Ref<Rocket> falling = rocket;
        const double left = rocket.location->Height();
        PlayerController::SetPlayer(nullptr);
        rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
        // The opposite side of the Moon, so that neither a player nor the view keeps the ship
        // loaded.
        WorldView::main->SetViewLocation(
            {0, &world.earth(), true, PlaceAt(-10, -160) * (world.earth().radius + 1000), {}});
        // Up to 1000 seconds, several times the longest fall, in jumps of 5.
        for (int i = 0; i < 200 && falling; ++i) {
            world.time.worldTime += 5;  // some 60 or 250 seconds to fall
            Frame::Run(1 / 60.0);
        }
        EXPECT_EQ(bool(falling), canBeFlown);
        if (!falling) continue;
        EXPECT_TRUE(falling->GetTrajectory().stationary);
        const double waited = falling->location->Height();
        // Who starts below the descend height stays where he was left, who starts above it comes
        // down to it and waits there. With an edge at 5000 m, 3000 stays 3000 and 50000 becomes
        // 5000.
        EXPECT_GT(waited, std::min(left, world.earth().timewarpHeight_Descend) - 1);
        for (int i = 0; i < 5; ++i) world.time.AccelerateTime();  // it ends as he is flown
        PlayerController::SetPlayer(falling.get());
        world.FlyInRealTime(3);
        EXPECT_TRUE(falling->PhysicsMode());
        // Three seconds of free fall at 1.6 m/s² are 7.2 m, so 5 tells a fall from a wait.
        EXPECT_LT(falling->location->Height(), waited - 5) << "it falls on";
    }
}

// Also who hovers, though what is slow and low counts as landed elsewhere
TEST(GroundFlight, WhoIsLeftInTheAirForANeighbourStaysThereUntilHeIsFlownAgain) {
    for (const double speed : {30., 0.}) {
        SCOPED_TRACE(speed);
        GroundWorld world("Moon");
        const Double3 up = PlaceAt(10, 20);
        Rocket& neighbour = world.Put(world.Launch("First orbit"), up, 12, {});
        // Time for the neighbour to come down and stand before the other ship appears above it.
        world.FlyInRealTime(10);
        Rocket& ship = world.Put(world.Launch("First orbit"), up, 80, up * -speed);
        PlayerController::GoOverTo(neighbour);
        const double left = ship.location->Height();
        world.FlyInRealTime(10);
        EXPECT_NEAR(ship.location->Height(), left, 0.1);
        PlayerController::GoOverTo(ship);
        world.FlyInRealTime(1);
        // The speed it was left with comes back, and one second of falling adds 1.6: -30 becomes
        // -31.6, and 0 becomes -1.6.
        EXPECT_NEAR(ship.location->VerticalVelocity(), -speed - 1.6, 0.5);
        EXPECT_TRUE(neighbour.PhysicsMode()) << "who stands needn't wait";
    }
}

TEST(GroundFlight, WhoIsLeftAboveTheAirWaitsThereWhateverLeansOnHim) {
    for (const double edge : {20000, 5000}) {  // as over the Earth, as over the Moon
        SCOPED_TRACE(edge);
        GroundWorld world("Earth");
        // Both edges are tried over the same planet, so nothing but the height differs.
        world.earth().timewarpHeight_Descend = edge;
        const Double3 up = PlaceAt(10, -30);
        const auto fall = [&](const char* who, double height) -> Rocket& {
            Rocket& capsule = world.Launch(HandBuilt("Capsule"));
            capsule.GetModules<CrewModule>().front()->seats.front().SetAstronaut(who, 1);
            return world.Put(capsule, up, height, up * -100);
        };
        Rocket &other = fall("Liam", edge + 80), &own = fall("Amara", edge + 50);
        PlayerController::SetPlayer(&own);
        // Frames are run by hand, as the other capsule has to be noted as carried anew before each
        // of them.
        for (int step = 0; step < 180; ++step) {
            other.NoteCarried();
            Frame::Run(1 / 60.0);
        }
        // In 3 seconds at 100 m/s the flown capsule falls at least 300 m, from 50 above the edge
        // to 250 below. The other would cross it after 0.8 seconds, but has to stop there.
        EXPECT_LT(own.location->Height(), edge - 200);
        EXPECT_NEAR(other.location->Height(), edge, 10);
    }
}
