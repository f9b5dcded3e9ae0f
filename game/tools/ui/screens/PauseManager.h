// Stops and resumes the game as a whole: its time, its sounds, and whoever listens.
#pragma once

#include "engine/scene/Event.h"

class PauseManager {
public:
    static void SetPaused(bool on);
    static bool IsPaused() { return paused; }
    static inline Event<bool> OnPauseChanged;  // after every SetPaused
    static void SetSpeed(double times);        // of the game's time while it runs

private:
    static inline bool paused = false;
    static inline double speed = 1;
};
