/*
 * Plays the configured sound in its variant for the scene: "Click" becomes "Click_Bay" or
 * "Click_Flight".
 */
#include "game/audio/OneShotAudio.h"

#include "game/audio/SoundPlayer.h"
#include "game/core/scene/SceneState.h"

COMPONENT(OneShotAudio)

void OneShotAudio::Play() {
    if (audioConfig.name.empty()) return;
    const char* place = SceneState::IsBuildScene() ? "_Bay" : "_Flight";
    SoundPlayer::PlaySFXClip({audioConfig.name + place}, transform());
}
