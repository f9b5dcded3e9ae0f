/*
 * Follows the files that a world keeps between sessions: its flight, its blueprint, its state and
 * the way back to the launch. Tests write or spoil a file, leave or enter the world, and look at
 * both what is loaded and what is left on disk. A broken file must not be lost: it stays in its
 * place, or a copy is set aside before something new takes that place. A file that cannot be read
 * at all is handled apart, since its content may still be good.
 */
#include <gmock/gmock.h>

#include "game/ships/blueprint/BuildSave.h"
#include "game/ships/saves/LaunchedBuild.h"
#include "game/ships/saves/RevertBackups.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "tests/engine/files/RefusedFile.h"
#include "tests/game/ships/ReadyRocket.h"
#include "tests/game/ships/saves/SavedWorld.h"
#include "tests/game/ships/saves/WorldScreen.h"

using PersistentSavesTest = SavesTest;

TEST_F(PersistentSavesTest, AWorldThatNobodyPlayedHasARocketToFly) {
    SavedWorld world("New", SavedWorld::Begin::OnDisk);
    const auto save = world.saves.TryLoadWorldPersistent(false);
    ASSERT_TRUE(save);
    EXPECT_EQ(save->worldTime, 1003200);
    EXPECT_EQ(save->astronautRegistry.size(), 4u);
    EXPECT_TRUE(save->rocketSaves.empty());
    // Asking for the flight of a new world writes nothing, whereas asking for its build leaves a
    // blueprint file, as the end of the test shows.
    EXPECT_FALSE(world.file().FileExists());
    const auto build = world.saves.TryLoadBuildPersistent();
    ASSERT_TRUE(build);
    EXPECT_TRUE(build->IsSameRocket(ReadyRocket("First orbit")));
    // A reference into the build itself, so the changes below reach the comparison: seats and door
    // times must not make it another rocket.
    auto& cabin = *build->parts.front().d;
    cabin["seat0_Astronaut"] = "Amara", cabin["time"] = cabin["targetTime"] = "1";
    EXPECT_TRUE(build->IsSameRocket(ReadyRocket("First orbit"))) << "whoever looked in through the open door";
    EXPECT_TRUE(world.session.reference->GetBlueprintPersistentPath().FileExists());
}

TEST_F(PersistentSavesTest, ABrokenSaveIsNoSaveButStaysOnDisk) {
    SavedWorld world("Broken");
    world.Launch("First orbit");
    ASSERT_TRUE(world.saves.SaveRunningWorld({}));
    const std::string whole = world.file().ReadText();
    const struct {
        // Several replacements end in "x": so that the old value gets a harmless key and the text
        // is still valid JSON. Then it is the check of the content that has to object, not the
        // parser. Renaming angularVelocity to rotation gives a rocket two keys of that name.
        const char *name, *from, *to, *reason;  // the first text there becomes the second
    } cases[] = {
        {"no rockets", "\"rocketSaves\"", "\"rocketSave\"", "\"rocketSaves\" is missing"},
        {"no clock", "\"worldTime\"", "\"worldtime\"", "\"worldTime\" is missing"},
        {"no joints", "\"joints\"", "\"joint\"", "rocketSaves[0]: \"joints\" is missing"},
        {"no place", "\"location\"", "\"Location\"", "rocketSaves[0]: \"location\" is missing"},
        {"half a place", "\"position\"", "\"psition\"", "\"position\" is missing"},
        {"a key twice", "\"angularVelocity\"", "\"rotation\"", "rocketSaves[0]: \"rotation\" stands there twice"},
        {"a turn to nowhere", "\"rotation\":\"", "\"rotation\":\"nan,0,0,", "is no number"},
        {"a word for a number", "\"worldTime\":", "\"worldTime\":\"late\",\"x\":", "a number is wanted"},
        {"the end of time", "\"worldTime\":", "\"worldTime\":1e300,\"x\":", "there is no such time"},
        {"a part in the distance", "\"p\":\"", "\"p\":\"0,99999,0\",\"x\":\"", "more than a kilometre"},
        {"inside the planet", "\"position\":\"", "\"position\":\"\",\"x\":\"", "lies inside Earth"},
        {"too fast", "\"velocity\":\"", "\"velocity\":\"1e300,0,0\",\"x\":\"", "nothing flies so fast"},
        {"a wild spin", "\"angularVelocity\":\"", "\"angularVelocity\":\"0,1e30,0\",\"x\":\"", "nothing turns so fast"},
        {"an unknown planet", "\"planet\":\"", "\"planet\":\"Far ", "There is no planet called Far Earth"},
        {"cut in half", "\"joints\":", "\"joints\":\n", "line 2"},
    };
    for (const auto& [name, from, to, reason] : cases) {
        SCOPED_TRACE(name);
        std::string text = whole;
        const auto place = text.find(from);
        // If the wording of the save ever changes, the case must fail here and not go on with an
        // unspoiled file.
        ASSERT_NE(place, std::string::npos);
        text.replace(place, std::string_view(from).size(), to);
        // Only the last case brings in a line break. The text is cut nine characters after it, so
        // the fault lies in the second line, and the message has to name that line.
        if (text.find('\n') != std::string::npos) text.resize(text.find('\n') + 10);
        world.file().WriteText(text);
        std::string logged;
        const int listener = Log::Listen([&](const LogLine& line) { logged += line.text; });
        // The world is left between writing and loading, since the load must judge this text and
        // not that of the case before.
        world.saves.OnWorldExit();
        EXPECT_FALSE(world.saves.TryLoadWorldPersistent(false));
        Log::StopListening(listener);
        EXPECT_THAT(logged, testing::HasSubstr(reason));
        // No older flight was backed up in this world, so there is nothing to go on from, and the
        // broken file has to stay as it is.
        EXPECT_EQ(world.file().ReadText(), text);
    }
}

