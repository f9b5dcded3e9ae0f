#include <cstdlib>

#include <gtest/gtest.h>

#include "tests/game/screens/flight/SmallWorld.h"

namespace {
int Worlds() {
    const char* asked = std::getenv("SMALL_WORLDS");
    return asked ? std::atoi(asked) : 3;
}
}

// SMALL_WORLDS=100 ./test SmallWorld lives through so many of them.
class SmallWorldTest : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Seed, SmallWorldTest, testing::Range(1, 1 + Worlds()));
TEST_P(SmallWorldTest, KeepsItsBooks) { SmallWorld(GetParam()).Live(); }
