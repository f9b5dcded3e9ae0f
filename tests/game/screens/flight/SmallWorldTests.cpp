#include <cstdlib>

#include <gtest/gtest.h>

#include "tests/game/screens/flight/SmallWorld.h"

// SMALL_WORLDS=100 ./test SmallWorld lives through so many of them.
TEST(SmallWorld, KeepsItsBooks) {
    const char* asked = std::getenv("SMALL_WORLDS");
    const int worlds = asked ? std::atoi(asked) : 1;
    for (int seed = 1; seed <= worlds && !HasFailure(); ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        SmallWorld(seed).Live(14);
    }
}