TEST_F(PersistentSavesTest, ARocketThatListsAPartAgainAndAgainIsBroken) {
    SavedWorld world("Crowded");
    world.Launch("First orbit");
    GameSave crowd = GameSave::Create();
    // The first part is copied 200 times from within the list it is added to, which insert allows
    // even when the list has to grow.
    crowd.rocketSaves[0].parts.insert(crowd.rocketSaves[0].parts.end(), 200, crowd.rocketSaves[0].parts[0]);
    EXPECT_THROW(crowd.Check(), std::runtime_error);
}

TEST_F(PersistentSavesTest, AfterABrokenSaveTheFlightGoesOnFromTheOneBefore) {
    SavedWorld world("Damaged");
    GameSave save = GameSave::Create();
    // The later backup, at 30, must win over the one at 15.
    for (const double time : {15, 30}) {
        save.worldTime = time;
        RevertBackups::SaveBackup(std::make_shared<const GameSave>(save));
    }
    world.file().WriteText("{\"rocketSaves\": [");
    // Leaving first makes the next load start from the disk. Here that finds a list that is never
    // closed and falls back on the backup.
    world.saves.OnWorldExit();
    EXPECT_EQ(world.saves.TryLoadWorldPersistent(false)->worldTime, 30);
    EXPECT_EQ(world.saves.TakeNameOfBrokenFlight(), "Game_Persistent broken.json");
    // Nothing is written by hand this time: 30 must come back from what the first recovery left
    // behind.
    world.saves.OnWorldExit();
    EXPECT_EQ(world.saves.TryLoadWorldPersistent(false)->worldTime, 30) << "it is the save now";
    world.file().DeleteFile();
    world.saves.OnWorldExit();
    EXPECT_EQ(world.saves.TryLoadWorldPersistent(false)->worldTime, 30) << "gone is no better than broken";
}

TEST_F(PersistentSavesTest, WhatTheDiskRefusesStaysInItsPlace) {
    SavedWorld world("Refused");
    // There is a flight to fall back on, so refusing to load below is a decision and not for want
    // of a backup.
    RevertBackups::SaveBackup(std::make_shared<const GameSave>(GameSave::Create()));
    const WorldFolder& folder = *world.session.reference;
    const FilePath files[] = {folder.GetGamePersistentPath(), folder.GetBlueprintPersistentPath(),
                              folder.GetWorldStatePath(), folder.GetCheatsStatePath()};
    for (const FilePath& file : files) RefuseFile(file.ToPathString());
    world.saves.OnWorldExit();
    EXPECT_FALSE(world.saves.TryLoadWorldPersistent(false)) << "an older flight is no answer: this one may be whole";
    EXPECT_THROW(world.saves.TryLoadBuildPersistent(), std::runtime_error);
    WorldScreen::Open(world.scene);  // the player reads why
    world.roster.LoadPersistentState_ForBuild();
    // With the file gone, a registry written by mistake would succeed and leave a new file. The
    // roster was read while the flight was refused, so it has nothing to save.
    files[0].DeleteFile();
    EXPECT_FALSE(world.roster.SaveRegistry()) << "it would be an empty one";
    RefuseFile(files[0].ToPathString());
    // The world's state is among the refused files. Entering must fail as a whole and not leave
    // the session half inside.
    EXPECT_THROW(world.session.EnterWorld("Refused", true), std::runtime_error);
    EXPECT_FALSE(world.session.IsInsideWorld());
    // Still refused means that none of the calls above replaced or deleted a file.
    for (const FilePath& file : files) EXPECT_TRUE(IsRefused(file.ToPathString())) << file.GetFileName();
}

