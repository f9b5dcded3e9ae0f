// One effect at its place in the world: its particles and its light. Copies end with their last particle.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/ships/effects/VfxParticleSystem.h"

struct EffectRecord;
struct GlowRecord;

class VfxInstance : public Component {
public:
    static VfxInstance& Make(SceneObject& object, const EffectRecord& record, bool inSpace);

    std::vector<Ref<VfxParticleSystem>> emitters;
    const EffectRecord* record = nullptr;
    bool destroysItself = false;  // when it has stopped and nothing flies any more

    void Play(const Double3& position, const Double3& velocity);  // nothing while it plays
    void Stop();
    bool IsPlaying() const { return isPlaying; }
    void SetEffectValue(float value);  // 0 to 1
    void UpdateVelocity(const Double3& velocity);
    void SetEmitterMeshRenderer(const Renderer* surface);

    // All that are there
    static void Clear();
    static void StepAll(double seconds);
    static void MoveAll(const Double3& shift, const Rotation& turn, const Double3& speed, const Double3& spin);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Step(double seconds);
    void Shine();
    double TimeScale() const;  // large ones take their time

    bool isPlaying = false;
    double playTime = 0;
    Double3 velocity;  // of the object: the air holds it back
};
