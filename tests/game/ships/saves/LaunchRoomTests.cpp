#include "game/ships/saves/LaunchRoom.h"

#include "game/ships/saves/RocketSave.h"
#include "tests/game/ships/ReadyRocket.h"
#include "tests/game/ships/TestWorld.h"

TEST(LaunchRoom, IsAsWideToEachSide) {
    TestWorld world;
    const RocketSave tall(world.Launch("First orbit"));
    for (const Double3& side : {Double3{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}})
        for (const double metres : {10., 40.}) {
            const LaunchRoom room(world.padPosition() + side * metres);
            EXPECT_EQ(room.Holds(tall, world.time.worldTime), metres < 20) << side.x << ", " << side.y;
        }
}

TEST(LaunchRoom, ReachesUpToWhoeverTheRocketWouldMeet) {
    TestWorld world;
    Rocket& ship = world.Launch("First orbit");
    const Double3 up = world.padPosition().normalized();
    for (const double metres : {40., 250., 400.}) {
        ship.physics->SetLocationAndState({0, &world.earth(), true, world.padPosition() + up * metres, {}}, {}, {},
                                          PhysicsLoadState::Unloaded);
        EXPECT_EQ(LaunchRoom(world.padPosition()).Holds(RocketSave(ship), 0), metres < 300) << metres;
    }
}
