// Plays the sounds of the game. First form: it takes every call and stays silent.
#pragma once

#include "game/audio/AudioClip.h"

class Transform;

class SoundPlayer {
public:
    static void PlaySFXClip(const AudioClip& clip, const Transform& at);  // once, following `at`
    static void PlayUIClip(const AudioClip& clip, bool throttled = false);
    static void SetPaused(bool on);  // every sound
};
