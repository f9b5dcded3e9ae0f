// The real game on a small disk that is full.
#include <fstream>

#include <gtest/gtest.h>
#include <sys/mount.h>
#include <unistd.h>

#include "tests/game/screens/app/DrivenRun.h"

// Plays the game twice on one small disk: once with room to spare, to leave a saved flight and a
// quicksave attempt behind, and once when it is full. The second run must still answer each
// request to leave or load with a question.
TEST(FullDisk, CrashesNothingAndWhoeverLeavesIsAskedFirst) {
    const std::filesystem::path disk =
        std::filesystem::temp_directory_path() / ("zarvo-full-" + std::to_string(getpid()));
    std::filesystem::create_directories(disk);
    // Mounting needs rights that an ordinary user lacks, so without them the test is skipped and
    // not failed.
    if (mount("tmpfs", disk.c_str(), "tmpfs", 0, "size=4m") != 0) GTEST_SKIP() << "no disk can be made here";
    const std::string begin = "until scene Game 60\nwait 0.5\nstate\n", options = "--scene Game --size 1280x720";
    EXPECT_EQ(DrivenRun::Play(begin + "key F5\nwait 0.2\nkey Return\nwait 0.5\nquit\n", disk, options).exitCode, 0);
    std::filesystem::remove_all(disk / "Saving/Notifications");  // no hint was ever shown
    const std::string script = begin + R"(quit
wait 0.2
state
tap Cancel
wait 0.2
key F9
wait 0.2
key Return
wait 0.2
state
tap Cancel
wait 0.2
tap pause
wait 0.2
tap "Create quicksave"
wait 0.2
type One
tap Save
wait 0.5
tap Close
wait 0.2
tap pause
wait 0.2
tap "Exit to space center"
until scene Hub 60
wait 1
tap Exit
wait 0.5
state
quit
)";
    std::ofstream(disk / "test.drive") << script;  // it has its room before the rest is taken
    // Eight MiB are offered to a disk of four. The stream throws nothing when the space runs out,
    // and what fitted stays and fills the disk.
    std::ofstream(disk / "rest") << std::string(8 << 20, ' ');
    const DrivenRun run = DrivenRun::Play(script, disk, options);
    // The disk goes before the first ASSERT, which would leave the function early and keep it
    // mounted. Detaching works even if something still has a file open there.
    umount2(disk.c_str(), MNT_DETACH);
    std::filesystem::remove_all(disk);
    // One state comes from the shared beginning and three from the script: after quit, after F9
    // with Return, and after Exit in the hub.
    ASSERT_EQ(run.states.size(), 4u);
    EXPECT_EQ(run.states[0]["player"], "First orbit");
    EXPECT_EQ(run.states[1]["screen"], "ConfirmMenu") << "in flight, too";
    EXPECT_EQ(run.states[2]["screen"], "ConfirmMenu") << "a quicksave would take the place of a flight that is lost";
    EXPECT_EQ(run.states[3]["scene"], "Hub");
    EXPECT_EQ(run.states[3]["screen"], "ConfirmMenu");
}