TEST_F(PersistentSavesTest, WhatIsWrittenAgainSoonIsSetAsideWhenItIsBroken) {
    // Neither function captures anything, so both turn into the plain function pointer that the
    // table holds.
    const auto build = [](const WorldFolder& world) { return world.GetBlueprintPersistentPath(); };
    const auto state = [](const WorldFolder& world) { return world.GetWorldStatePath(); };
    const struct {
        FilePath (*file)(const WorldFolder&);
        const char *text, *copy;
    } cases[] = {
        {build, "{\"parts\": [", "Blueprint_Persistent broken.json"},
        {build, R"({"parts": [{"n": "Tank"}], "nodes": ["999,N:0,N:0"]})", "Blueprint_Persistent broken 1.json"},
        {state, R"({"playtimeSeconds": "9000"})", "WorldState broken.json"},
    };
    SavedWorld world("Broken", SavedWorld::Begin::OnDisk);
    for (const auto& [file, text, copy] : cases) {
        SCOPED_TRACE(text);
        file(*world.session.reference).WriteText(text);
        world.session.EnterWorld("Broken", true);
        EXPECT_TRUE(world.saves.TryLoadBuildPersistent());
        // This write would destroy the third case's text for good if entering the world had not
        // put a copy aside.
        world.session.reference->SaveWorldState(world.session.state);
        EXPECT_EQ(world.session.reference->GetFolderPath().GetFile(copy).ReadText(), text);
    }
}

TEST_F(PersistentSavesTest, ARocketThatIsListedAgainAndAgainComesBackOnce) {
    std::optional<SavedWorld> world(std::in_place, "Crowd");
    world->Launch("First orbit");
    GameSave save = GameSave::Create();
    // Makes 30 equal entries, 0 to 29. The two below are copies as well, but one is moved by 50
    // and one has another branch, so three different rockets remain.
    for (int i = 0; i < 29; ++i) save.rocketSaves.push_back(save.rocketSaves[0]);
    save.rocketSaves.emplace_back(save.rocketSaves[0]).location.position.y += 50;
    save.rocketSaves.emplace_back(save.rocketSaves[0]).branch += 1;  // another ship, in the very same place
    // Entry 17 is one of those that are dropped, so the player has to end up in the one that stays
    // for all 30.
    save.playerAddress = "rocket:17";
    JsonWrapper::Save(world->file(), save, false);
    const std::string before = world->file().ReadText();
    world.reset(), world.emplace("Crowd");
    EXPECT_EQ(WorldSimulation::main->rockets().size(), 3u);
    EXPECT_TRUE(world->rocket().IsPlayer());
    // The flight loads, yet it no longer matches its file, so the file as it was is kept next to
    // it.
    EXPECT_EQ(world->session.reference->GetFolderPath().GetFile("Game_Persistent broken.json").ReadText(), before);
}

TEST_F(PersistentSavesTest, AFlightIsSavedInItsOwnWorldOnly) {
    SavedWorld world("First");
    world.Launch("First orbit");
    ASSERT_TRUE(world.saves.SaveRunningWorld({.keep = true}));
    EXPECT_TRUE(world.session.state.hasPlayers);
    // The rocket from First is still flying while the session is already in Second. Saving now
    // would put it into the wrong world, so it must be refused, even with keep.
    world.session.EnterWorld("Second", true);
    EXPECT_TRUE(world.saves.TryLoadWorldPersistent(false)->rocketSaves.empty());
    EXPECT_FALSE(world.saves.SaveRunningWorld({.keep = true}));
    EXPECT_FALSE(world.file().FileExists());
    world.session.EnterWorld("First", true);
    EXPECT_EQ(world.saves.TryLoadWorldPersistent(false)->rocketSaves.size(), 1u);
    // Whether a world has players is part of its own state, and it is read back on entering.
    EXPECT_TRUE(world.session.state.hasPlayers);
}

TEST_F(PersistentSavesTest, TheWayBackToTheLaunchOutlivesTheSession) {
    SavedWorld world("Launch");
    EXPECT_FALSE(world.saves.CanRevertToLaunch());
    GameSave save = GameSave::Create();
    save.worldTime = 77;
    world.saves.SaveRevertToLaunch(save, {{.saveName = "Swift"}, LaunchLocationId::Runway_1});
    // Changes only what the call returned. The 77 expected below shows that the stored save is not
    // touched by it.
    world.saves.TryLoadRevertToLaunch()->worldTime = 99;  // a copy
    // Entering the world again stands for a new session, so what follows has to come from its
    // folder.
    world.session.EnterWorld("Launch", true);
    ASSERT_TRUE(world.saves.CanRevertToLaunch());
    EXPECT_EQ(world.saves.TryLoadRevertToLaunch()->worldTime, 77);
    const auto launched = world.saves.TryLoadLaunchedBuild();
    EXPECT_EQ(launched->build.saveName, "Swift");
    EXPECT_EQ(launched->launchLocationId, LaunchLocationId::Runway_1);
}
