/*
 * Keeps particle systems at the place where an exhaust meets a surface, with rates that follow the
 * throttle. AddParticles builds them from an effect record, and ApplyHit sets their rates and
 * moves them to the hit. The object stands on its own in the scene, and OnFrame removes it once
 * its flame is gone and the last particle has died.
 */
#include "game/ships/effects/flames/FlameGroundEffect.h"

#include <algorithm>

#include "engine/scene/Scene.h"
#include "game/ships/effects/EffectRecords.h"
#include "game/ships/effects/EffectWorld.h"

COMPONENT(FlameGroundEffect)

// The particles outlive the flame: dust settles when its engine is gone.
void FlameGroundEffectBase::AddParticles(const Component& flame, const char* effect) {
    owner = flame;
    const EffectRecord* record = EffectRecords::Effect(effect);
    if (!record) return;
    for (const std::string& name : record->systems) {
        const SystemRecord* system = EffectRecords::System(name);
        if (!system) continue;
        ParticleSystem& made = object().AddChild(name).Add<ParticleSystem>();
        made.advancesItself = !EffectWorld::main;
        made.loops = true;
        system->SetUp(made);
        // Silent until the first hit. The rate of the record is kept beside the system as the one
        // for full throttle.
        made.rate = 0;
        made.Play();
        particles.push_back({made, system->rate});
    }
}

void FlameGroundEffectBase::Clear() { ApplyHit(0); }

void FlameGroundEffectBase::ApplyHit(float throttle) {
    for (const FlameCollisionParticle& one : particles)
        if (one.particle) one.particle->rate = one.emissionRate * throttle;
}

void FlameGroundEffectBase::ApplyHit(float throttle, const Double3& point, const Double3& normal) {
    ApplyHit(throttle);
    // The object's up axis is turned onto the normal, so on a slope the particles rise away from
    // the slope.
    transform().SetPose(point, FromTo(Double3::up, normal));
    for (const FlameCollisionParticle& one : particles)
        if (one.particle) one.particle->floor = {point, normal};
}

void FlameGroundEffectBase::OnFrame() {
    if (owner) return;
    // The call is virtual: a derived effect also ends what it added, such as a sound.
    Clear();
    const bool settled = std::ranges::all_of(
        particles, [](const auto& one) { return !one.particle || one.particle->particles().empty(); });
    if (settled) object().Destroy();
}

FlameGroundEffect& FlameGroundEffect::MakeFor(const Component& flame) {
    FlameGroundEffect& made = flame.object().scene().Add("Ground Effect").Add<FlameGroundEffect>();
    made.AddParticles(flame, "groundEffect");
    return made;
}

void FlameGroundEffect::RunUpdate(float throttle, const Double3& nozzle, const Double3& exhaust) {
    const auto ground = throttle > 0 ? EffectWorld::FindGround(nozzle, exhaust, range) : std::nullopt;
    // Only the rates fall to zero. Pose and floor stay where the last hit was, for the particles
    // still in flight.
    if (!ground) return ApplyHit(0);
    // Throttle 0.05 gives half the dust, and from 0.1 on it is full.
    ApplyHit(std::min(throttle * 10, 1.0f), ground->point, ground->normal);  // a lander on a moon needs little thrust
    const auto colour = EffectWorld::ColourOf(*ground);
    for (const FlameCollisionParticle& one : particles)
        if (one.particle) one.particle->groundColour = colour;
}
