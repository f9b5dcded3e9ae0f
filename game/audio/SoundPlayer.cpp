/*
 * No call stores anything, so a pause, filter or camera mode set here isn't remembered for later
 * calls.
 */
#include "game/audio/SoundPlayer.h"

void SoundPlayer::PlaySFXClip(const AudioClip&, const Transform&) {}
void SoundPlayer::PlayUIClip(const AudioClip&, bool) {}
void SoundPlayer::SetPaused(bool) {}
void SoundPlayer::StopAllSFX() {}
void SoundPlayer::SetCameraMode(bool) {}
void SoundPlayer::ApplyFilter(AudioFilterMode, float) {}
void SoundPlayer::SetAero(float, float, float, const Transform*) {}
