// How far a frame or a physics step moves the world in its time warp; plain time where no world runs. Seconds.
#pragma once

#include "engine/frame/Clock.h"
#include "game/space/time/TimewarpManager.h"

namespace WorldClock {
inline bool IsRealtime() { return !TimewarpManager::main || TimewarpManager::main->realtimePhysics; }
inline double StepLength() {
    return TimewarpManager::main ? TimewarpManager::main->FixedDeltaTime() : Clock::stepLength;
}
inline double FrameLength() { return TimewarpManager::main ? TimewarpManager::main->DeltaTime() : Clock::frameStep; }
}
