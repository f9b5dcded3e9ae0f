/*
 * Runs coroutines piece by piece on the main thread and plain work on others. Start turns a task
 * into a Run; while it waits, its handle lies in one of three lists until RunDue finds it due, or
 * in the queue that leads back to the main thread. Resume checks owner and token before it goes
 * on, and a run that has ended or was stopped goes through Finish once. The lists and runs have no
 * lock and belong to the main thread, while the queue and the workers have their own.
 */
#include "engine/tasks/Task.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/frame/Clock.h"
#include "engine/log/Log.h"

namespace {
struct Waiting {
    Tasks::Moment moment;
    double time;         // due at, for scaled and real waits
    std::int64_t frame;  // it was asked for in
    std::coroutine_handle<> handle;
    std::shared_ptr<Run> run;

    // Waits for time or the next frame last until a later frame, even Seconds(0). Those for a
    // physics step or the end of a frame are due whenever their list is run.
    bool IsDue() const {
        if (moment == Tasks::Moment::Scaled) return Clock::frame > frame && Clock::time >= time;
        if (moment == Tasks::Moment::Real) return Clock::frame > frame && Clock::unscaledTime >= time;
        return moment != Tasks::Moment::NextFrame || Clock::frame > frame;
    }
};
std::vector<Waiting> frameWaits, stepWaits, endWaits;
std::vector<std::shared_ptr<Run>> runs;

const std::thread::id mainThread = std::this_thread::get_id();
std::mutex queueLock;
std::deque<std::function<void()>> queue;

std::vector<Waiting>& ListOf(Tasks::Moment moment) {
    return moment == Tasks::Moment::PhysicsStep  ? stepWaits
           : moment == Tasks::Moment::EndOfFrame ? endWaits
                                                 : frameWaits;
}

// Threads for work beside the game, made at first use.
class Workers {
public:
    static Workers& All() {
        static Workers workers;
        return workers;
    }
    void Add(std::function<void()> work) {
        {
            const std::lock_guard guard(lock);
            waiting.push_back(std::move(work));
        }
        wake.notify_one();
    }
    std::size_t count() const { return threads.size(); }
    // Work counts as busy until it has returned and what it holds is gone, so a worker that called
    // this would wait for itself.
    void Finish() {
        std::unique_lock guard(lock);
        idle.wait(guard, [this] { return waiting.empty() && busy == 0; });
    }
    ~Workers() {
        {
            const std::lock_guard guard(lock);
            closing = true;
        }
        wake.notify_all();
        for (std::thread& thread : threads) thread.join();
    }

private:
    Workers() {
        // Leaves one thread to the game: 8 give 7 workers, and 0, which means unknown, gives 1.
        const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 16u) - 1;
        for (unsigned i = 0; i < count; ++i) threads.emplace_back([this] { Work(); });
    }
    void Work() {
        for (std::unique_lock guard(lock);;) {
            wake.wait(guard, [this] { return closing || !waiting.empty(); });
            // Closing alone is no reason to leave: what still waits is done first.
            if (waiting.empty()) return;
            auto work = std::move(waiting.front());
            waiting.pop_front();
            ++busy;
            guard.unlock();
            try {
                work();
            } catch (const std::exception& error) { Log::Exception(error, "worker thread"); }
            work = nullptr;  // what ends with it may ask for work
            guard.lock();
            if (--busy == 0 && waiting.empty()) idle.notify_all();
        }
    }
    std::mutex lock;
    std::condition_variable wake, idle;
    int busy = 0;
    std::deque<std::function<void()>> waiting;
    std::vector<std::thread> threads;
    bool closing = false;
};
}

// Cancelling

struct CancelToken::State {
    std::atomic<bool> cancelled = false;
    std::vector<CancelToken> sources;
    Lifeline watched;
};

namespace {
std::vector<CancelToken>& Watching() {
    static std::vector<CancelToken> watching;
    return watching;
}
}

