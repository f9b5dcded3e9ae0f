// Routines and tasks: functions that wait. They run on the main thread unless they move away.
//
//   Task<> Countdown() {
//       for (int i = 3; i > 0; --i) { Show(i); co_await Seconds(1); }
//       co_await Ignition();            // another task: goes on when that has ended
//   }
//   Routine countdown = Start(Countdown());   // in a component: ends with it, at once up to its first wait
//   countdown.Stop();                          // also stops what it waits for; destructors clean up
//
// Trap: g++ 12 destroys a temporary inside a `co_await` line twice when it is a lambda that captures a text or
// a shared pointer, or a struct without a constructor that holds one. So everything awaited here has a
// constructor. Give yours one too, and name such lambdas on the line before.
#pragma once

#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/scene/Ref.h"

template <class T = void> class Task;
struct TaskPromiseBase;

// Says "stop" to whoever looks. Copies share one signal.
class CancelToken {
public:
    CancelToken();
    void Cancel() const;
    bool IsCancelled() const;
    // Fires with any of them.
    static CancelToken Linked(const std::vector<CancelToken>& tokens);
    // Fires when the object is destroyed.
    static CancelToken WhenDestroyed(const Object& object);
    bool CancelIfOrphaned() const;  // asked by Tasks after every sweep

private:
    struct State;
    std::shared_ptr<State> state;
};

// Thrown to leave a task that was cancelled. Never logged.
struct Cancelled : std::exception {
    const char* what() const noexcept override { return "cancelled"; }
};

// One started chain of tasks, from the routine down to what it waits for.
struct Run {
    Lifeline owner;
    CancelToken token;
    std::coroutine_handle<> root;                     // destroyed with the run
    std::atomic<bool> stopped = false, away = false;  // away: on a worker thread
    bool ended = false, finished = false, executing = false;
    std::exception_ptr error;
    std::weak_ptr<Run> waitsFor;  // another routine, which stops with this one
    std::vector<std::function<void()>> whenDone;
};

// A started task. Letting go of it doesn't stop it.
class Routine {
public:
    Routine() = default;
    explicit Routine(std::shared_ptr<Run> run) : run(std::move(run)) {}
    void Stop();
    bool IsRunning() const { return run && !run->finished && !run->stopped; }

    // co_await routine: until it has ended, in whatever way.
    bool await_ready() const { return !IsRunning(); }
    template <class P> void await_suspend(std::coroutine_handle<P> waiting);
    void await_resume() const {}

private:
    friend class Tasks;
    std::shared_ptr<Run> run;
};

class Tasks {
public:
    // Without an owner it outlives every scene.
    static Routine Start(Task<void> task, const Object* owner = nullptr, CancelToken token = {});

    // Any thread may queue an action for the main thread. Emptied once a frame, actions added meanwhile included;
    // a failing one leaves the rest for the next frame.
    static void OnMainThread(std::function<void()> action);
    static bool IsMainThread();
    static void OnWorker(std::function<void()> work);
    static void FinishWork();  // waits until no worker has anything to do
    // Finishes inside the call, on all cores: work(first, end) on pieces of [0, count).
    static void InParallel(std::size_t count, const std::function<void(std::size_t, std::size_t)>& work);

    enum class Moment { NextFrame, Scaled, Real, PhysicsStep, EndOfFrame, MainThread };
    static void ResumeAt(Moment moment, double time, std::coroutine_handle<> waiting, std::shared_ptr<Run> run);
    static void MoveToWorker(std::coroutine_handle<> waiting, std::shared_ptr<Run> run);

private:
    friend class Frame;
    static void RunDue(Moment moment);
    static void RunMainThreadQueue();
    friend class Routine;
    friend struct TaskPromiseBase;
    static void StopOrphans();  // whose owners are gone
    static void StopAll();
    static void Resume(std::coroutine_handle<> waiting, const std::shared_ptr<Run>& run);
    static void Stop(const std::shared_ptr<Run>& run);
    static void Finish(std::shared_ptr<Run> run);
    static void RootEnded(TaskPromiseBase& root);
};

