// Hands work from any thread to the main thread, which does it in the next frame.
#pragma once

#include "engine/tasks/Task.h"

class MainThreadQueue {
public:
    static void Enqueue(std::function<void()> action) { Tasks::OnMainThread(std::move(action)); }
};
