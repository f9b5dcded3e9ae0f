/*
 * Puts SafeWriter to work on real files below the storage folder: a writer that is killed, three
 * threads on one path, moves and deletions over unfinished writes, and a disk that fills up. Write
 * is done when it returns, while the outcome of WriteLater can be looked at after WaitFor, Move or
 * Delete. Texts of a megabyte give a kill or a full disk the chance to strike half-way.
 */
#include "engine/files/SafeWriter.h"

#include <atomic>
#include <csignal>
#include <thread>

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/files/Files.h"
#include "engine/log/Log.h"

namespace {
std::filesystem::path InStorage(const char* name) { return Files::Storage() / "SafeWriter" / name; }

// A megabyte of one letter
std::string Version(int number) { return std::string(1 << 20, char('a' + number % 26)); }

[[noreturn]] void WriteUntilKilled(const std::filesystem::path& file) {
    for (int version = 0;; ++version) SafeWriter::Write(file, Version(version));
}

std::size_t CountPending() {
    std::size_t count = 0;
    for ([[maybe_unused]] const auto& entry : std::filesystem::directory_iterator(Files::Pending())) ++count;
    return count;
}
}

TEST(SafeWriter, AKillLeavesTheOldOrTheNewFileWhole) {
    const auto file = InStorage("world.json");
    SafeWriter::Write(file, Version(0));
    for (int kills = 0; kills < 10; ++kills) {
        const pid_t writer = fork();
        if (writer == 0) WriteUntilKilled(file);
        // Waits from 3000 up to 18300 microseconds, so that the kills strike at different moments
        // of a write.
        usleep(3000 + 1700 * kills);
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        const std::string text = Files::ReadText(file);
        ASSERT_FALSE(text.empty());
        // The first letter tells which version to expect: 'c' asks for a megabyte of c, so a cut
        // or mixed file fails.
        ASSERT_TRUE(text == Version(text[0] - 'a')) << text.size() << " bytes";
    }
}

TEST(SafeWriter, WritesOfOnePathEndInTheOrderAskedFor) {
    const auto file = InStorage("order.txt");
    std::mutex asking;
    int asked = 0;
    const auto write = [&](bool later) {
        for (int i = 0; i < 20; ++i) {
            // Held over both numbering and asking: otherwise a thread could draw 5, pause, and ask
            // after 6. Three threads with 20 writes end at 60.
            std::unique_lock guard(asking);
            const std::string text = std::to_string(++asked);
            if (later) SafeWriter::WriteLater(file, [text] { return text; });
            else {
                SafeWriter::Write(file, text);
                EXPECT_EQ(Files::ReadText(file), text);
            }
        }
    };
    std::thread threads[] = {std::thread(write, true), std::thread(write, false), std::thread(write, true)};
    for (std::thread& thread : threads) thread.join();
    SafeWriter::WaitFor(file);
    EXPECT_EQ(Files::ReadText(file), "60");
}

TEST(SafeWriter, MovesAndDeletionsWaitForWritesInsideTheFolder) {
    const auto from = InStorage("world"), to = InStorage("renamed");
    // Slow enough that the write is most likely still under way when Move or Delete is called.
    const auto slow = [] { return usleep(20000), std::string("rocket"); };
    SafeWriter::WriteLater(from / "saves/one", slow);
    SafeWriter::Move(from, to);
    EXPECT_EQ(Files::ReadText(to / "saves/one"), "rocket");
    SafeWriter::WriteLater(to / "saves/two", slow);
    SafeWriter::Delete(to);
    EXPECT_FALSE(std::filesystem::exists(to));
}

TEST(SafeWriter, AFailedWriteIsLoggedAndTheOldFileLives) {
    const auto file = InStorage("full.txt");
    SafeWriter::Write(file, "old");
    const std::size_t pending = CountPending();
    std::atomic<int> errors = 0;
    const int listener = Log::Listen([&](const LogLine& line) { errors += line.level == LogLevel::Exception; });
    // Going over the limit ends the process by default; with the signal ignored, the write itself
    // fails.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // The hard limit stays as it was, or an ordinary user could not raise the soft one again.
    const rlimit small{1000, before.rlim_max};  // the disk is "full" half-way
    setrlimit(RLIMIT_FSIZE, &small);

    SafeWriter::WriteLater(file, [] { return Version(1); });
    SafeWriter::WaitFor(file);
    EXPECT_THROW(SafeWriter::Write(file, Version(1)), std::runtime_error);
    EXPECT_EQ(SafeWriter::Trouble(), "File too large");
    SafeWriter::WriteLater(InStorage("small.txt"), [] { return "fits"; });
    SafeWriter::WaitFor(InStorage(""));
    EXPECT_TRUE(SafeWriter::Trouble());

    setrlimit(RLIMIT_FSIZE, &before);
    Log::StopListening(listener);
    // One, though two writes failed: Write throws to its caller, and the failure in the background
    // is what gets logged.
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(Files::ReadText(file), "old");
    EXPECT_EQ(CountPending(), pending);
    SafeWriter::WriteLater(file, [] { return Version(1); });
    SafeWriter::WaitFor(file);
    EXPECT_FALSE(SafeWriter::Trouble());
}
