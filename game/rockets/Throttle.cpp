#include "game/rockets/Throttle.h"

#include "game/audio/SoundPlayer.h"

void Throttle::SetRCSOn(bool on) {
    rcsOn = on;
    SoundPlayer::PlayUIClip({on ? "rcsStart" : "rcsStop"});
}
