/*
 * Checks what a world's persistent files give back when they are absent, broken or written by
 * another session. Each test makes a SavedWorld, then saves, loads or changes files through it.
 * Entering a world changes which files the session's paths lead to, so the order of EnterWorld and
 * the saves matters.
 */
#include "game/blueprint/BuildSave.h"
#include "tests/game/saves/SavedWorld.h"

using PersistentSavesTest = SavesTest;

TEST_F(PersistentSavesTest, AWorldThatNobodyPlayedHasARocketToFly) {
    SavedWorld world("New", SavedWorld::Begin::OnDisk);
    const auto save = world.saves.TryLoadWorldPersistent(false);
    ASSERT_TRUE(save);
    EXPECT_EQ(save->worldTime, 1003200);
    EXPECT_EQ(save->astronautRegistry.size(), 4u);
    EXPECT_TRUE(save->rocketSaves.empty());
    // Loading the world only makes up a save and writes nothing, whereas loading the build below
    // leaves its file on disk.
    EXPECT_FALSE(world.file().FileExists());
    const auto build = world.saves.TryLoadBuildPersistent();
    ASSERT_TRUE(build);
    EXPECT_EQ(build->parts.size(), 23u);
    EXPECT_TRUE(world.session.reference->GetBlueprintPersistentPath().FileExists());
}

TEST_F(PersistentSavesTest, ABrokenSaveIsNoSaveButStaysOnDisk) {
    SavedWorld world("Broken", SavedWorld::Begin::OnDisk);
    // One text is cut off, one has the wrong type for a field and one is empty.
    for (const char* text : {"{\"worldTime\": 5, ", "{\"worldTime\": \"late\"}", ""}) {
        SCOPED_TRACE(text);
        world.file().WriteText(text);
        EXPECT_FALSE(world.saves.TryLoadWorldPersistent(false));
        EXPECT_EQ(world.file().ReadText(), text);
    }
}

TEST_F(PersistentSavesTest, ABrokenBuildIsSetAside) {
    SavedWorld world("Broken", SavedWorld::Begin::OnDisk);
    world.session.reference->GetBlueprintPersistentPath().WriteText("{\"parts\": [");
    // Still gives a build although the file can't be read; the broken text moves to a file of its
    // own, which the next lines read.
    ASSERT_TRUE(world.saves.TryLoadBuildPersistent());
    const FolderPath folder = world.session.reference->GetFolderPath();
    EXPECT_EQ(folder.GetFile("Blueprint_Persistent broken.json").ReadText(), "{\"parts\": [");
}

TEST_F(PersistentSavesTest, AFlightIsSavedInItsOwnWorldOnly) {
    SavedWorld world("First");
    world.Launch("Orbit");
    ASSERT_TRUE(world.saves.SaveRunningWorld(true, false));
    EXPECT_TRUE(world.session.state.hasPlayers);
    world.session.EnterWorld("Second", true);
    EXPECT_TRUE(world.saves.TryLoadWorldPersistent(false)->rocketSaves.empty());
    // The flight was launched in First, so with Second entered the save is refused and no file
    // appears.
    EXPECT_FALSE(world.saves.SaveRunningWorld(true, false));
    EXPECT_FALSE(world.file().FileExists());
    world.session.EnterWorld("First", true);
    EXPECT_EQ(world.saves.TryLoadWorldPersistent(false)->rocketSaves.size(), 1u);
    EXPECT_TRUE(world.session.state.hasPlayers);
}

TEST_F(PersistentSavesTest, TheWayBackToTheLaunchOutlivesTheSession) {
    SavedWorld world("Launch");
    EXPECT_FALSE(world.saves.CanRevertToLaunch());
    GameSave save = GameSave::Create();
    save.worldTime = 77;
    world.saves.SaveRevertToLaunch(save);
    // Changing the loaded save must not reach the stored one, so 77 is expected below and not 99.
    world.saves.TryLoadRevertToLaunch()->worldTime = 99;  // a copy
    world.session.EnterWorld("Launch", true);
    ASSERT_TRUE(world.saves.CanRevertToLaunch());
    EXPECT_EQ(world.saves.TryLoadRevertToLaunch()->worldTime, 77);
}
