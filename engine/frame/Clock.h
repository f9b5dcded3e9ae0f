// What time it is for the game. Seconds. Read by everyone, written by Frame.
#pragma once

#include <cstdint>

struct Clock {
    static constexpr double stepLength = 0.02;   // of every physics step
    static constexpr double longestFrame = 0.1;  // of scaled time: a long load is not followed by hundreds of steps

    static inline double time = 0, frameStep = 0;                  // scaled: stands still while paused
    static inline double unscaledTime = 0, unscaledFrameStep = 0;  // always runs
    static inline double sinceStep = 0;                            // scaled time that no physics step has covered yet
    static inline double timeScale = 1;                            // from 0 up; holds from the next frame
    static inline std::int64_t frame = 0;
};
