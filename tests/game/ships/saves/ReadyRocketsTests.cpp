#include "game/ships/saves/ReadyRockets.h"

#include <gmock/gmock.h>

#include "game/ships/saves/Blueprints.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "tests/game/ships/saves/SavedWorld.h"

using ReadyRocketsTest = SavesTest;

TEST_F(ReadyRocketsTest, ANewPlayerFindsSixThatFlyAndNoneComesBackOnceDeleted) {
    ReadyRockets::PutOutForNewPlayers();
    EXPECT_THAT(Blueprints::All().GetEntries(),
                testing::ElementsAre("First orbit", "Moon lander", "Mars explorer", "Rover carrier",
                                     "Space station core", "Station visitor"));
    for (const std::string& name : Blueprints::All().GetEntries()) {
        SCOPED_TRACE(name);
        EXPECT_TRUE(Blueprints::IconOf(name).FileExists());
        TestWorld world;
        const auto build = JsonWrapper::TryLoad<BuildSave>(Blueprints::FileOf(name));
        ASSERT_TRUE(build);
        const Rocket& rocket = world.Launch(*build);
        world.Fly(1);
        EXPECT_EQ(rocket.jointGroup.parts.size(), build->parts.size());
        EXPECT_EQ(rocket.staging->data.stages.size(), build->stages->stages.size());
    }
    Blueprints::Delete("Moon lander");
    ReadyRockets::PutOutForNewPlayers();
    EXPECT_FALSE(Blueprints::FileOf("Moon lander").FileExists());
}
