#include "game/ships/saves/OpeningSaves.h"

#include <gmock/gmock.h>

#include "game/ships/saves/LaunchedBuild.h"
#include "game/ships/saves/RevertBackups.h"
#include "game/ships/saves/menus/QuicksaveList.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/settings/Settings.h"
#include "tests/game/ships/saves/SavedWorld.h"
#include "tests/game/ships/saves/WorldScreen.h"

class OpeningSavesTest : public SavesTest {
protected:
    OpeningSavesTest() {
        Settings::graphicsSettings.terrainTextures = 0;
        Frame::Run(1 / 60.0);
        world.Launch("First orbit").SetCustomName("Swift");
        world.Fly(0.1);
        screen.Open(world.scene);
    }
    ~OpeningSavesTest() override { Settings::graphicsSettings.terrainTextures = 0; }
    std::vector<std::string> Quicksaves() { return QuicksaveList().GetOrderedFolder().GetEntries(); }
    SavedWorld world;
    WorldScreen screen{1800, 1000};
};

TEST_F(OpeningSavesTest, ASaveThatCantBeBroughtBackLeavesTheFlightAsItWas) {
    GameSave broken = GameSave::Create();
    broken.worldTime += 1000;
    broken.rocketSaves[0].parts.clear();
    const double time = world.time.worldTime;
    EXPECT_FALSE(OpeningSaves::TryLoadIntoFlight(broken));
    EXPECT_EQ(world.rocket().CustomName(), "Swift");
    EXPECT_TRUE(world.rocket().IsPlayer());
    EXPECT_DOUBLE_EQ(world.time.worldTime, time);
    EXPECT_TRUE(world.saves.SaveRunningWorld({}));
    for (int i = 0; i < 3; ++i) Frame::Run(1 / 60.0);
    EXPECT_THAT(Canvas::VisibleTexts(), testing::Contains(testing::HasSubstr("no parts")));
}

// Where the ways back lead is read from what they would load.
TEST_F(OpeningSavesTest, EachWayBackLeadsToTheRocketAndTimeThatItNames) {
    const double start = world.time.worldTime;
    const auto launch = [&](const std::string& name) {
        world.saves.SaveRevertToLaunch(GameSave::Create(), {{.saveName = name}});
        RevertBackups::ClearStack();
        world.rocket().SetCustomName(name);
    };
    const auto fly = [&](int seconds) {
        for (int i = 0; i < seconds; i += 15) {
            world.time.worldTime += 15;
            world.saves.SaveRunningWorld({.addRevertBackup = true});
        }
    };
    const auto load = [](const char* name) { QuicksaveList().Load(name); };
    const struct {
        const char* state;
        std::function<void()> getThere;
        double halfAMinute, threeMinutes;  // seconds after the first launch; 0: there is no such way
        std::string launched;
    } cases[] = {
        {"in flight", [&] { launch("Swift"), fly(60), QuicksaveList::WriteQuicksave("Early"), fly(180); }, 210, 60,
         "Swift"},
        {"after a restart", [&] { world.session.EnterWorld("Test", true); }, 210, 60, "Swift"},
        {"after loading", [&] { load("Early"); }, 30, 0, "Swift"},
        {"after another launch", [&] { fly(60), launch("Heron"), fly(45), QuicksaveList::WriteQuicksave("Late"); }, 135,
         0, "Heron"},
        {"after loading the other rocket", [&] { load("Early"); }, 0, 0, ""},
        {"after loading what lies ahead", [&] { fly(45), load("Late"); }, 0, 0, ""},
        {"after loading another try over the same minutes", [&] { load("Early"), fly(180), load("Late"); }, 0, 0, ""},
        {"after going back and loading what lay ahead",
         [&] {
             fly(60), QuicksaveList::WriteQuicksave("One"), fly(60), QuicksaveList::WriteQuicksave("Two");
             load("One"), load("Two");
         },
         0, 0, ""},
    };
    for (const auto& [state, getThere, halfAMinute, threeMinutes, launched] : cases) {
        SCOPED_TRACE(state);
        getThere();
        for (const auto& [steps, time] :
             {std::pair(RevertBackups::halfAMinute, halfAMinute), {RevertBackups::threeMinutes, threeMinutes}}) {
            ASSERT_EQ(RevertBackups::CanRevert(steps), time > 0) << steps;
            EXPECT_NEAR(time > 0 ? RevertBackups::TryLoadBackup(steps)->worldTime - start : 0, time, 1);
        }
        ASSERT_EQ(world.saves.CanRevertToLaunch(), !launched.empty());
        EXPECT_EQ(launched.empty() ? "" : world.saves.TryLoadLaunchedBuild()->build.saveName, launched);
    }
}

