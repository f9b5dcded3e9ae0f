/*
 * Checks that a folder lock held by another process is noticed, and that it ends with that
 * process.
 */
#include "engine/files/FolderLock.h"

#include <csignal>

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/files/Files.h"

TEST(FolderLock, KeepsOthersOutUntilItsProgramIsGone) {
    const auto folder = Files::Storage() / "Locked";
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t first = fork();
    if (first == 0) {
        const FolderLock lock(folder);
        // The byte tells the parent that the lock is held; pause then keeps it held until the
        // kill.
        if (write(ready[1], "x", 1) == 1) pause();
        _exit(0);
    }
    char letter;
    ASSERT_EQ(read(ready[0], &letter, 1), 1);
    EXPECT_TRUE(FolderLock(folder).IsTaken());
    EXPECT_FALSE(FolderLock(folder / "other").IsTaken());
    // SIGKILL lets no destructor run, so the lock has to end with the process itself.
    kill(first, SIGKILL);
    waitpid(first, nullptr, 0);
    EXPECT_FALSE(FolderLock(folder).IsTaken());
    EXPECT_TRUE(FolderLock(folder).CanWrite());
    EXPECT_FALSE(FolderLock("/dev/null/nowhere").CanWrite());
}
