// From 15 km above the Moon down to the slope of a crater, with the real program.
#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"

TEST(MoonLanding, ASavedLanderBrakesAndStandsStillTheNextMorningAndAfterARestart) {
    const auto data = DrivenRun::Folder("moon-landing");
    // Each call starts the program anew on the same folder, so whatever passes from one run to the
    // next has been saved and loaded.
    const auto play = [&](const std::string& script) {
        return DrivenRun::Play("until scene Game 60\nwait 0.2\n" + script + "quit\n", data,
                               "--scene Game --size 1280x720");
    };
    const auto world = data / "Saving/Worlds/My World";
    std::filesystem::create_directories(world);
    std::ofstream(world / "Blueprint_Persistent.json") << DrivenRun::Read("game/space/terrain/Lander.json");
    // This run only puts the lander above the crater and quits. The landing then starts from the
    // saved world.
    ASSERT_EQ(play("over Moon -43.8 79.3 15000\n").exitCode, 0);

    const DrivenRun landing = play(R"(
key Return                      # the engine is ready
until speed > 4 10
tap "retrograde"
land 2                          # fails when it comes down faster
wait 6
state
tap "morning"
until timewarp > 1 5
until timewarp = 1 30
state
)");
    ASSERT_EQ(landing.exitCode, 0);
    const DrivenRun restarted = play("wait 1\nstate\n");
    // States come in the order of the script's "state" lines: after the landing, after the night,
    // and after the restart.
    const Json &landed = landing.states[0], &morning = landing.states[1], &later = restarted.states.at(0);
    EXPECT_GT(morning["worldTime"], landed["worldTime"].get<double>() + 5000);
    // The same limits hold for all three, so a lander that sinks, slides or loses a part in the
    // warp or while loading is noticed.
    for (const Json& state : {landed, morning, later}) {
        EXPECT_EQ(state["parts"], 7);
        EXPECT_LT(state["speed"], 0.01);
        EXPECT_NEAR(state["altitude"], 2.2, 0.5);  // of its middle
        // Compared with the first landing to a centimetre, so the ground below must not change
        // either.
        EXPECT_NEAR(state["groundHeight"], landed["groundHeight"], 0.01);
    }
    std::filesystem::remove_all(data);
}

// At 700 m/s, on the side to which the Moon flies
TEST(MoonFlight, GoesStraightOnWhereTheMoonsReachEnds) {
    const auto data = DrivenRun::Folder("moon-reach"), world = data / "Saving/Worlds/My World";
    std::filesystem::create_directories(world);
    std::ofstream(world / "Blueprint_Persistent.json") << DrivenRun::Read("game/terrain/Lander.json");
    const DrivenRun run = DrivenRun::Play(R"(
until scene Game 60
wait 0.2
over Moon 0 0 3236174
throw 0 0 3236874 -100 0 0
until planet = Earth 10
wait 0.3
state
quit
)",
                                          data, "--scene Game --size 1280x720");
    ASSERT_EQ(run.exitCode, 0);
    // The altitude is that above Earth by now. The 5 km leave room for the frames until the state
    // is written, but not for a jump when the planet changes.
    EXPECT_NEAR(run.states.at(0)["altitude"].get<double>(), 18169e3, 5e3);
    std::filesystem::remove_all(data);
}
