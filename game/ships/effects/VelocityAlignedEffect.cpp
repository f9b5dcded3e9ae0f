/*
 * Keeps one lasting effect running while its value is above 0, turned against the carrier's
 * velocity, and passes that velocity on in each physics step. It relies on an instance that stays.
 */
#include "game/ships/effects/VelocityAlignedEffect.h"

#include "engine/log/Log.h"
#include "engine/physics/RigidBody.h"

COMPONENT(VelocityAlignedEffect)

void VelocityAlignedEffect::SetEffectValue(float value) {
    if (value == 0) return Stop();
    // Called for each new value; an instance that already plays is not started again.
    Play(1);
    if (!currentInstance) return;
    currentInstance->SetEffectValue(value);
    if (ownerRigidbody) currentInstance->transform().LookAlong(-ownerRigidbody->velocity());
}

void VelocityAlignedEffect::OnPhysicsStep() {
    if (currentInstance && ownerRigidbody) currentInstance->UpdateVelocity(ownerRigidbody->velocity());
}

void VelocityAlignedEffect::ValidateSettings() {
    PartParticleEffect::ValidateSettings();
    // Other types would make a new copy with each value, and Stop would not reach them.
    if (!effect.empty() && HowToSpawn() != SpawnType::SceneReference)
        Log::Error(object().name + " - VelocityAlignedEffect - spawnType must be SceneReference");
}
