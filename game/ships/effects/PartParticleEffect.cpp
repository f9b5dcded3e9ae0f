/*
 * Works out where an effect on a part or astronaut starts and how fast it moves, then leaves the
 * playing to ParticleEffect. That calls back into PrepareInstance before the start, which is where
 * a renderer's surface is handed to the emitters.
 */
#include "game/ships/effects/PartParticleEffect.h"

#include "engine/graphics/Renderer.h"
#include "engine/log/Log.h"
#include "engine/physics/RigidBody.h"
#include "game/ships/parts/Part.h"
#include "game/ships/players/Player.h"

DEFINE_FIELDS_FROM(PartParticleEffect, ParticleEffect, emitFrom, meshEmitter, inheritVelocityMultiplier)
COMPONENT(PartParticleEffect)

void PartParticleEffect::Play(float size, std::optional<float> value) {
    if (!isEnabled) return;
    const Player* player = object().GetAbove<Player>(true);
    const Part* part = object().GetAbove<Part>(true);
    // Looked up anew at each play, as the part may by then belong to another player; without a
    // body the effect starts at rest.
    ownerRigidbody = player ? player->Rigidbody() : nullptr;
    // No parent is needed for an instance that stays: Spawn hangs that below this object itself.
    SceneObject* parent = HowToSpawn() == SpawnType::InstantiateChild ? &object() : nullptr;
    // Without a part above there is no centre of mass, and the object's own position serves.
    const bool fromMiddle = emitFrom == EmitFrom::CenterMass && part;
    const Double3 position =
        fromMiddle ? part->transform().PointToWorld(Double3(part->centerOfMass)) : transform().position();
    const Double3 velocity =
        ownerRigidbody ? ownerRigidbody->velocity() * double(inheritVelocityMultiplier) : Double3::zero;
    ParticleEffect::Play(parent, value, position, transform().rotation(), velocity, size);
}

Renderer* PartParticleEffect::FirstChildRenderer() const {
    const SceneObject* from = meshEmitter ? &object() : object().parent();
    return from ? from->GetBelow<Renderer>(true) : nullptr;
}

void PartParticleEffect::PrepareInstance() {
    if (emitFrom == EmitFrom::MeshRendererFirstChild) currentInstance->SetEmitterMeshRenderer(FirstChildRenderer());
    if (emitFrom == EmitFrom::MeshRendererCustom) currentInstance->SetEmitterMeshRenderer(meshEmitter.get());
}

void PartParticleEffect::ValidateSettings() {
    const bool fromFirst = emitFrom == EmitFrom::MeshRendererFirstChild && !FirstChildRenderer();
    // Goes on to the error only if a surface is asked for and none is found. It just reports: such
    // an effect still plays, from the source that its record gave it.
    if (!fromFirst && !(emitFrom == EmitFrom::MeshRendererCustom && !meshEmitter)) return;
    Log::Error(object().name + " - PartParticleEffect EmitFromEnum is set to " +
               (fromFirst ? "MeshRendererFirstChild" : "MeshRendererCustom") + ", but no MeshRenderer is set");
}
