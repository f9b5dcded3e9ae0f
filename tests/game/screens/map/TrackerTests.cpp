// Vessels chosen from the list of all, and what becomes of the map when they end: Tracker.drive.
#include <fstream>
#include <sstream>

#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"

namespace {
// As if somebody had taken the vessel out of the file by hand
void LoseTarget(const std::filesystem::path& world) {
    // Any failed ASSERT in here only leaves this helper, before the file is rewritten; the test
    // itself goes on.
    std::stringstream text;
    text << std::ifstream(world).rdbuf();
    Json save = ParseJson(text.str());
    // Makes sure that there is a target to lose; otherwise the check after the next start would
    // prove nothing.
    ASSERT_TRUE(save["targetAddress"].is_string());
    save["targetAddress"] = "rocket:99";
    std::ofstream(world) << save;
}
}

TEST(Tracker, LeadsToEveryVesselAndNothingBreaksWhenTheyEnd) {
    const auto data = DrivenRun::Folder("tracker");
    const std::string options = "--scene Game --platform Mobile --size 1280x720";
    const DrivenRun run = DrivenRun::Play(DrivenRun::Read("game/screens/map/Tracker.drive"), data, options);
    ASSERT_EQ(run.exitCode, 0);
    ASSERT_EQ(run.states.size(), 7u);
    const Json &booster = run.states[0], &back = run.states[1], &located = run.states[2], &cleared = run.states[3],
               &target = run.states[4], &targetGone = run.states[5], &split = run.states[6];
    EXPECT_EQ(booster["player"], "Rocket (Debris)");
    EXPECT_EQ(back["player"], "First orbit");
    EXPECT_EQ(back["map"], false);
    EXPECT_EQ(located["player"], "First orbit");
    // Looking at another vessel moves the focus and the selection, while the player keeps the one
    // they fly.
    for (const char* chosen : {"focus", "selected"}) EXPECT_EQ(located[chosen], "Rocket (Debris)") << chosen;
    EXPECT_GT(located["rockets"], 2);
    EXPECT_EQ(cleared["rockets"], 1);

    // One vessel is focus, selection and target at once, so its end has to clear all three. The
    // keys are then missing from the state, not merely empty.
    for (const char* chosen : {"focus", "selected", "target"}) {
        EXPECT_EQ(target[chosen], "First orbit 2") << chosen;
        EXPECT_FALSE(targetGone.contains(chosen)) << chosen;
    }
    EXPECT_EQ(split["rockets"], 2);
    EXPECT_EQ(split["selected"], "node");
    EXPECT_EQ(split["nodes"].size(), 1u);

    // Done between the two runs, so the next one loads a world whose target address should match
    // no vessel. It has to start with the player's own ship and without a target.
    LoseTarget(data / "Saving/Worlds/New World/Game_Persistent.json");
    const DrivenRun next = DrivenRun::Play("until scene Game 60\nwait 0.2\nstate\nquit\n", data, options);
    ASSERT_EQ(next.exitCode, 0);
    EXPECT_EQ(next.states[0]["player"], "First orbit");
    EXPECT_FALSE(next.states[0].contains("target"));
    std::filesystem::remove_all(data);
}
