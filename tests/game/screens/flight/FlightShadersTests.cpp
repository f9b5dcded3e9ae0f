/*
 * Plays a scripted flight in the real game and compares what it reports about its shaders at eight
 * views. The script asks for a picture and a state at each view, and the states come back in the
 * same order. The first one, on the pad, is the measure for all the others.
 */
#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"

// Compiling takes longer than a frame: it would stand still in the middle of the lift-off.
TEST(FlightShaders, AreAllMadeBeforeThePlayerSeesTheFlight) {
    const auto data = DrivenRun::Folder("shaders");
    // The picture comes first, so that the view has been drawn before its state is told.
    const std::string look = "picture " + (data / "look.png").string() + "\nstate\n";
    const std::string script = "until scene Game 60\nwait 0.5\n" + look +                                //
                               "key Z\nkey Return\nuntil altitude > 40 30\n" + look +                    //
                               "key M\nwait 0.5\n" + look +                                              //
                               "key M\nthrow 0 0 9000 100 2300 -60\nuntil hottest > 1000 10\n" + look +  //
                               "over Moon 10 90 100000\n" + look + "over Moon 10 90 300\n" + look +      //
                               "over Mars 10 90 100000\n" + look + "over Mars 10 90 300\n" + look + "quit\n";
    const DrivenRun flight = DrivenRun::Play(script, data, "--scene Game --size 320x180");
    const char* const views[] = {"pad",       "lift-off",       "map",       "re-entry",
                                 "Moon afar", "low above Moon", "Mars afar", "low above Mars"};
    ASSERT_EQ(flight.exitCode, 0);
    // A script that ended early would leave fewer states than views, and the loop would read past
    // them.
    ASSERT_EQ(flight.states.size(), std::size(views));
    for (std::size_t i = 1; i < std::size(views); ++i)
        EXPECT_EQ(flight.states[i]["shaders"], flight.states.front()["shaders"]) << views[i];
    std::filesystem::remove_all(data);
}
