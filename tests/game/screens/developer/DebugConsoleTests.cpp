/*
 * Lets four threads log 10000 lines while the main thread runs frames, then checks that the
 * console shows unbroken lines, the newest among them, and only as many as fit in view.
 */
#include "game/screens/developer/DebugConsole.h"

#include <atomic>
#include <thread>

#include <gmock/gmock.h>

#include "tests/game/tools/ui/UiTest.h"

using DebugConsoleTest = UiTest;

TEST_F(DebugConsoleTest, ManyThreadsFillItWithoutTearingALine) {
    DebugConsole& console = DebugConsole::AddTo(*canvas);
    console.Show();
    std::atomic<int> running = 4;
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; ++thread)
        threads.emplace_back([&, thread] {
            // A letter of its own for each thread makes mixed lines show: "aaab" fits none of the
            // patterns below.
            const std::string word(20, char('a' + thread));
            for (int i = 0; i < 2500; ++i) Log::Info(word + " " + word);
            --running;
        });
    while (running > 0) RunFrames(1);
    for (std::thread& thread : threads) thread.join();
    RunFrames(10);  // what waits fills the queue: more would be dropped
    Log::Warning("the last one");
    RunFrames(10);
    const auto lines = Canvas::VisibleTexts();
    EXPECT_THAT(lines, testing::Contains(testing::HasSubstr("the last one")));
    EXPECT_GT(lines.size(), 3u);
    EXPECT_LT(lines.size(), 30u);  // only what is in view
    for (const std::string& line : lines)
        EXPECT_THAT(line, testing::MatchesRegex("(a+ a+|b+ b+|c+ c+|d+ d+|the last one)\n*"));
}
