/*
 * Plays the sounds of parts that break or hit the ground and of rockets that splash, at the place
 * where it happens.
 */
#include "game/effects/EffectManager.h"

#include "engine/physics/RigidBody.h"
#include "game/audio/SoundPlayer.h"
#include "game/parts/Part.h"
#include "game/parts/fuel/ResourceModule.h"
#include "game/rockets/Rocket.h"

namespace {
constexpr double heavy = 50, medium = 5;  // tonnes
}

void EffectManager::PlayPartDestroyVFX(Part& part) {
    // Parts without a water collider go without a sound.
    if (!part.waterCollider) return;
    SoundPlayer::PlaySFXClip({part.GetModule<ResourceModule>() ? "explosion" : "destruction"},
                             part.transform().position());
}

void EffectManager::PlayPartTerrainBump(const Double3& place, const Double3&, float, float) {
    SoundPlayer::PlaySFXClip({"groundThud"}, place);
}

void EffectManager::PlaySplashVFX(Rocket& rocket, const Double3& place, const Rotation&) {
    const double mass = rocket.rb->mass();
    // Both limits are strict: 50 tonnes still make a medium splash, 5 tonnes a light one.
    SoundPlayer::PlaySFXClip({mass > heavy ? "splashHeavy" : mass > medium ? "splashMedium" : "splashLight"}, place);
}
