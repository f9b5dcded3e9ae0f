/*
 * Passes starting and stopping to SoundPlayer, with the object as key, and remembers which came
 * last.
 */
#include "game/tools/audio/ContinuousAudio.h"

#include "game/tools/audio/SoundPlayer.h"

COMPONENT(ContinuousAudio)

void ContinuousAudio::SetPlaying(bool on, float volume) {
    playing = on;
    if (on) SoundPlayer::PlayContinuousSFX(audioConfig, object(), volume);
    else SoundPlayer::StopContinuousSFX(object());
}