TEST_F(OpeningSavesTest, TheFlightThatWasLeftForAQuicksaveCanBeLoadedAgain) {
    QuicksaveList list;
    for (const char* name : {"Early", "Other"}) list.Save(name);
    for (int i = 0; i < 2; ++i) {
        world.time.worldTime += 3600;
        const double left = world.time.worldTime;
        list.Load("Other");
        world.time.worldTime += 3600;                         // the wrong one, in a hurry
        OpeningSaves::TryLoadIntoFlight(GameSave::Create());  // as by a way back
        list.Load("Early");
        EXPECT_LT(world.time.worldTime, left - 3000);
        EXPECT_THAT(Quicksaves(), testing::ElementsAre("Other", "Early", QuicksaveList::flightLeft));
        list.Load(QuicksaveList::flightLeft);
        EXPECT_DOUBLE_EQ(world.time.worldTime, left);
    }
}

// "Flight before loading" holds an older flight then, and opening it writes over its file.
TEST_F(OpeningSavesTest, WhoTakesTheWrongRowFirstLosesNoFlight) {
    QuicksaveList list;
    list.Save("Early");
    const double early = world.time.worldTime, older = early + 3600, own = early + 7200;
    const auto timeOf = [&](const std::string& name) {
        return JsonWrapper::TryLoad<GameSave>(world.session.reference->GetQuicksavePath(name))->worldTime;
    };
    for (const double look : {5, 40}) {
        SCOPED_TRACE(look);
        world.session.lookLeft = 0;
        world.time.worldTime = older;
        list.Load("Early");
        world.session.lookLeft = 0;
        world.time.worldTime = own;
        list.Load(QuicksaveList::flightLeft);
        EXPECT_DOUBLE_EQ(world.time.worldTime, older);
        world.session.lookLeft -= look;
        list.Load("Early");
        std::set<double> kept;
        for (const std::string& name : Quicksaves()) kept.insert(timeOf(name));
        EXPECT_THAT(kept, testing::ElementsAre(early, older, own));
        EXPECT_DOUBLE_EQ(timeOf(QuicksaveList::flightLeft), look < 30 ? own : older);
        for (const std::string& name : Quicksaves())
            if (name != "Early") list.Delete(name);
    }
}

TEST_F(OpeningSavesTest, EachAnswerToChangedGroundDoesWhatItSays) {
    const GameSave save = GameSave::Create();
    int opened = 0;
    const auto ask = [&](OpeningSaves::Asking asking) {
        OpeningSaves::CheckHeightmapChange(
            save, [&](HeightmapChangeChoice) { ++opened; }, asking);
    };
    ask({});
    EXPECT_EQ(opened, 1) << "the same quality";
    Settings::graphicsSettings.terrainTextures = 2;
    ask({.isChangingScene = true, .offersBackup = true});
    screen.Click("Cancel");
    EXPECT_EQ(opened, 1);
    for (int i = 0; i < 3; ++i) {
        ask({.isChangingScene = true, .offersBackup = true});
        screen.Click("Create backup save and continue");
    }
    EXPECT_EQ(opened, 4);
    EXPECT_EQ(Quicksaves().size(), 3u);
    ask({.isChangingScene = true});
    screen.Click("Open with conversion");
    EXPECT_EQ(Quicksaves().size(), 3u);
    ask({.isChangingScene = true});
    screen.Click("Revert setting");
    EXPECT_EQ(opened, 6);
    EXPECT_EQ(Settings::graphicsSettings.terrainTextures, 0);
}
