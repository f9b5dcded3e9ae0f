// An effect on a part or astronaut: it plays where its object is, and flies on with what carries that.
#pragma once

#include "game/ships/effects/ParticleEffect.h"

class RigidBody;

class PartParticleEffect : public ParticleEffect {
public:
    enum class EmitFrom { Default = 0, CenterMass = 10, MeshRendererFirstChild = 20, MeshRendererCustom = 21 };
    EmitFrom emitFrom = EmitFrom::Default;  // the object, its part's centre of mass, or a surface
    Ref<Renderer> meshEmitter;
    float inheritVelocityMultiplier = 1;  // share of the carrier's velocity

    void Play(float size, std::optional<float> value = {});

    void OnEnabled() override { ValidateSettings(); }

    static const FieldList& Fields();

protected:
    void PrepareInstance() override;
    virtual void ValidateSettings();
    Ref<RigidBody> ownerRigidbody;  // looked up at each play

private:
    Renderer* FirstChildRenderer() const;
};
