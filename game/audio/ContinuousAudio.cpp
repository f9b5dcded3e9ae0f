/*
 * Notes whether it should be playing; the second argument is ignored.
 */
#include "game/audio/ContinuousAudio.h"

COMPONENT(ContinuousAudio)

void ContinuousAudio::SetPlaying(bool on, float) { playing = on; }
