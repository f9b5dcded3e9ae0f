#include <gtest/gtest.h>

#include "tests/game/screens/app/DrivenRun.h"

// From the first start to a world that is gone again: tests/game/screens/home/Road.drive tells the way.
TEST(Road, LeadsANewPlayerByPointerFromTheTitleIntoTheAirAndBack) {
    const auto data = DrivenRun::Folder("road");
    const DrivenRun run =
        DrivenRun::Play(DrivenRun::Read("game/screens/home/Road.drive"), data, "--platform Mobile --size 1280x720");
    EXPECT_EQ(run.exitCode, 0);
    ASSERT_FALSE(run.states.empty());
    EXPECT_EQ(run.states.back()["screen"], "Worlds");
    EXPECT_TRUE(std::filesystem::is_directory(data / "Saving/Worlds"));
    for (const auto& left : std::filesystem::directory_iterator(data / "Saving/Worlds"))
        EXPECT_FALSE(left.is_directory()) << left.path();
    std::filesystem::remove_all(data);
}
