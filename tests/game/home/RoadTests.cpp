#include <gtest/gtest.h>

#include "tests/SourceFolder.h"
#include "tests/game/app/PlayedGame.h"

// From the first start to a world that is gone again: tests/game/home/Road.drive tells the way.
TEST(Road, LeadsANewPlayerByPointerFromTheTitleIntoTheAirAndBack) {
    const auto data = PlayedGame::Folder("road");
    const PlayedGame played =
        PlayedGame::Play(std::filesystem::path(sourceFolder) / "tests/game/home/Road.drive", data, "--platform Mobile");
    EXPECT_EQ(played.exitCode, 0);
    EXPECT_EQ(played.state["screen"], "Worlds");
    EXPECT_TRUE(std::filesystem::is_directory(data / "Saving/Worlds"));
    for (const auto& left : std::filesystem::directory_iterator(data / "Saving/Worlds"))
        EXPECT_FALSE(left.is_directory()) << left.path();
    std::filesystem::remove_all(data);
}
