/*
 * Tries the ways of opening a save while a flight is running: a refused save, the steps back in
 * time, quicksaves, and the question about changed ground. The fixture flies one rocket and opens
 * the screen, and the tests then move the world's clock by hand instead of flying for minutes.
 * Quicksaves and revert backups are kept between the steps of a test, so the order of the cases
 * matters where they build on each other. Times read back from the saves tell which flight each
 * one holds.
 */
#include "game/ships/saves/OpeningSaves.h"

#include <gmock/gmock.h>

#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/ships/saves/LaunchedBuild.h"
#include "game/ships/saves/RevertBackups.h"
#include "game/ships/saves/menus/QuicksaveList.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/settings/Settings.h"
#include "tests/game/ships/saves/SavedWorld.h"
#include "tests/game/ships/saves/WorldScreen.h"

// Holds a flying world and a screen to click on. The quality setting is global, so it is set to 0
// on the way in and out; one test leaves 0 behind and could otherwise pass it on to whatever runs
// next.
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
    // Read from the folder at each call, so it also shows rows that were written or deleted a
    // moment ago.
    std::vector<std::string> Quicksaves() { return QuicksaveList().GetOrderedFolder().GetEntries(); }
    SavedWorld world;
    WorldScreen screen{1800, 1000};
};

TEST_F(OpeningSavesTest, ASaveThatCantBeBroughtBackLeavesTheFlightAsItWas) {
    GameSave broken = GameSave::Create();
    // The clock is changed along with the parts. If loading took over the time before it found the
    // rocket broken, the comparison of worldTime below would be off by 1000 seconds.
    broken.worldTime += 1000;
    broken.rocketSaves[0].parts.clear();
    const double time = world.time.worldTime;
    EXPECT_FALSE(OpeningSaves::TryLoadIntoFlight(broken));
    EXPECT_EQ(world.rocket().CustomName(), "Swift");
    EXPECT_TRUE(world.rocket().IsPlayer());
    EXPECT_DOUBLE_EQ(world.time.worldTime, time);
    EXPECT_TRUE(world.saves.SaveRunningWorld({}));
    // The message needs a few frames before its text can be found on the canvas.
    for (int i = 0; i < 3; ++i) Frame::Run(1 / 60.0);
    EXPECT_THAT(Canvas::VisibleTexts(), testing::Contains(testing::HasSubstr("no parts")));
}

// Where the ways back lead is read from what they would load.
TEST_F(OpeningSavesTest, EachWayBackLeadsToTheRocketAndTimeThatItNames) {
    const double start = world.time.worldTime;
    // Stands in for a real launch: it stores the build to go back to, empties the stack of backups
    // so that no step leads back before the launch, and gives the running rocket the name.
    const auto launch = [&](const std::string& name) {
        world.saves.SaveRevertToLaunch(GameSave::Create(), {{.saveName = name}});
        RevertBackups::ClearStack();
        world.rocket().SetCustomName(name);
    };
    // Leaves one backup every 15 seconds, which makes half a minute two steps and three minutes
    // twelve. Seconds should be a multiple of 15, as a remainder is rounded up to a full step.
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
        {"after loading what lies ahead", [&] { fly(45), load("Late"); }, 0, 0, "Heron"},
        {"after loading another try over the same minutes", [&] { load("Early"), fly(180), load("Late"); }, 0, 0,
         "Heron"},
        {"after going back and loading what lay ahead",
         [&] {
             fly(60), QuicksaveList::WriteQuicksave("One"), fly(60), QuicksaveList::WriteQuicksave("Two");
             load("One"), load("Two");
         },
         0, 0, "Heron"},
    };
    for (const auto& [state, getThere, halfAMinute, threeMinutes, launched] : cases) {
        SCOPED_TRACE(state);
        getThere();
        // Both steps are checked against the same rule: a time of 0 in the table means that the
        // step must not be offered, and then nothing is loaded.
        for (const auto& [steps, time] :
             {std::pair(RevertBackups::halfAMinute, halfAMinute), {RevertBackups::threeMinutes, threeMinutes}}) {
            ASSERT_EQ(RevertBackups::CanRevert(steps), time > 0) << steps;
            EXPECT_NEAR(time > 0 ? RevertBackups::TryLoadBackup(steps)->worldTime - start : 0, time, 1);
        }
        ASSERT_EQ(world.saves.CanRevertToLaunch(), !launched.empty());
        // The launched build is only loaded if one is expected. After Early was loaded the rocket
        // is Swift again while the stored launch is Heron's, so that way must be closed.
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
        // Only the world's clock is moved, an hour at a time. The flight left for Other must still
        // be the one in the row, although two more flights are left before Early is opened.
        world.time.worldTime += 3600;                         // the wrong one, in a hurry
        OpeningSaves::TryLoadIntoFlight(GameSave::Create());  // as by a way back
        list.Load("Early");
        // Early was saved at least 3600 seconds before this flight was left, so the margin of 3000
        // proves that the older flight is really there.
        EXPECT_LT(world.time.worldTime, left - 3000);
        EXPECT_EQ(Quicksaves().back(), QuicksaveList::flightLeft);
        list.Load(QuicksaveList::flightLeft);
        EXPECT_DOUBLE_EQ(world.time.worldTime, left);
    }
}

