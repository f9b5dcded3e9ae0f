// The orbit rocket, built by hand, flown, and found again in the bay.
#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"

// Runs the real program with a script and judges it by the states it writes out. Both tests share
// the building script and differ in the input, the screen and what comes after. The folder is
// removed in the destructor, so it goes even when an ASSERT leaves the test early.
class BuildOrbit : public testing::Test {
protected:
    const std::filesystem::path data = DrivenRun::Folder("build");
    const std::string build = DrivenRun::Read("game/screens/build/BuildOrbit.drive");
    ~BuildOrbit() override { std::filesystem::remove_all(data); }

    static void ExpectRocket(const Json& state) {
        const std::vector<std::string> stages = {"1 Separator, 1 Parachute", "1 Interstage, 1 Vacuum_Engine",
                                                 "2 Side_Separator", "1 Main_Engine, 2 Booster"};
        // The lists must be equally long before the loop reads both by the same index.
        ASSERT_EQ(state["build"]["stages"].size(), stages.size());
        for (std::size_t i = 0; i < stages.size(); ++i) {  // in whatever order they fire together
            const std::string stage = state["build"]["stages"][i];
            // Compares the characters, whatever their order: "2 Booster, 1 Main_Engine" passes for
            // "1 Main_Engine, 2 Booster".
            EXPECT_TRUE(std::ranges::is_permutation(stage, stages[i])) << stage << ", not " << stages[i];
        }
        EXPECT_EQ(state["build"]["mass"], 38.02);
        EXPECT_EQ(state["build"]["thrust"], 62);
        EXPECT_EQ(state["build"]["ratio"], 1.63);
    }
};

TEST_F(BuildOrbit, ByMouseThenFlownFromTheSecondPadAndTheBayIsAsItWasLeft) {
    std::string flight = DrivenRun::Read("game/screens/app/FirstFlight.drive");
    // Everything from the last "quit" on is cut off, because the program has to go on and return
    // to the bay after the flight.
    flight.resize(flight.rfind("quit"));
    const std::string lean = "hold D 1.6";
    // The text must stand in the flight script exactly like this; if it is not found, replace
    // throws.
    flight.replace(flight.find(lean), lean.size(), "hold D 1.05");  // it is lighter than the ready-made one
    const DrivenRun run = DrivenRun::Play(build + R"(
tap Launch                      # asks for a crew
wait 1
tap "Add Astronaut"
wait 1
tap Assign
wait 0.5
tap Launch
wait 0.2
tap "--- Launchpad B ---"
wait 0.1
tap Launch
)" + flight + R"(
tap pause
wait 0.2
tap "Build new rocket"
until scene Build 60
wait 0.5
tap "Continue build"
wait 0.2
state
quit
)",
                                          data, "--scene Build --platform Mobile --size 1280x720");
    ASSERT_EQ(run.exitCode, 0);
    // In order: the rocket without boosters, the finished one, the flight, and the bay after the
    // return. The checks below rely on these places.
    ASSERT_EQ(run.states.size(), 4u);
    EXPECT_EQ(run.states[0]["build"]["parts"], 21);  // without the boosters
    ExpectRocket(run.states[1]);
    EXPECT_GT(run.states[2]["periapsis"], 20500);
    // The whole build is compared, not just the values that ExpectRocket looks at.
    EXPECT_EQ(run.states[3]["build"], run.states[1]["build"]);
}

TEST_F(BuildOrbit, ByTouchOnAnUprightScreen) {
    // The same building script as with the mouse, after a first line that switches to the finger.
    // The last state is the finished rocket.
    const DrivenRun run =
        DrivenRun::Play("finger\n" + build + "quit\n", data, "--scene Build --platform Mobile --size 720x1280");
    ASSERT_EQ(run.exitCode, 0);
    ExpectRocket(run.states.back());
}