CancelToken::CancelToken() : state(std::make_shared<State>()) {}
void CancelToken::Cancel() const { state->cancelled = true; }
bool CancelToken::IsCancelled() const {
    if (state->cancelled) return true;
    return std::any_of(state->sources.begin(), state->sources.end(),
                       [](const CancelToken& source) { return source.IsCancelled(); });
}
// The sources are looked at when the token is asked. So cancelling one of them cancels this token,
// but not the other way round.
CancelToken CancelToken::Linked(const std::vector<CancelToken>& tokens) {
    CancelToken linked;
    linked.state->sources = tokens;
    return linked;
}
CancelToken CancelToken::WhenDestroyed(const Object& object) {
    CancelToken token;
    token.state->watched = Lifeline(&object);
    // The token doesn't notice the object's end by itself: StopOrphans goes through this list, and
    // drops a token once it is cancelled.
    Watching().push_back(token);
    return token;
}
bool CancelToken::CancelIfOrphaned() const {
    if (!state->watched.IsAlive()) Cancel();
    return IsCancelled();
}

// Routines

Routine Tasks::Start(Task<void> task, const Object* owner, CancelToken token) {
    auto run = std::make_shared<Run>();
    run->owner = Lifeline(owner);
    run->token = std::move(token);
    auto handle = std::exchange(task.handle, nullptr);
    run->root = handle;
    handle.promise().run = run;
    // The first part of the task runs at once and may even be all of it, so the run must be listed
    // before, for Finish to take it out.
    runs.push_back(run);
    Resume(handle, run);
    return Routine(run);
}

void Tasks::Resume(std::coroutine_handle<> waiting, const std::shared_ptr<Run>& run) {
    // This comes before the handle is touched: a stopped run may still have waits in the lists,
    // though its coroutine is destroyed.
    if (run->finished) return;
    const bool orphaned = run->owner.IsSet() && !run->owner.IsAlive();
    if (run->stopped || orphaned || run->token.IsCancelled()) return Stop(run);
    run->waitsFor.reset();
    run->executing = true;
    waiting.resume();
    run->executing = false;
    // The coroutine may already be going on in a worker, so the main thread's queue sees to its
    // end.
    if (run->away) return;
    if (run->ended || run->stopped) Finish(run);
}

void Tasks::RootEnded(TaskPromiseBase& root) {
    const std::shared_ptr<Run> run = root.run;
    run->error = root.error;
    run->ended = true;
    // On the main thread Resume is still waiting below and finishes the run. From a worker that
    // has to go through the queue.
    if (!IsMainThread())
        OnMainThread([run] {
            run->away = false;
            Finish(run);
        });
}

// A coroutine may be destroyed only while it is suspended. So one that is executing is finished by
// Resume when it gives way, and one on a worker when it comes back through the queue.
void Tasks::Stop(const std::shared_ptr<Run>& run) {
    if (run->finished) return;
    run->stopped = true;
    if (!run->executing && !run->away) Finish(run);  // else as soon as it lets go
}

// The run comes by value, since destroying the root and leaving the list may drop the other
// references. It is marked finished first, so a Stop from a destructor on the way does nothing.
void Tasks::Finish(std::shared_ptr<Run> run) {
    if (std::exchange(run->finished, true)) return;
    if (run->stopped)
        if (const auto other = run->waitsFor.lock()) Stop(other);
    std::exchange(run->root, nullptr).destroy();  // destructors on the way clean up
    std::erase(runs, run);
    if (const auto error = std::exchange(run->error, nullptr); error && !run->stopped) {
        try {
            std::rethrow_exception(error);
        } catch (const Cancelled&) {
        } catch (const std::exception& problem) { Log::Exception(problem, "task"); }
    }
    for (const auto& next : std::exchange(run->whenDone, {})) next();
}

void Routine::Stop() {
    if (run) Tasks::Stop(run);
}

// From a worker the call is repeated on the main thread, where the lists may be touched. A wait
// for the main thread goes through the queue even if it is made there.
void Tasks::ResumeAt(Moment moment, double time, std::coroutine_handle<> waiting, std::shared_ptr<Run> run) {
    if (moment == Moment::MainThread || !IsMainThread())
        return OnMainThread([=] {
            run->away = false;
            if (moment == Moment::MainThread) Resume(waiting, run);
            else ResumeAt(moment, time, waiting, run);
        });
    ListOf(moment).push_back({moment, time, Clock::frame, waiting, std::move(run)});
}

