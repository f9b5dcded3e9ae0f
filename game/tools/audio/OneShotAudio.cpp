/*
 * Adds the ending for the bay or the flight to its sound's name and plays that at its object.
 */
#include "game/tools/audio/OneShotAudio.h"

#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/scene/SceneState.h"

COMPONENT(OneShotAudio)

void OneShotAudio::Play() {
    if (audioConfig.name.empty()) return;
    const char* place = SceneState::IsBuildScene() ? "_Bay" : "_Flight";
    SoundPlayer::PlaySFXClip({audioConfig.name + place}, transform());
}
