// Back to the launch and into the bay, though another rocket lies there by now; and to a quicksave, though all is lost.
#include <unistd.h>

#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"
#include "tests/game/ships/ReadyRocket.h"

namespace {
// The choice is tapped twice because the first tap only opens a question, whose confirming button
// bears the same words.
std::string Revert(const std::string& where) {
    return "tap pause\nwait 0.2\ntap \"Retry flight\"\nwait 0.2\ntap \"" + where + "\"\nwait 0.2\ntap \"" + where +
           "\"\nwait 0.5\n";
}
// Every piece ends in a line break, so they can be joined in any order the scenes allow. Only the
// last one records a state, which counts towards the number the test expects.
const std::string launch = "tap \"Launch Button\"\nwait 0.2\ntap Launch\nuntil scene Game 60\nwait 0.5\n",
                  toBay = "tap pause\nwait 0.2\ntap \"Build new rocket\"\nuntil scene Build 60\nwait 0.3\n",
                  toFlight = "wait 0.2\ntap pause\nwait 0.2\ntap \"Resume flight\"\nuntil scene Game 60\nwait 0.5\n",
                  fromBay = "until scene Build 60\nwait 0.5\nstate\n";
}

TEST(WaysBack, LeadFromALostWorldToItsQuicksave) {
    const auto data = DrivenRun::Folder("lost");
    // The three states are taken before the quicksave, after the rocket is lost and after the
    // quicksave is loaded. The drag comes before the first, so the view has a heading of its own
    // to be compared later. The trip through the space center shows that the quicksave outlasts
    // leaving the lost world.
    const DrivenRun run = DrivenRun::Play(R"(until scene Game 60
wait 0.5
orbit 60
wait 0.2
drag 640 300 240 380 0.5
wait 0.2
state
key F5
wait 0.2
key Return
wait 0.5
throw 0 8 3000 200 0 0
until screen Revert 60
wait 0.2
state
tap Cancel
wait 0.2
tap pause
wait 0.2
tap "Exit to space center"
until scene Hub 60
wait 0.5
tap "Resume flight"
until screen Pause 60
wait 0.2
key Escape
wait 0.2
key F9
wait 0.2
key Return
wait 1
state
quit
)",
                                          data, "--scene Game --size 1280x720");
    EXPECT_EQ(run.exitCode, 0);
    // The lines below index into the states, so a wrong count has to end the test here. The data
    // folder then stays on disk, as the removal at the end is not reached.
    ASSERT_EQ(run.states.size(), 3u);
    EXPECT_FALSE(run.states[1].contains("player"));
    EXPECT_EQ(run.states[2]["player"], "First orbit");
    EXPECT_GT(run.states[2]["altitude"], 50000);
    EXPECT_NEAR(run.states[2]["heading"], run.states[0]["heading"], 2) << "the view is as it was left";
    std::filesystem::remove_all(data);
}

TEST(WaysBack, WaitForWhoHesitates) {
    const auto data = DrivenRun::Folder("hesitant");
    // Each Cancel must lead back to the menu it came from, with the choices still on offer. After
    // the hub, closing the tracker has to bring up the pause menu within 1 second. "Revert 30
    // seconds" is tapped once only, as it asks no question, and flight must follow directly.
    const DrivenRun run = DrivenRun::Play(R"(until scene Game 60
wait 0.5
orbit 60
astronaut Yuki 9 0
wait 0.2
key ]
wait 40
throw 0 8 3000 200 0 0
until screen = Revert 60
wait 0.2
tap "Revert to launch"
wait 0.2
tap Cancel
until screen = Revert 1
tap Cancel
wait 90
tap pause
wait 0.2
tap "Exit to space center"
until scene Hub 60
wait 0.5
tap "Resume flight"
until screen = Tracker 60
wait 0.2
tap Close
until screen = Pause 1
wait 0.2
tap "Retry flight"
wait 0.2
tap "Revert to build"
wait 0.2
tap Cancel
wait 0.2
tap "Revert 30 seconds"
wait 0.5
state
quit
)",
                                          data, "--scene Game --size 1280x720");
    EXPECT_EQ(run.exitCode, 0);
    ASSERT_EQ(run.states.size(), 1u);
    EXPECT_EQ(run.states[0]["player"], "First orbit");
    EXPECT_EQ(run.states[0]["screen"], "Flight");
    std::filesystem::remove_all(data);
}

TEST(WaysBack, BringBackTheRocketThatWasLaunched) {
    // The process id in the name keeps runs at the same time out of each other's folders.
    const std::filesystem::path data =
        std::filesystem::temp_directory_path() / ("zarvo-ways-" + std::to_string(getpid()));
    // The first round reverts to a bay that still holds the launched rocket. The second leaves a
    // lone tank there, then reverts to the launch and on to the bay, recording a state after each.
    const DrivenRun run =
        DrivenRun::Play("until scene Build 60\nwait 0.5\n" + launch + toBay + "tap \"Continue build\"\n" + toFlight +
                            Revert("Revert to build") + fromBay + launch + toBay +
                            "tap \"Start new build\"\nwait 0.2\nplace Short_Tank\n" + toFlight +
                            Revert("Revert to launch") + "state\n" + Revert("Revert to build") + fromBay + "quit\n",
                        data, "--scene Build --size 1280x720");
    const auto blueprints = data / "Saving/Blueprints";
    const std::size_t parts = ReadyRocket("First orbit").parts.size();
    EXPECT_EQ(run.exitCode, 0);
    ASSERT_EQ(run.states.size(), 3u);
    EXPECT_EQ(run.states[0]["build"]["parts"], parts);
    EXPECT_EQ(run.states[0]["screen"], "Build") << "the same rocket: no blueprint";
    EXPECT_EQ(run.states[1]["parts"], parts);
    // The bay held only the tank, so the full count shows that the launched rocket has replaced
    // it. The blueprint file checked next shows that a build was saved along the way.
    EXPECT_EQ(run.states[2]["build"]["parts"], parts);
    EXPECT_TRUE(std::filesystem::exists(blueprints / "Unnamed Blueprint.json"));
    std::filesystem::remove_all(data);
}
