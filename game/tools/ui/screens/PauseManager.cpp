/*
 * Keeps the speed apart from the pause, so that a speed set while paused is applied on resuming.
 */
#include "game/tools/ui/screens/PauseManager.h"

#include "engine/frame/Clock.h"
#include "game/tools/audio/SoundPlayer.h"

void PauseManager::SetPaused(bool on) {
    paused = on;
    Clock::timeScale = on ? 0 : speed;
    SoundPlayer::SetPaused(on);
    OnPauseChanged(on);
}

void PauseManager::SetSpeed(double times) {
    speed = times;
    if (Clock::timeScale != 0) Clock::timeScale = speed;  // 0: paused, and stays so
}
