/*
 * Finds or makes the instance that shows a named effect, places it, starts it, and adds sound and
 * shake. What stays is kept in two instances, one for air and one for a vacuum, because the
 * particle systems of an instance are chosen when it is made. Other plays get a fresh copy that
 * removes itself.
 */
#include "game/ships/effects/ParticleEffect.h"

#include "engine/log/Log.h"
#include "engine/scene/Scene.h"
#include "game/ships/cameras/CameraShake.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/tools/audio/SoundPlayer.h"

COMPONENT(ParticleEffect)

SpawnType ParticleEffect::HowToSpawn() const {
    const EffectRecord* record = EffectRecords::Effect(effect);
    // An explicit type wins; otherwise a looping record stays and an unknown or single one is
    // spawned in the world.
    return spawnType.value_or(record && record->loop ? SpawnType::SceneReference : SpawnType::InstantiateWorld);
}

VfxInstance* ParticleEffect::Spawn(SceneObject* parent) {
    const EffectRecord* record = EffectRecords::Effect(effect);
    if (!record) return nullptr;
    // Asked at each play, so a ship that leaves the air changes over with the next one. Records
    // without systems for space use those for air.
    const bool space = !record->space.empty() && ParticleSystem::air.density < ParticleAir::vacuum;
    if (HowToSpawn() == SpawnType::SceneReference) {
        Ref<VfxInstance>& kept = space ? inSpace : inAir;
        if (!kept) kept = VfxInstance::Make(object().AddChild(effect), *record, space);
        return kept.get();
    }
    const bool hangs = HowToSpawn() == SpawnType::InstantiateChild && parent;
    SceneObject& copy = hangs ? parent->AddChild(effect) : object().scene().Add(effect);
    VfxInstance& made = VfxInstance::Make(copy, *record, space);
    made.destroysItself = true;
    return &made;
}

void ParticleEffect::Play(SceneObject* parent, std::optional<float> value, const Double3& position,
                          const Rotation& rotation, const Double3& velocity, float size) {
    if (!isEnabled) return;
    currentInstance = Spawn(parent);
    if (!currentInstance) return Log::Warning("Particle Effect not set for:" + object().name);
    // Must come before the start, so that the first particles already leave from the right surface
    // and in the right strength.
    PrepareInstance();
    if (value) currentInstance->SetEffectValue(*value);
    Transform& place = currentInstance->transform();
    // The size is meant in the scene: size 2 below a parent of scale 4 gives a local scale of 0.5.
    const Double3 outer = place.object.parent() ? place.object.parent()->transform.scale() : Double3::one;
    place.SetLocalScale({size / outer.x, size / outer.y, size / outer.z});
    place.SetPose(position, rotation);
    currentInstance->Play(position, velocity);

    const EffectRecord& record = *currentInstance->record;
    SoundPlayer::PlaySFXClip(audioClip.value_or(AudioClip{record.audioClip}), transform());
    if (record.shake) CameraShake::Add(record.shake->x, record.shake->y, position);
}

// Copies are left alone; they end with their own duration.
void ParticleEffect::Stop() {
    if (HowToSpawn() == SpawnType::SceneReference && currentInstance) currentInstance->Stop();
}
