/*
 * Checks which rockets a launch room counts as standing in it and which as hanging over it. Both
 * tests turn a launched rocket into a RocketSave and ask the room about that, moving either the
 * room or the rocket.
 */
#include "game/ships/saves/LaunchRoom.h"

#include "game/ships/saves/RocketSave.h"
#include "tests/game/ships/TestWorld.h"

TEST(LaunchRoom, IsAsWideToEachSide) {
    TestWorld world;
    const RocketSave tall(world.Launch("First orbit"));
    for (const Double3& side : {Double3{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}})
        for (const double metres : {10., 40.}) {
            // The rocket stays on its pad and the room is shifted instead. The 20 below only parts
            // the two tried distances, 10 m inside and 40 m outside; it is not the room's exact
            // edge.
            const LaunchRoom room(world.padPosition() + side * metres);
            EXPECT_EQ(room.Holds(tall, world.time.worldTime), metres < 20) << side.x << ", " << side.y;
        }
}

TEST(LaunchRoom, ReachesAsHighAsARocketAndKnowsWhatMayFallOnIt) {
    TestWorld world;
    Rocket& ship = world.Launch("First orbit");
    // The cross product lies flat on the ground at the pad, but its length is that of the pad's
    // distance from the axis and not 1, so it is normalized before use.
    const Double3 pad = world.padPosition(), up = pad.normalized(), aside = Double3::Cross(up, Double3::up);
    const double air = world.earth().timewarpHeight_Descend;
    // The two answers exclude each other here: 40 m up is in the way, 150 m up may fall. Sideways
    // the second reaches past 200 m but not 400, and upwards it ends near the height in `air`, as
    // the cases 100 m to either side of it show.
    const struct {
        double height, aside;
        bool isInTheWay, mayFallOnIt;
    } cases[] = {{40, 0, true, false},     {150, 0, false, true},       {150, 200, false, true},
                 {150, 400, false, false}, {air - 100, 0, false, true}, {air + 100, 0, false, false}};
    const LaunchRoom room(pad);
    for (const auto& [height, side, isInTheWay, mayFallOnIt] : cases) {
        SCOPED_TRACE(std::to_string(height) + " m up, " + std::to_string(side) + " m aside");
        // The location carries time 0, and both questions below are asked for time 0 as well, so
        // the rocket is judged at the very place it is put.
        ship.physics->SetLocationAndState({0, &world.earth(), true, pad + up * height + aside.normalized() * side, {}},
                                          {}, {}, PhysicsLoadState::Unloaded);
        EXPECT_EQ(room.Holds(RocketSave(ship), 0), isInTheWay);
        EXPECT_EQ(room.IsUnder(RocketSave(ship), 0), mayFallOnIt);
    }
}
