/*
 * Runs coroutine tasks through scene frames and checks when they stop, change threads, fail or let
 * others go on. Small coroutines report through references to locals of the test, so these must
 * outlive the routines. Nothing moves on by itself on the main thread: the tests run frames, then
 * look at counters, flags or text.
 */
#include "engine/tasks/Task.h"

#include "tests/engine/TestScene.h"

namespace {
using TaskTest = SceneTest;

struct CleanUp {
    int& count;
    explicit CleanUp(int& count) : count(count) {}
    ~CleanUp() { ++count; }
};

Task<> WaitLong(int& cleaned) {
    const CleanUp cleanUp(cleaned);
    co_await Seconds(100);
}
Task<> WaitForOther(int& cleaned) {
    const CleanUp cleanUp(cleaned);
    // Two coroutines are now suspended, each with its own CleanUp, so stopping one routine must
    // add 2.
    co_await WaitLong(cleaned);
}
Task<int> AddOnWorker(int a, int b) {
    co_await WorkerThread();
    const bool away = !Tasks::IsMainThread();
    co_await MainThread();
    co_return away ? a + b : 0;
}
Task<> Store(int& sum) { sum = co_await AddOnWorker(2, 3); }
Task<> Fail() {
    co_await NextFrame();
    throw std::runtime_error("out of fuel");
}
Task<> Join(Routine other, bool& joined) {
    co_await other;
    joined = true;
}
}

TEST_F(TaskTest, StopsWithItsOwnerAndCleansUp) {
    int cleaned = 0;
    SceneObject& owner = scene.Add("owner");
    const Routine owned = Tasks::Start(WaitForOther(cleaned), &owner);
    Routine free = Tasks::Start(WaitForOther(cleaned));
    // An inactive owner does not stop its routine; a destroyed one does.
    owner.SetActive(false);
    RunFrames(2);
    EXPECT_TRUE(owned.IsRunning());
    owner.Destroy();
    RunFrames(1);
    EXPECT_FALSE(owned.IsRunning());
    EXPECT_EQ(cleaned, 2);
    EXPECT_TRUE(free.IsRunning());
    // Stop cleans up at once, without another frame.
    free.Stop();
    EXPECT_EQ(cleaned, 4);
}

TEST_F(TaskTest, GoesToAWorkerAndComesBackWithAResult) {
    int sum = 0;
    const Routine work = Tasks::Start(Store(sum));
    for (int i = 0; i < 10000 && work.IsRunning(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // a busy machine may start the worker late
        RunFrames(1);
    }
    EXPECT_EQ(sum, 5);
}

TEST_F(TaskTest, AnErrorIsLoggedOnceAndWhoeverWaitsGoesOn) {
    int errors = 0;
    bool joined = false;
    const int listener = Log::Listen([&](const LogLine& line) { errors += line.level == LogLevel::Exception; });
    Tasks::Start(Join(Tasks::Start(Fail()), joined));
    RunFrames(3);
    Log::StopListening(listener);
    EXPECT_EQ(errors, 1);
    EXPECT_TRUE(joined);
}

TEST_F(TaskTest, AFailingQueuedActionLeavesTheRestForTheNextFrame) {
    std::string order;
    Tasks::OnMainThread([&] {
        order += "a";
        // Queued while the queue runs, "d" goes behind "c". The first frame does "a" and ends at
        // the error, the second does "c" and "d".
        Tasks::OnMainThread([&] { order += "d"; });
    });
    Tasks::OnMainThread([] { throw std::runtime_error("broken"); });
    Tasks::OnMainThread([&] { order += "c"; });
    RunFrames(1);
    EXPECT_EQ(order, "a");
    RunFrames(1);
    EXPECT_EQ(order, "acd");
}
