/*
 * Flies a scripted launch to orbit, then starts the program again on the same data folder and
 * compares the last states of both runs. The second script only waits and reports, so what it sees
 * must come from the saved flight.
 */
#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"

TEST(FirstFlight, AFewKeysReachAnOrbitThatIsStillThereTomorrow) {
    const auto data = DrivenRun::Folder("first-flight");
    const std::string options = "--scene Game --size 1280x720";
    const DrivenRun today = DrivenRun::Play(DrivenRun::Read("game/screens/app/FirstFlight.drive"), data, options);
    ASSERT_EQ(today.exitCode, 0);
    const Json& flight = today.states.back();
    EXPECT_GT(flight["periapsis"], 20500);  // above the air
    EXPECT_EQ(flight["stages"], 1);

    const DrivenRun tomorrow = DrivenRun::Play("until scene Game 60\nwait 1\nstate\nquit\n", data, options);
    ASSERT_EQ(tomorrow.exitCode, 0);
    const Json& next = tomorrow.states.back();
    // The second run has flown on for a while, so the orbit may differ by up to 50, but the counts
    // and names must be equal.
    for (const char* same : {"periapsis", "apoapsis"}) EXPECT_NEAR(next[same], flight[same], 50) << same;
    for (const char* same : {"parts", "stages", "player", "planet"}) EXPECT_EQ(next[same], flight[same]) << same;
    std::filesystem::remove_all(data);
}
