#include <gtest/gtest.h>

#include "tests/game/ships/rockets/Newcomer.h"

TEST(Ascent, ANewcomersKeysBringEachReadyRocketThroughTheThickAir) {
    for (const char* name : readyRockets)
        for (const bool isResumed : {false, true}) {
            SCOPED_TRACE(testing::Message() << name << (isResumed ? ", resumed" : ""));
            TestWorld world(true);
            Newcomer flight(world, name, isResumed);
            flight.ClimbUntil([&] { return flight.height() > 400; }, 60);
            flight.LeanOver(12);
            double spin = 0;
            flight.ClimbUntil(
                [&] {
                    spin = std::max(spin, flight.spin());
                    return flight.height() > 12000;
                },
                200);
            EXPECT_GT(flight.height(), 12000);
            EXPECT_TRUE(flight.isWhole);
            EXPECT_EQ(flight.timesAsked, 0);
            EXPECT_LT(spin, 0.2);
        }
}
