#include "game/screens/online/CloudServiceInit.h"

#include <mutex>
#include <vector>

#include "engine/tasks/Task.h"
#include "game/screens/online/Online.h"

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
    if (isReady) Tasks::OnMainThread(RaiseReady);
}

void CloudServiceInit::WhenReady(std::function<void()> action) {
    {
        const std::scoped_lock guard(lock);
        if (!isReady) return waiting.push_back(std::move(action));
    }
    action();
}
