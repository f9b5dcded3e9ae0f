/*
 * Decides in Init whether there is a server, and then runs actions at once or puts them by. Init
 * empties the list, so it must come before the first WhenReady.
 */
#include "game/screens/online/CloudServiceInit.h"

#include <mutex>
#include <vector>

#include "game/screens/online/Online.h"
#include "game/tools/core/MainThreadQueue.h"

namespace {
std::mutex lock;
bool isReady = false;
std::vector<std::function<void()>> waiting;

void RaiseReady() {
    std::unique_lock guard(lock);
    const auto called = std::exchange(waiting, {});
    guard.unlock();
    for (const auto& action : called) action();
}
}

void CloudServiceInit::Init() {
    const std::scoped_lock guard(lock);
    waiting.clear();
    isReady = Online::IsAvailable();
    if (isReady) MainThreadQueue::Enqueue(RaiseReady);
}

void CloudServiceInit::WhenReady(std::function<void()> action) {
    {
        // The lock ends with this block, so the action may call WhenReady itself.
        const std::scoped_lock guard(lock);
        if (!isReady) return waiting.push_back(std::move(action));
    }
    action();
}
