/*
 * Plays a script through the terrain demo at 320x180 and checks the states that the run hands
 * back: how many quads the Moon's ground has, and in which mode it is drawn.
 */
#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"

// tests/game/screens/home/Demo.drive plays it.
TEST(TerrainDemo, ShowsTheMoonAndWhatItsPictureIsMadeOf) {
    const auto data = DrivenRun::Folder("demo");
    std::string script = DrivenRun::Read("game/screens/home/Demo.drive");
    // The picture goes into the run's own folder, which is removed at the end. A script without
    // demo.png would make insert throw.
    script.insert(script.find("demo.png"), data.string() + "/");
    const DrivenRun run = DrivenRun::Play(script, data, "--scene TerrainDemoHome --platform Mobile --size 320x180");
    EXPECT_EQ(run.exitCode, 0);
    ASSERT_EQ(run.states.size(), 4);
    EXPECT_GT(run.states[0]["ground"]["Moon"]["quads"], 100) << "from the start, all that is seen is there";
    EXPECT_EQ(run.states[0]["ground"]["Moon"]["mode"], 0);
    EXPECT_EQ(run.states[1]["ground"]["Moon"]["mode"], 7);
    const int before = run.states[0]["ground"]["Moon"]["quads"], after = run.states[2]["ground"]["Moon"]["quads"];
    EXPECT_GT(after, 100) << "built anew, as the settings now want it";
    EXPECT_LT(after, before);
    EXPECT_EQ(run.states[3]["scene"], "TerrainDemoHome");
    std::filesystem::remove_all(data);
}
