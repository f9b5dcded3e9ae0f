// How a sound is played: its clip, loudness and range of pitches. content/sound/mixing.json says what differs.
#pragma once

#include <memory>

#include "engine/sound/SoundClip.h"
#include "game/tools/audio/AudioClip.h"

struct AudioClipConfig {
    std::shared_ptr<const SoundClip> clip;  // may be none
    float volume = 1;                       // half of it is played: loud moments need room
    float pitchMin = 1, pitchMax = 1;
    FIELDS(AudioClipConfig, volume, pitchMin, pitchMax)

    float Volume() const { return volume * 0.5f; }
    float RandomPitch() const;  // another one each time
};

// The sounds of the game by name. A missing or broken one is one line in the log, then silence.
class SoundLibrary {
public:
    static AudioClipConfig Find(const AudioClip& sound);
    static std::shared_ptr<const SoundClip> FindMusic(const std::string& name);
    static void LoadInBackground();  // so that no first shot has to wait
};
