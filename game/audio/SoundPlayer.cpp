#include "game/audio/SoundPlayer.h"

void SoundPlayer::PlaySFXClip(const AudioClip&, const Transform&) {}
void SoundPlayer::PlayUIClip(const AudioClip&, bool) {}
void SoundPlayer::SetPaused(bool) {}
