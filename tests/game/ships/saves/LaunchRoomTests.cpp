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
