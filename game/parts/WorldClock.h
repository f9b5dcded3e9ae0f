// How far a frame or a physics step moves the world in its time warp; plain time where no world runs. Seconds.
#pragma once

#include "engine/frame/Clock.h"
#include "game/orbits/TimewarpManager.h"

namespace WorldClock {
inline bool IsRealtime() { return !TimewarpManager::main || TimewarpManager::main->realtimePhysics; }
inline double Warp() { return IsRealtime() ? 1 : TimewarpManager::main->timewarpSpeed; }
inline double StepLength() { return Clock::stepLength * Warp(); }
inline double FrameLength() { return Clock::frameStep * Warp(); }
}
