/*
 * Stops the clock and the sounds together, or resumes at the current time warp, normal speed if
 * there is none.
 */
#include "game/ui/screens/PauseManager.h"

#include "engine/frame/Clock.h"
#include "game/audio/SoundPlayer.h"
#include "game/time/TimewarpManager.h"

void PauseManager::SetPaused(bool on) {
    paused = on;
    const double running = TimewarpManager::main ? TimewarpManager::main->TimeScale() : 1;
    Clock::timeScale = on ? 0 : running;
    SoundPlayer::SetPaused(on);
    OnPauseChanged(on);
}
