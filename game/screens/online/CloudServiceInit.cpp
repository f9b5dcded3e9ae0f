#include "game/screens/online/CloudServiceInit.h"

#include <mutex>
#include <vector>

#include "game/screens/online/Online.h"
#include "game/tools/core/MainThreadQueue.h"

namespace {
std::mutex lock;
bool isReady = false;
std::vector<std::function<void()>> Ready;  // who waits

void RaiseReady() {
    std::unique_lock guard(lock);
    const auto called = std::exchange(Ready, {});
    guard.unlock();
    for (const auto& action : called) action();
}
}

void CloudServiceInit::Init() {
    const std::scoped_lock guard(lock);
    Ready.clear();
    isReady = Online::IsAvailable();
    if (isReady) MainThreadQueue::Enqueue(RaiseReady);
}

void CloudServiceInit::WhenReady(std::function<void()> action) {
    {
        const std::scoped_lock guard(lock);
        if (!isReady) return Ready.push_back(std::move(action));
    }
    action();
}