// What the awaits below share: they ask the running chain, not the single task.
struct TaskPromiseBase {
    std::shared_ptr<Run> run;
    std::coroutine_handle<> waiting;  // whoever awaits this task
    std::exception_ptr error;

    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
        bool await_ready() noexcept { return false; }
        template <class P> std::coroutine_handle<> await_suspend(std::coroutine_handle<P> done) noexcept;
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
};

template <class T> struct TaskPromise : TaskPromiseBase {
    std::optional<T> result;
    Task<T> get_return_object();
    template <class U> void return_value(U&& value) { result.emplace(std::forward<U>(value)); }
};
template <> struct TaskPromise<void> : TaskPromiseBase {
    Task<void> get_return_object();
    void return_void() {}
};

template <class T> class [[nodiscard]] Task {
public:
    using promise_type = TaskPromise<T>;
    explicit Task(std::coroutine_handle<promise_type> handle) : handle(handle) {}
    Task(Task&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Task& operator=(Task&& other) noexcept { return std::swap(handle, other.handle), *this; }
    ~Task() {
        if (handle) handle.destroy();
    }

    bool await_ready() const { return false; }
    template <class P> std::coroutine_handle<> await_suspend(std::coroutine_handle<P> waiting) {
        handle.promise().run = waiting.promise().run;
        handle.promise().waiting = waiting;
        return handle;
    }
    T await_resume() {
        if (handle.promise().error) std::rethrow_exception(handle.promise().error);
        if constexpr (!std::is_void_v<T>) return std::move(*handle.promise().result);
    }

private:
    friend class Tasks;
    std::coroutine_handle<promise_type> handle;
};

template <class T> Task<T> TaskPromise<T>::get_return_object() {
    return Task<T>(std::coroutine_handle<TaskPromise>::from_promise(*this));
}
inline Task<void> TaskPromise<void>::get_return_object() {
    return Task<void>(std::coroutine_handle<TaskPromise>::from_promise(*this));
}

template <class P>
std::coroutine_handle<> TaskPromiseBase::Final::await_suspend(std::coroutine_handle<P> done) noexcept {
    if (done.promise().waiting) return done.promise().waiting;
    Tasks::RootEnded(done.promise());
    return std::noop_coroutine();
}

// co_await NextFrame(), Seconds(2), RealSeconds(2), NextPhysicsStep(), EndOfFrame(), MainThread()
struct Wait {
    Tasks::Moment moment;
    double time = 0;
    Wait(Tasks::Moment moment, double time = 0) : moment(moment), time(time) {}
    bool await_ready() const { return moment == Tasks::Moment::MainThread && Tasks::IsMainThread(); }
    template <class P> void await_suspend(std::coroutine_handle<P> waiting) {
        Tasks::ResumeAt(moment, time, waiting, waiting.promise().run);
    }
    void await_resume() const {}
};
inline Wait NextFrame() { return {Tasks::Moment::NextFrame}; }
inline Wait NextPhysicsStep() { return {Tasks::Moment::PhysicsStep}; }
inline Wait EndOfFrame() { return {Tasks::Moment::EndOfFrame}; }
inline Wait MainThread() { return {Tasks::Moment::MainThread}; }
Wait Seconds(double scaled);
Wait RealSeconds(double real);

// co_await WorkerThread(): the rest runs beside the game, until co_await MainThread().
// Touch no scene object there.
struct WorkerThread {
    WorkerThread() {}
    bool await_ready() const { return !Tasks::IsMainThread(); }
    template <class P> void await_suspend(std::coroutine_handle<P> waiting) {
        Tasks::MoveToWorker(waiting, waiting.promise().run);
    }
    void await_resume() const {}
};

// CancelToken token = co_await OwnToken();   token.IsCancelled() also on a worker
struct OwnToken {
    CancelToken token;
    OwnToken() {}
    bool await_ready() const { return false; }
    template <class P> bool await_suspend(std::coroutine_handle<P> waiting) {
        return token = waiting.promise().run->token, false;
    }
    CancelToken await_resume() const { return token; }
};

template <class P> void Routine::await_suspend(std::coroutine_handle<P> waiting) {
    waiting.promise().run->waitsFor = run;
    run->whenDone.push_back(
        [waiting, next = waiting.promise().run] { Tasks::ResumeAt(Tasks::Moment::MainThread, 0, waiting, next); });
}
