/*
 * Builds the particle systems of a record below one object and runs them together with a moving
 * origin and a fading light. Enabled instances enter a shared list, through which StepAll, MoveAll
 * and Clear reach them. Play starts the emitters, Step carries the object on until the duration is
 * over, and a copy then waits for its last particle before it destroys its object.
 */
#include "game/ships/effects/VfxInstance.h"

#include <algorithm>

#include "game/ships/effects/EffectRecords.h"
#include "game/ships/effects/flames/FireLamps.h"

COMPONENT(VfxInstance)

namespace {
std::vector<VfxInstance*> activeInstances;
constexpr double slowing = 60;  // as the drag of smoke
}

void VfxInstance::OnEnabled() { activeInstances.push_back(this); }
void VfxInstance::OnDisabled() { std::erase(activeInstances, this); }

VfxInstance& VfxInstance::Make(SceneObject& object, const EffectRecord& record, bool inSpace) {
    VfxInstance& made = object.Add<VfxInstance>();
    // Only the address is kept, so the record must outlive the instance.
    made.record = &record;
    for (const std::string& name : inSpace && !record.space.empty() ? record.space : record.systems) {
        SceneObject& child = object.AddChild(name);
        ParticleSystem& particles = child.Add<ParticleSystem>();
        particles.duration = record.duration;
        particles.loops = record.loop;
        VfxParticleSystem& emitter = child.Add<VfxParticleSystem>();
        emitter.system = name;
        // Only the first system gets bursts that follow the effect's value; the list is still
        // empty just for that one.
        if (record.gradualBursts && made.emitters.empty())
            emitter.gradualValues = VfxParticleSystem::GradualValues{
                .emissionBursts = {true, int(record.gradualBursts->x), int(record.gradualBursts->y)}};
        made.emitters.push_back(emitter);
    }
    return made;
}

void VfxInstance::Play(const Double3& position, const Double3& newVelocity) {
    // A second call while it plays changes neither place, velocity nor time.
    if (isPlaying) return;
    velocity = newVelocity;
    transform().SetPosition(position);
    playTime = 0;
    isPlaying = true;
    for (const Ref<VfxParticleSystem>& emitter : emitters)
        if (emitter) emitter->Play(position, velocity);
    Shine();
}

void VfxInstance::Stop() {
    isPlaying = false;
    for (const Ref<VfxParticleSystem>& emitter : emitters)
        if (emitter) emitter->Stop();
}

void VfxInstance::SetEffectValue(float value) {
    for (const Ref<VfxParticleSystem>& emitter : emitters) emitter->SetEffectValue(value);
}
void VfxInstance::UpdateVelocity(const Double3& newVelocity) {
    for (const Ref<VfxParticleSystem>& emitter : emitters) emitter->SetSystemVelocity(newVelocity);
}
void VfxInstance::SetEmitterMeshRenderer(const Renderer* surface) {
    for (const Ref<VfxParticleSystem>& emitter : emitters) emitter->SetEmitterMeshRenderer(surface);
}

// Scale 4 takes twice as long: a duration of 3 seconds becomes 6, and the light lasts twice as
// long too.
double VfxInstance::TimeScale() const { return std::sqrt(std::abs(transform().scale().x)); }

void VfxInstance::Step(double seconds) {
    if (isPlaying) {
        playTime += seconds;
        transform().SetPosition(transform().position() + velocity * seconds);
        const ParticleAir& air = ParticleSystem::air;
        const Double3 past = velocity - air.wind;
        // Drag grows with the square of the speed through the air. At 10 past the wind, density
        // 0.01 and a step of 0.02 the share is 10 * 0.01 * 60 * 0.02 = 0.12, so 1.2 is lost. The
        // limit of 1 lets a long step end at the wind's speed instead of swinging beyond it.
        velocity -= past * std::min(past.magnitude() * air.density * slowing * seconds, 1.0);
        Shine();
        if (!record->loop && playTime > record->duration * TimeScale()) Stop();
    }
    const bool isDone = std::ranges::all_of(
        emitters, [](const auto& emitter) { return !emitter || !emitter->effect || emitter->effect->IsDone(); });
    // The time must have begun to run, or a copy that was made but not yet played would vanish at
    // once.
    if (destroysItself && isDone && playTime > 0) object().Destroy();
}

void VfxInstance::Shine() {
    if (!record->light) return;
    const GlowRecord& light = *record->light;
    // The strength falls with the square of what is left: halfway through it is 0.5 * 0.5, a
    // quarter.
    const double left = 1 - playTime / (light.last * TimeScale()), size = std::abs(transform().scale().x);
    const Double3 above = transform().position() - ParticleSystem::air.gravity.normalized() * (2.5 * size);
    if (left > 0)  // from above the ground, or that would stay dark
        FireLamps::Shine(*this, above, light.colour, light.strength * left * left, light.range * size);
}

void VfxInstance::StepAll(double seconds) {
    // Walks a copy of the list, since a step may destroy its instance, which then leaves the list.
    for (VfxInstance* instance : std::vector(activeInstances)) instance->Step(seconds);
}

void VfxInstance::MoveAll(const Double3& shift, const Rotation& turn, const Double3& speed, const Double3& spin) {
    for (VfxInstance* instance : activeInstances) {
        Transform& place = instance->transform();
        if (place.object.parent()) continue;  // moves with what it hangs on
        place.SetPose(turn * place.position() + shift, turn * place.rotation());
        // The place is already the new one here: the spin's share is taken at the turned and
        // shifted position, so SetPose must come first.
        instance->velocity = turn * instance->velocity + speed + Double3::Cross(spin, place.position());
    }
}

void VfxInstance::Clear() {
    for (VfxInstance* instance : std::vector(activeInstances)) instance->object().Destroy();
}
