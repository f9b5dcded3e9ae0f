/*
 * Lets ReadyRockets::PutOut write blueprints and icons into a fresh saving folder, and looks at
 * what it leaves there. Calling it again has to make up for what could not be written, and renew
 * copies that are still as the game wrote them. What the player changed, deleted or built himself
 * has to stay as it is. To play through several versions, one test swaps the game's content for
 * small folders of its own.
 */
#include "game/ships/saves/ReadyRockets.h"

#include <gmock/gmock.h>

#include "game/ships/saves/Blueprints.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "tests/game/screens/app/DrivenRun.h"
#include "tests/game/ships/ReadyRocket.h"
#include "tests/game/ships/saves/SavedWorld.h"

using ReadyRocketsTest = SavesTest;

TEST_F(ReadyRocketsTest, ANewPlayerFindsSixThatFlyAndNoneComesBackOnceDeleted) {
    ReadyRockets::PutOut();
    EXPECT_THAT(Blueprints::All().GetEntries(),
                testing::ElementsAre("First orbit", "Moon lander", "Mars explorer", "Rover carrier",
                                     "Space station core", "Station visitor"));
    for (const std::string& name : Blueprints::All().GetEntries()) {
        SCOPED_TRACE(name);
        EXPECT_TRUE(Blueprints::IconOf(name).FileExists());
        TestWorld world;
        const auto build = JsonWrapper::TryLoad<BuildSave>(Blueprints::FileOf(name));
        // Ends the test here if the file cannot be read, since the lines below dereference it.
        ASSERT_TRUE(build);
        const Rocket& rocket = world.Launch(*build);
        world.Fly(1);
        // A part that is lost in loading, or breaks off while the world runs, makes this count
        // smaller than the one in the file.
        EXPECT_EQ(rocket.jointGroup.parts.size(), build->parts.size());
        EXPECT_EQ(rocket.staging->data.stages.size(), build->stages->stages.size());
    }
    Blueprints::Delete("Moon lander");
    ReadyRockets::PutOut();
    EXPECT_FALSE(Blueprints::FileOf("Moon lander").FileExists());
}

TEST_F(ReadyRocketsTest, WhereTheDiskStopsThemTheyComeNextTime) {
    const FolderPath icons = StorageRoots::GetBlueprintIconsFolder();
    icons.GetFolder("Moon lander.png").CreateFolder();  // no file can be written there
    ReadyRockets::PutOut();
    // It comes after Moon lander in the order, so the picture that fails there holds back the
    // later rockets too.
    EXPECT_FALSE(Blueprints::FileOf("Station visitor").FileExists());
    icons.DeleteFolder();
    ReadyRockets::PutOut();
    for (const char* name : {"Moon lander", "Station visitor"}) {
        EXPECT_TRUE(Blueprints::FileOf(name).FileExists()) << name;
        EXPECT_TRUE(Blueprints::IconOf(name).FileExists()) << name;
    }
}

TEST_F(ReadyRocketsTest, OnlyThoseThatThePlayerLeftAsTheyCameFollowTheGame) {
    // UseContent changes the content for the whole program, so the real path is kept to be put
    // back after each start.
    const std::filesystem::path game = Files::Content();
    const FolderPath content = StorageRoots::GetSavingFolder().GetFolder("Content");
    // Plays one start of the game with a given version. Each name gets a .json and a .png that
    // hold nothing but the version's name, so reading a file later tells which version it came
    // from.
    const auto start = [&](const std::string& version, std::initializer_list<const char*> names) {
        const FolderPath ready = content.GetFolder("blueprints").CreateFolder();
        ready.GetFile("display_order.json").WriteText("[]");
        for (const std::string name : names)
            for (const char* ending : {".json", ".png"}) ready.GetFile(name + ending).WriteText(version);
        Files::UseContent(content.GetNormalizedPath());
        ReadyRockets::PutOut();
        Files::UseContent(game);
    };
    start("first", {"left", "changed", "deleted"});
    Blueprints::FileOf("changed").WriteText("his");
    // There before the game brings a rocket of that name: the second version finds the name taken
    // and must not write over it.
    Blueprints::FileOf("of the same name").WriteText("his");
    Blueprints::Delete("deleted");
    // Two updates in a row: the copies that the second version wrote must again count as untouched
    // when the third one comes, so what is known about them has to be renewed with each update.
    for (const std::string version : {"second", "third"}) {
        start(version, {"left", "changed", "deleted", "new", "of the same name"});
        EXPECT_EQ(Blueprints::FileOf("left").ReadText(), version);
        EXPECT_EQ(Blueprints::IconOf("left").ReadText(), version);
        EXPECT_EQ(Blueprints::FileOf("new").ReadText(), version);
        EXPECT_EQ(Blueprints::FileOf("changed").ReadText(), "his");
        EXPECT_EQ(Blueprints::FileOf("of the same name").ReadText(), "his");
        EXPECT_FALSE(Blueprints::FileOf("deleted").FileExists());
    }
}

// As the game put it out before it kept a note of that
TEST_F(ReadyRocketsTest, WhoPlayedAnEarlierVersionGetsTheNewRockets) {
    const std::string earlier = DrivenRun::Read("game/ships/saves/EarlierVisitor.json");
    StorageRoots::GetBlueprintsFolder().CreateFolder();
    Blueprints::FileOf("Station visitor").WriteText(earlier);
    // One space more leaves the rocket the same but not the text, so this file counts as changed
    // and must stay, while the exact copy above is replaced by today's rocket.
    Blueprints::FileOf("First orbit").WriteText(earlier + " ");
    ReadyRockets::PutOut();
    EXPECT_TRUE(JsonWrapper::TryLoad<BuildSave>(Blueprints::FileOf("Station visitor"))
                    ->IsSameRocket(ReadyRocket("Station visitor")));
    EXPECT_EQ(Blueprints::FileOf("First orbit").ReadText(), earlier + " ");
    EXPECT_FALSE(Blueprints::FileOf("Moon lander").FileExists()) << "he has deleted it";
}
