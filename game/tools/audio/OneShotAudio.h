// A sound that its object makes now and then, another one in the building bay than outside:
// "hatchOpen" is hatchOpen_Bay there and hatchOpen_Flight everywhere else.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/tools/audio/AudioClip.h"

class OneShotAudio : public Component {
public:
    AudioClip audioConfig;
    void Play();

    FIELDS(OneShotAudio, audioConfig)
};
