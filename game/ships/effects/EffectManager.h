// The effects that the world calls for: what breaks, bumps and splashes. Without one in the scene, they are only heard.
#pragma once

#include "game/ships/effects/ParticleEffect.h"

class Part;
class Rocket;

class EffectManager : public Component {
public:
    static inline Ref<EffectManager> main;
    EffectManager() { main = this; }
    static EffectManager& AddTo(Scene& scene);

    static void PlayPartDestroyVFX(Part& part, bool isBurnt);
    // Size is the diagonal of what touched the ground; metres and m/s
    static void PlayPartTerrainBump(const Double3& place, const Double3& normal, float size, float speed);
    // The rotation looks along the water's normal.
    static void PlaySplashVFX(Rocket& rocket, const Double3& place, const Rotation& rotation);
    static void PlaySplashVFX(const Double3& place, const Rotation& rotation, float volume);  // of an astronaut, m³
    static void PlayEffect(ParticleEffect* effect, const Double3& place, const Rotation& rotation,
                           const Double3& velocity, float size);

    void OnCreated() override;

    Ref<ParticleEffect> explosionVFX, destructionVFX, splash_VFX, partTerrainBump;
    float splashScale = 1;
};
