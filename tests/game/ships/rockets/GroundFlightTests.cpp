#include "game/ships/players/DestroyReason.h"
#include "game/ships/rockets/HasControlSwitch.h"
#include "tests/game/ships/GroundWorld.h"

TEST(GroundFlight, GroundIsReadyBeforeALowFlightGetsThere) {
    GroundWorld world("Earth");
    Rocket& rocket = world.Put(world.Launch("First orbit"), PlaceAt(28, 40), 300, {});
    const Double3 east = Double3::Cross(rocket.location->pos, Double3::up).normalized();
    world.Put(rocket, PlaceAt(28, 40), 300, east * 300);
    world.FlyInRealTime(0.5);
    const int before = TerrainColliderManager::builtWithinStep;
    world.FlyInRealTime(4);
    EXPECT_GT(TerrainColliderManager::main->Count(), 0);
    EXPECT_EQ(TerrainColliderManager::builtWithinStep, before);
}

TEST(GroundFlight, ALanderStandsInACraterAndStillDoesAfterAWarp) {
    GroundWorld world("Moon");
    const Double3 crater = PlaceAt(-43.1, 78.6);
    Rocket& rocket = world.Put(world.Launch("First orbit"), crater, 12, crater * -2);
    TerrainColliderManager::main->UpdatePlanet(*world.planetarium.rootPlanet);  // a loaded save took the view here
    world.FlyInRealTime(25);
    EXPECT_LT(rocket.location->vel.magnitude(), 0.3);
    const double height = rocket.location->GetHeightFromTerrain();
    EXPECT_GT(height, 0.3);
    EXPECT_LT(height, 20);
    const Double3 stood = rocket.location->pos;
    rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
    world.time.worldTime += 20000;
    world.Fly(0.1);
    EXPECT_LT(Double3::Distance(rocket.location->ToTargetRelative_Pos(true), stood), 0.5);
    EXPECT_FALSE(rocket.IsMarked());
}

TEST(GroundFlight, WhoStandsOnAPlanetThatNobodyLooksAtStillDoes) {
    GroundWorld world("Moon");
    const Location high{0, &world.earth(), true, PlaceAt(10, 20) * (world.earth().radius + 3000), {}};
    EXPECT_FALSE(ObjectPhysics::IsLanded(high)) << "no ground is there";
    world.earth().resourceLoadState = LoadingState::Unloaded;
    EXPECT_TRUE(ObjectPhysics::IsLanded(high)) << "it may be";
}

TEST(GroundFlight, EveryPartOfAWreckEndsOnTheGround) {
    for (const double speed : {15.0, 60.0, 220.0}) {  // the last one: from 15 km without brakes
        SCOPED_TRACE(speed);
        GroundWorld world("Moon");
        const Double3 crater = PlaceAt(-43.8, 79.3);
        world.Put(world.Launch("First orbit"), crater, 40, crater * -speed);
        world.FlyInRealTime(15);
        for (const Rocket* rocket : WorldSimulation::main->rockets())
            for (const Part* part : rocket->jointGroup.parts) {
                const Double3 place =
                    WorldView::ToPlanet_Pos(part->transform().PointToWorld(Double3(part->centerOfMass)));
                // Solid ground leaves out what is smaller than a few steps.
                const double ground = world.earth().heightGenerator->GetTerrainHeight(place) - 0.5;
                EXPECT_GT(place.magnitude() - world.earth().radius, ground) << part->object().name;
            }
    }
}

TEST(GroundFlight, WhatFallsUnseenEndsOnTheGroundButWhoCanBeFlownWaits) {
    const struct {
        const char* name;
        bool canBeFlown;
        double height;
    } cases[] = {{"debris", false, 3000}, {"a ship", true, 3000}, {"a ship from far up", true, 50000}};
    for (const auto& [name, canBeFlown, height] : cases) {
        SCOPED_TRACE(name);
        GroundWorld world("Moon");
        Rocket& rocket = world.Put(world.Launch("First orbit"), PlaceAt(10, 20), height, {});
        if (!canBeFlown)
            rocket.GetModules<HasControlSwitch>()[0]->object().Get<Part>()->DestroyPart(DestroyReason::Intentional);
        const Ref<Rocket> falling = rocket;
        const double left = rocket.location->Height();
        PlayerController::SetPlayer(nullptr);
        rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
        WorldView::main->SetViewLocation(
            {0, &world.earth(), true, PlaceAt(-10, -160) * (world.earth().radius + 1000), {}});
        for (int i = 0; i < 200 && falling; ++i) {
            world.time.worldTime += 5;  // some 60 or 250 seconds to fall
            Frame::Run(1 / 60.0);
        }
        EXPECT_EQ(bool(falling), canBeFlown);
        if (!falling) continue;
        const double waited = falling->location->Height();
        EXPECT_GT(waited, std::min(left, world.earth().timewarpHeight_Descend) - 1);
        PlayerController::SetPlayer(falling.get());
        world.FlyInRealTime(3);
        EXPECT_TRUE(falling->PhysicsMode());
        EXPECT_LT(falling->location->Height(), waited - 5) << "it falls on";
    }
}
