/*
 * Fills the stack of revert backups of a world on disk and walks back through it. Backups are
 * counted from the newest, which is 0, and a pointer file in the same folder tells where the
 * newest is. Without a readable pointer nothing can be reached until another backup is saved.
 */
#include "game/ships/saves/RevertBackups.h"

#include "tests/game/ships/saves/SavedWorld.h"

using RevertBackupsTest = SavesTest;

namespace {
// Gives each backup a worldTime one higher than the last, so that a loaded one can be told by its
// time.
void Push(int count, double from = 1) {
    for (int i = 0; i < count; ++i) {
        auto save = std::make_shared<GameSave>();
        save->worldTime = from + i;
        RevertBackups::SaveBackup(save);
    }
}
}

TEST_F(RevertBackupsTest, TheLastFifteenAreKeptAndGoingBackDropsTheNewer) {
    SavedWorld world("Back", SavedWorld::Begin::OnDisk);
    Push(2);
    EXPECT_FALSE(RevertBackups::CanRevert(2));
    Push(18, 3);
    const FolderPath stack = world.session.reference->GetRevertStackFolder();
    EXPECT_EQ(stack.GetFiles().size(), 16u) << "with the pointer";
    EXPECT_TRUE(RevertBackups::CanRevert(14));
    EXPECT_FALSE(RevertBackups::CanRevert(15));

    // Times 1 to 20 were pushed and 6 to 20 are left; 12 steps back from 20 is 8.
    EXPECT_EQ(RevertBackups::TryLoadBackup(12)->worldTime, 8);
    EXPECT_TRUE(RevertBackups::CanRevert(14)) << "the player may still say no";
    RevertBackups::DropNewer(12);
    EXPECT_EQ(RevertBackups::TryLoadBackup(0)->worldTime, 8);
    // Times 6, 7 and 8, and the pointer.
    EXPECT_EQ(stack.GetFiles().size(), 4u);
    Push(1, 100);
    EXPECT_EQ(RevertBackups::TryLoadBackup(1)->worldTime, 8);
    RevertBackups::ClearStack();
    EXPECT_FALSE(RevertBackups::CanRevert(0));
}

TEST_F(RevertBackupsTest, ABrokenPointerLeadsNowhereUntilTheNextBackup) {
    SavedWorld world("Lost", SavedWorld::Begin::OnDisk);
    Push(3);
    world.session.reference->GetRevertStackFolder().GetFile("RevertPointer.txt").WriteText("half a");
    EXPECT_FALSE(RevertBackups::CanRevert(0));
    Push(1, 50);
    EXPECT_EQ(RevertBackups::TryLoadBackup(0)->worldTime, 50);
    EXPECT_FALSE(RevertBackups::CanRevert(1)) << "what came before is out of reach";
}
