/*
 * Hands sign-in requests to the platform's bridge and brings the answers back to the main thread.
 * The bridge's callback only adds a closure to a locked queue, and OnFrame takes the closures out
 * in order and runs them.
 */
#include "game/screens/online/GoogleSignInBridge.h"

#include <deque>
#include <mutex>
#include <stdexcept>

COMPONENT(GoogleSignInBridge)

namespace {
// The rest waits for the next frame: 25 actions take three frames.
constexpr int mostInAFrame = 10;
}

struct GoogleSignInBridge::Queue {
    std::mutex lock;
    std::deque<std::function<void()>> actions;

    void Add(std::function<void()> action) {
        const std::scoped_lock guard(lock);
        actions.push_back(std::move(action));
    }
    std::function<void()> Take() {  // none when it is empty
        const std::scoped_lock guard(lock);
        if (actions.empty()) return {};
        const auto first = std::move(actions.front());
        actions.pop_front();
        return first;
    }
};

void GoogleSignInBridge::Bridge::Initialize(GoogleSignInBridge& owner) {
    Owner = owner;
    DoInitialize();
}

GoogleSignInBridge::Bridge& GoogleSignInBridge::NeededBridge() {
    if (!bridge) throw std::logic_error("Bridge is not set! Platform is not supported!");
    return *bridge;
}

void GoogleSignInBridge::OnCreated() {
    toRun = std::make_shared<Queue>();
    if (bridge) bridge->Initialize(*this);
}

void GoogleSignInBridge::SignIn(Callback callback) {
    // Holds the queue and not the component, so an answer that comes after the component is gone
    // still has a place to land. The inner closure copies the result, since the bridge's reference
    // may end with the call.
    NeededBridge().SignIn([queue = toRun, callback = std::move(callback)](const Result& result) {
        queue->Add([=] { callback(result); });
    });
}
void GoogleSignInBridge::SignOut() { NeededBridge().SignOut(); }

void GoogleSignInBridge::OnFrame() {
    for (int i = 0; i < mostInAFrame; ++i) {
        const auto action = toRun->Take();
        if (!action) return;
        action();
    }
}
