// An effect that streams past what carries it, like fire around a ship: it faces the way back and keeps up.
#pragma once

#include "game/ships/effects/PartParticleEffect.h"

class VelocityAlignedEffect : public PartParticleEffect {
public:
    void SetEffectValue(float value);  // 0 ends it
    void OnPhysicsStep() override;

protected:
    void ValidateSettings() override;
};
