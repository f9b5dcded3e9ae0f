/*
 * Defines the play and stop calls of particle effects, which do nothing.
 */
#include "game/effects/ParticleEffects.h"

COMPONENT(VfxParticleSystem)
COMPONENT(PartParticleEffect)

void VfxParticleSystem::Play(const Double3&, const Double3&) {}
void VfxParticleSystem::Stop() {}
void PartParticleEffect::Play(float, std::optional<float>) {}
