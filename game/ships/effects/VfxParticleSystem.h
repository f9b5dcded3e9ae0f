// One kind of particles of an effect, by the name of its record. Beside a ParticleSystem it drives that one; on a part
// it makes one that follows it, so that smoke stays behind when the part is gone.
#pragma once

#include <optional>
#include <string>

#include "engine/particles/ParticleSystem.h"

// A count that rises evenly with the effect's value.
struct IntRangeBlock {
    bool enabled = false;
    int min = 0, max = 0;
    float At(float value) const;
};

class VfxParticleSystem : public Component {
public:
    std::string system;          // in EffectRecords
    Ref<ParticleSystem> effect;  // made when it is first played

    struct GradualValues {
        IntRangeBlock emissionOverTime, emissionBursts;
    };
    std::optional<GradualValues> gradualValues;

    void Play();
    void Play(const Double3& position, const Double3& velocity);  // both in the scene
    void Stop();                                                  // those that fly live on
    void SetEffectValue(float value);                             // 0 to 1
    void SetSystemVelocity(const Double3& velocity);              // those that fly change with it
    void SetEmitterMeshRenderer(const Renderer* surface);

    void OnDestroyed() override;

    FIELDS(VfxParticleSystem, system)

private:
    void MakeEffect();
};
