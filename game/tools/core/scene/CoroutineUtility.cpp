/*
 * Both routines pass progress to the callback once a frame and close with exactly 1; they differ
 * in the clock they read.
 */
#include "game/tools/core/scene/CoroutineUtility.h"

#include "engine/frame/Clock.h"

Task<> CoroutineUtility::Lerp(float duration, std::function<void(float)> lerpCallback) {
    // A duration of 0 skips the loop, so nothing divides by it.
    for (double elapsed = 0; elapsed < duration; elapsed += Clock::frameStep) {
        lerpCallback(float(elapsed / duration));
        co_await NextFrame();
    }
    lerpCallback(1);
}

Task<> CoroutineUtility::LerpRealtime(float duration, std::function<void(float)> lerpCallback) {
    const double start = Clock::unscaledTime;
    while (Clock::unscaledTime - start < duration) {
        const double progress = (Clock::unscaledTime - start) / duration;
        co_await NextFrame();
        lerpCallback(float(progress));
    }
    lerpCallback(1);
}
