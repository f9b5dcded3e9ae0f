// Plays the sounds of the game. First form: it takes every call and stays silent.
#pragma once

#include "game/audio/AudioClip.h"

class Transform;

enum class AudioFilterMode { None, Space, Water };

class SoundPlayer {
public:
    static void PlaySFXClip(const AudioClip& clip, const Transform& at);  // once, following `at`
    static void PlayUIClip(const AudioClip& clip, bool throttled = false);

    static void SetPaused(bool on);  // every sound
    static void StopAllSFX();        // all but interface and music

    // Where it is heard
    static void SetCameraMode(bool map);  // quieter on the map
    static void ApplyFilter(AudioFilterMode mode, float amount);

    // Wind and fire around the player's vessel; no `at`: none
    static void SetAero(float airflowVolume, float airflowPitch, float reentryVolume, const Transform* at);
};
