/*
 * Plays a scripted flight on a prepared world in a run of its own and reads from its last state
 * whether two ships have become one.
 */
#include <fstream>

#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"

TEST(SideDocking, KeysAloneBringANoseToThePortOnAShipsSide) {
    const auto data = DrivenRun::Folder("side-docking"), world = data / "Saving/Worlds/My World";
    std::filesystem::create_directories(world);
    std::ofstream(world / "Blueprint_Persistent.json") << DrivenRun::Read("game/screens/flight/Ferry.json");
    const DrivenRun run =
        DrivenRun::Play(DrivenRun::Read("game/screens/flight/SideDocking.drive"), data, "--scene Game --size 1280x720");
    ASSERT_EQ(run.exitCode, 0);
    EXPECT_EQ(run.states.back()["parts"], 18);  // of both
    // A failed ASSERT leaves earlier, so the folder then stays.
    std::filesystem::remove_all(data);
}
