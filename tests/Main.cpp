/*
 * Runs the tests in a temporary folder and holds back the log unless it is needed. Log lines
 * gather in `text`, which is emptied when a test starts and printed when it has failed. If the
 * process crashes, a signal handler prints the lines and the name of the test.
 */
#include <csignal>
#include <mutex>

#include <gtest/gtest.h>

#include <unistd.h>

#include "engine/files/Files.h"
#include "engine/files/SafeWriter.h"
#include "engine/log/Log.h"

namespace {
// Keeps what the game logs during a test, and prints it only if that fails.
class TestLog : public testing::EmptyTestEventListener {
public:
    TestLog() {
        Log::toConsole = false;
        Log::Listen([](const LogLine& line) {
            // Log lines may come from other threads while a test starts or ends, so all three take
            // the lock.
            const std::lock_guard guard(lock);
            text += line.text + "\n";
        });
        for (const int crash : {SIGABRT, SIGSEGV}) {
            struct sigaction taken {};
            sigaction(crash, nullptr, &taken);
            if (taken.sa_handler == SIG_DFL) std::signal(crash, OnCrash);  // else a sanitizer reports it
        }
    }
    void OnTestStart(const testing::TestInfo& test) override {
        const std::lock_guard guard(lock);
        // The whole message is put together ahead, so that the crash handler has only to write it
        // out.
        name = std::string(test.test_suite_name()) + "." + test.name() + " crashes\n";
        text.clear();
    }
    void OnTestEnd(const testing::TestInfo& test) override {
        const std::lock_guard guard(lock);
        if (test.result()->Failed()) Print(text);
    }

private:
    static inline std::mutex lock;
    static inline std::string name, text;

    static void Print(const std::string& what) {
        [[maybe_unused]] const auto written = write(STDERR_FILENO, what.data(), what.size());
    }
    static void OnCrash(int crash) {
        Print(text);
        Print(name);
        // The default action has to be back before the signal is raised again, so that it ends the
        // process instead of calling this handler anew.
        std::signal(crash, SIG_DFL);
        std::raise(crash);
    }
};
}

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    const auto storage = std::filesystem::temp_directory_path() / ("zarvo-tests-" + std::to_string(getpid()));
    Files::UseStorage(storage);  // tests never touch the player's own files
    testing::UnitTest& run = *testing::UnitTest::GetInstance();
    run.listeners().Append(new TestLog);  // googletest deletes it
    // Kept in a variable because the storage must be deleted between the tests and the return.
    const int result = RUN_ALL_TESTS();
    SafeWriter::Delete(storage);
    std::printf("%d passed, %d failed\n", run.successful_test_count(), run.failed_test_count());
    return result;
}
