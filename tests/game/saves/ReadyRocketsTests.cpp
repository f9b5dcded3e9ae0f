/*
 * Checks the blueprints that a new player is given: that they are listed in a fixed order, have
 * thumbnails, and can be loaded, launched and flown. It also checks that a deleted one stays
 * deleted when they are put out again.
 */
#include "game/saves/ReadyRockets.h"

#include <gmock/gmock.h>

#include "game/core/files/JsonWrapper.h"
#include "game/saves/menus/BlueprintList.h"
#include "tests/game/saves/SavedWorld.h"

using ReadyRocketsTest = SavesTest;

TEST_F(ReadyRocketsTest, ANewPlayerFindsSixThatFlyAndNoneComesBackOnceDeleted) {
    ReadyRockets::PutOutForNewPlayers();
    BlueprintList list;
    EXPECT_THAT(list.GetOrderedFolder().GetEntries(),
                testing::ElementsAre("First orbit", "Moon lander", "Mars explorer", "Rover carrier",
                                     "Space station core", "Station visitor"));
    for (const std::string& name : list.GetOrderedFolder().GetEntries()) {
        SCOPED_TRACE(name);
        EXPECT_TRUE(list.GetThumbnailFile(name).FileExists());
        TestWorld world;
        const auto build = JsonWrapper::TryLoad<BuildSave>(BlueprintList::GetBlueprintFile(name));
        ASSERT_TRUE(build);
        const Rocket& rocket = world.Launch(*build);
        world.Fly(1);
        // After a second of flight the part count must still match the blueprint, so nothing has
        // broken off or been left out.
        EXPECT_EQ(rocket.jointGroup.parts.size(), build->parts.size());
        EXPECT_EQ(rocket.staging->data.stages.size(), build->stages->stages.size());
    }
    list.Delete("Moon lander");
    ReadyRockets::PutOutForNewPlayers();
    EXPECT_FALSE(BlueprintList::GetBlueprintFile("Moon lander").FileExists());
}
