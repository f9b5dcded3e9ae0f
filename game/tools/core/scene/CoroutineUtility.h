// Small routines for things that take a while. Name a callback that captures something on the line before
// a `co_await` of these (why: engine/tasks/Task.h).
#pragma once

#include "engine/tasks/Task.h"

class CoroutineUtility {
public:
    // Reports progress from 0 to exactly 1, once a frame. Stands still with the game's time.
    static Task<> Lerp(float duration, std::function<void(float)> lerpCallback);
    // The same in real time, which runs on during pause. Begins in the next frame.
    static Task<> LerpRealtime(float duration, std::function<void(float)> lerpCallback);
};
