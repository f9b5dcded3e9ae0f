/*
 * Drives one particle system by the name of its record and creates it when first needed. A system
 * beside this component is used if there is one; otherwise a separate object in the scene is made
 * that follows this one, so its particles can outlive the part. Calls that set something up go
 * through MakeEffect, while Stop and SetSystemVelocity do nothing before there is a system.
 */
#include "game/ships/effects/VfxParticleSystem.h"

#include <algorithm>

#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/effects/EffectWorld.h"

COMPONENT(VfxParticleSystem)

float IntRangeBlock::At(float value) const {
    // From 10 to 30, a value of 0.5 gives 20; values outside 0 to 1 count as the nearer end.
    return float(min) + std::clamp(value, 0.0f, 1.0f) * (float(max) - float(min));
}

void VfxParticleSystem::MakeEffect() {
    if (effect) return;
    const SystemRecord* record = EffectRecords::System(system);
    if (!record) return;
    effect = object().Get<ParticleSystem>();
    if (!effect) {
        effect = object().scene().Add(system).Add<ParticleSystem>();
        effect->Follow(object());
        effect->loops = true;
    }
    // Where an EffectWorld exists the system must not advance by itself as well.
    effect->advancesItself = !EffectWorld::main;
    record->SetUp(*effect);
}

void VfxParticleSystem::Play() {
    MakeEffect();
    if (effect) effect->Play();
}

void VfxParticleSystem::Play(const Double3& position, const Double3& velocity) {
    if (effect && effect->IsPlaying()) return;
    MakeEffect();
    transform().SetPosition(position);
    // Set before the start, so that the first particles already fly with the carrier.
    if (effect) effect->carrier = velocity;
    Play();
}

void VfxParticleSystem::Stop() {
    if (effect) effect->Stop();
}

void VfxParticleSystem::SetEffectValue(float value) {
    if (!gradualValues) return;
    MakeEffect();
    if (!effect) return;
    if (gradualValues->emissionOverTime.enabled) effect->rate = gradualValues->emissionOverTime.At(value);
    if (gradualValues->emissionBursts.enabled)
        for (ParticleSystem::Burst& burst : effect->bursts) burst.count = int(gradualValues->emissionBursts.At(value));
}

void VfxParticleSystem::SetSystemVelocity(const Double3& velocity) {
    if (!effect) return;
    // Adds only the change, so particles keep their motion relative to the carrier: from 100 to
    // 103, each gains 3.
    const Double3 change = velocity - effect->carrier;
    for (Particle& one : effect->particles()) one.velocity += change;
    effect->carrier = velocity;
}

void VfxParticleSystem::SetEmitterMeshRenderer(const Renderer* surface) {
    MakeEffect();
    if (surface && effect) effect->source = {.shape = ParticleSource::Shape::Surface, .surface = surface};
}

// A system made here lives on its own object and loops, so it has to be told that its source is
// gone.
void VfxParticleSystem::OnDestroyed() { Stop(); }
