/*
 * Runs falls under two settings; an empty result from each is a pass.
 */
#include <gmock/gmock.h>

#include "tests/game/astronauts/Falls.h"

using AstronautFalls = SavesTest;

TEST_F(AstronautFalls, EverybodyGetsUpAgain) {
    EXPECT_THAT(Falls(1).Run(), testing::IsEmpty());
    EXPECT_THAT(Falls(2, 1.62).Run(), testing::IsEmpty());  // on the Moon
}
