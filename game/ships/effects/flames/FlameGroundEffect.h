// What an exhaust stirs up where it meets something: the particles of one effect, as many as the throttle says.
#pragma once

#include <vector>

#include "engine/particles/ParticleSystem.h"

class FlameGroundEffectBase : public Component {
public:
    static constexpr double range = 50;  // metres that the exhaust reaches

    virtual void Clear();  // nothing new comes; what flies settles
    void OnFrame() override;

protected:
    void AddParticles(const Component& flame, const char* effect);
    // The throttle counts the particles; with a place, they come from there, upwards along the normal.
    void ApplyHit(float throttle);
    void ApplyHit(float throttle, const Double3& point, const Double3& normal);

    struct FlameCollisionParticle {
        Ref<ParticleSystem> particle;
        float emissionRate;  // at full throttle
    };
    std::vector<FlameCollisionParticle> particles;

private:
    Ref<const Component> owner;
};

// Dust below an engine
class FlameGroundEffect final : public FlameGroundEffectBase {
public:
    static FlameGroundEffect& MakeFor(const Component& flame);
    void RunUpdate(float throttle, const Double3& nozzle, const Double3& exhaust);
};