void Tasks::MoveToWorker(std::coroutine_handle<> waiting, std::shared_ptr<Run> run) {
    run->away = true;
    OnWorker([waiting, run] {
        // If it was stopped before a worker got to it, the coroutine isn't resumed but handed back
        // to be destroyed.
        if (!run->stopped) return waiting.resume();
        OnMainThread([run] {
            run->away = false;
            Finish(run);
        });
    });
}

void Tasks::RunDue(Moment moment) {
    auto& list = ListOf(moment);
    // Due waits leave the list before the first is resumed, as a coroutine may add its next wait
    // to the same list. A wait for the end of a frame is due at once, and a loop of them would
    // never let this call end.
    std::vector<Waiting> due;
    std::erase_if(list, [&](Waiting& one) { return one.IsDue() && (due.push_back(one), true); });
    for (const Waiting& one : due) Resume(one.handle, one.run);
}

void Tasks::StopOrphans() {
    std::erase_if(Watching(), [](const CancelToken& token) { return token.CancelIfOrphaned(); });
    // Goes through a copy, as Stop can take runs out of the list.
    for (const auto& run : std::vector(runs))
        if ((run->owner.IsSet() && !run->owner.IsAlive()) || run->token.IsCancelled()) Stop(run);
}

void Tasks::StopAll() {
    for (const auto& run : std::vector(runs)) Stop(run);
    frameWaits.clear();
    stepWaits.clear();
    endWaits.clear();
}

// The due time is fixed when the wait is made: Seconds(2) at time 10 is due at 12.
Wait Seconds(double scaled) { return {Tasks::Moment::Scaled, Clock::time + scaled}; }
Wait RealSeconds(double real) { return {Tasks::Moment::Real, Clock::unscaledTime + real}; }

// Threads

bool Tasks::IsMainThread() { return std::this_thread::get_id() == mainThread; }
void Tasks::FinishWork() { Workers::All().Finish(); }
void Tasks::OnWorker(std::function<void()> work) { Workers::All().Add(std::move(work)); }

void Tasks::OnMainThread(std::function<void()> action) {
    const std::lock_guard guard(queueLock);
    queue.push_back(std::move(action));
}

void Tasks::RunMainThreadQueue() {
    for (;;) {
        std::function<void()> action;
        {
            const std::lock_guard guard(queueLock);
            if (queue.empty()) return;
            action = std::move(queue.front());
            queue.pop_front();
        }
        // Called without the lock, so it may queue more, which then still runs in this round.
        action();  // an error ends this round; the rest runs in the next frame
    }
}

// Splits the range into nearly equal pieces, one for the caller and the rest for workers: 10 items
// with 3 workers give 0 to 2, 2 to 5, 5 to 7 and 7 to 10, each without its end. Returns when all
// are done, and throws the last error that was caught.
void Tasks::InParallel(std::size_t count, const std::function<void(std::size_t, std::size_t)>& work) {
    Workers& workers = Workers::All();
    const std::size_t pieces = std::min(count, workers.count() + 1);
    if (pieces <= 1) return count ? work(0, count) : void();
    struct Shared {
        std::mutex lock;
        std::condition_variable done;
        std::size_t open;
        std::exception_ptr error;
    };
    // Held jointly, because the last worker still has to unlock it when the caller may already
    // have returned.
    const auto shared = std::make_shared<Shared>();
    shared->open = pieces - 1;
    const auto piece = [&work, count, pieces, shared](std::size_t i) {
        // An error is kept until all pieces are through: they use work by reference, so the caller
        // may not leave earlier.
        try {
            work(count * i / pieces, count * (i + 1) / pieces);
        } catch (...) {
            const std::lock_guard guard(shared->lock);
            shared->error = std::current_exception();
        }
    };
    for (std::size_t i = 1; i < pieces; ++i)
        workers.Add([piece, i, shared] {
            piece(i);
            const std::lock_guard guard(shared->lock);
            if (--shared->open == 0) shared->done.notify_one();
        });
    piece(0);
    std::unique_lock guard(shared->lock);
    shared->done.wait(guard, [&] { return shared->open == 0; });
    if (shared->error) std::rethrow_exception(shared->error);
}
