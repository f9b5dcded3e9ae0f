// A loop that sounds at its object for as long as its owner says so. One object has one.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/tools/audio/AudioClip.h"

class ContinuousAudio : public Component {
public:
    AudioClip audioConfig;

    void SetPlaying(bool on, float volume);  // playing already: takes the new volume
    void Stop() { SetPlaying(false, 0); }
    bool IsPlaying() const { return playing; }

    FIELDS(ContinuousAudio, audioConfig)

private:
    bool playing = false;
};