// Whatever rows are opened afterwards, the long flight must stay in some row, while short tries
// may not pile up rows of their own. The flight is recognized by its worldTime, as its row can
// change.
TEST_F(OpeningSavesTest, NoOrderOfLoadingLosesALongFlightAndShortTriesLeaveOneRow) {
    const char* left = QuicksaveList::flightLeft;
    const struct {
        const char* name;
        std::vector<std::pair<std::string, double>> loads;  // and how long each is flown
        // All quicksaves count, Early among them. The next field tells whether the long flight is
        // still in the flightLeft row at the end or has moved to another one.
        std::size_t rows;
        bool staysLast;
        bool crashes = false, othersFly = false;
    } cases[] = {
        {"the wrong row first", {{left, 5}, {"Early", 0}}, 3, true},
        {"the wrong row, and a while later the right one", {{left, 40}, {"Early", 0}}, 4, false},
        {"many short tries", {{"Early", 40}, {"Early", 40}, {"Early", 40}, {"Early", 0}}, 3, false},
        {"long tries that end in a crash",
         {{"Early", 400}, {"Early", 400}, {"Early", 400}, {"Early", 0}},
         3,
         false,
         true},
        {"long tries that end in a crash, but another ship got somewhere",
         {{"Early", 400}, {"Early", 40}, {"Early", 0}},
         4,
         false,
         true,
         true},
        {"back to it, and lost there", {{"Early", 40}, {left, 40}, {"Early", 0}}, 3, false},
    };
    QuicksaveList list;
    // A second ship that can outlive the player's crash. It comes second in the list of rockets,
    // which is how the loop finds it again after each load.
    Rocket& station = world.Launch("First orbit");
    Planet& earth = world.earth();
    const double radius = earth.radius + 300000;
    // On a circular orbit: the speed is the square root of mass over radius, with the planet's
    // mass already holding the gravitational constant, so nothing brings the station down during
    // the test.
    station.physics->SetLocationAndState(
        {world.time.worldTime, &earth, false, {radius, 0, 0}, {0, std::sqrt(earth.mass / radius), 0}}, {}, {},
        PhysicsLoadState::Unloaded);
    PlayerController::SetPlayer(&world.rocket());
    list.Save("Early");
    const double early = world.time.worldTime, own = early + 7200;
    // Reads the clock of a quicksave from its file, without opening it in the world.
    const auto timeOf = [&](const std::string& name) {
        return JsonWrapper::TryLoad<GameSave>(world.session.reference->GetQuicksavePath(name))->worldTime;
    };
    for (const auto& [name, loads, rows, staysLast, crashes, othersFly] : cases) {
        SCOPED_TRACE(name);
        // Session state outlasts a load, so each case resets it. The first load then leaves a
        // flight at early + 3600 after only 60 seconds, which makes sure the flightLeft row exists
        // before a case asks for it.
        world.session.state.isLongFlightLeft = false;
        world.session.state.sinceLoading = 60;
        world.time.worldTime = early + 3600;
        list.Load("Early");
        // From here the flight counts as long: 600 seconds since loading, and a clock of early +
        // 7200 that no other row has.
        world.session.state.sinceLoading = 600;
        world.time.worldTime = own;
        for (const auto& [row, seconds] : loads) {
            list.Load(row);
            // Both clocks are moved together: the time since loading tells a short try from a long
            // one, and the world's time marks the flight in its save.
            world.session.state.sinceLoading += seconds;
            world.time.worldTime += seconds;
            // Looked up anew each time, because loading replaces the rockets. With this entry in
            // its log the other ship has got somewhere, and the try is kept although the player's
            // rocket crashes: four rows and not three.
            if (othersFly) WorldSimulation::main->rockets().at(1)->object().Get<FlightLogs>()->Log_Launch();
            if (crashes) RocketAssembly::DestroyRocket(world.rocket(), DestroyReason::TerrainCollision, Crew::Dies);
        }
        // Times and not names are gathered, since the long flight may lie under any name.
        std::set<double> kept;
        for (const std::string& row : Quicksaves()) kept.insert(timeOf(row));
        EXPECT_TRUE(kept.contains(own));
        EXPECT_EQ(Quicksaves().size(), rows);
        EXPECT_EQ(timeOf(left) == own, staysLast);
        // Early is the ground each case starts from and stays. The names are a copy, so deleting
        // rows does not disturb the loop.
        for (const std::string& row : Quicksaves())
            if (row != "Early") list.Delete(row);
    }
}

TEST_F(OpeningSavesTest, EachAnswerToChangedGroundDoesWhatItSays) {
    // Made at quality 0, so the setting of 2 below is what differs from it.
    const GameSave save = GameSave::Create();
    int opened = 0;
    const auto ask = [&](OpeningSaves::Asking asking) {
        OpeningSaves::CheckHeightmapChange(
            save, [&](HeightmapChangeChoice) { ++opened; }, asking);
    };
    // Nothing has changed yet, so the action must run at once, without a question.
    ask({});
    EXPECT_EQ(opened, 1) << "the same quality";
    Settings::graphicsSettings.terrainTextures = 2;
    ask({.isChangingScene = true, .offersBackup = true});
    screen.Click("Cancel");
    EXPECT_EQ(opened, 1);
    // Three times, so that a backup that replaced the one before would show: the saves must be
    // three, and the count goes from 1 to 4.
    for (int i = 0; i < 3; ++i) {
        ask({.isChangingScene = true, .offersBackup = true});
        screen.Click("Create backup save and continue");
    }
    EXPECT_EQ(opened, 4);
    EXPECT_EQ(Quicksaves().size(), 3u);
    // Without a backup on offer the two remaining answers each open the save once, from 4 to 6.
    // Only the last one touches the setting, putting it back to the 0 of the save.
    ask({.isChangingScene = true});
    screen.Click("Open with conversion");
    EXPECT_EQ(Quicksaves().size(), 3u);
    ask({.isChangingScene = true});
    screen.Click("Revert setting");
    EXPECT_EQ(opened, 6);
    EXPECT_EQ(Settings::graphicsSettings.terrainTextures, 0);
}
