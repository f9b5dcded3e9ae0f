/*
 * Prepares a world with a ship in it, lets the game play a script and compares the two states it
 * reports, docked and parted.
 */
#include <fstream>

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "tests/game/app/DrivenRun.h"

TEST(SideDocking, KeysAloneBringANoseToThePortOnAShipsSide) {
    const auto data = DrivenRun::Folder("side-docking"), world = data / "Saving/Worlds/My World";
    std::filesystem::create_directories(world);
    std::ofstream(world / "Blueprint_Persistent.json") << DrivenRun::Read("game/flight/Ferry.json");
    const DrivenRun run =
        DrivenRun::Play(DrivenRun::Read("game/flight/SideDocking.drive"), data, "--scene Game --size 1280x720");
    ASSERT_EQ(run.exitCode, 0);
    ASSERT_EQ(run.states.size(), 2u);
    const Json &docked = run.states[0], &parted = run.states[1];
    // Joined they count as one rocket of 18 parts; after parting 9 remain.
    EXPECT_EQ(docked["parts"], 18);  // of both
    EXPECT_EQ(docked["crew"].size(), 4u);
    EXPECT_EQ(parted["parts"], 9);
    EXPECT_LT(parted["spin"], 0.5);
    // Not reached after a failed ASSERT, so the folder then remains.
    std::filesystem::remove_all(data);
}
