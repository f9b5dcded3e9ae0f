// An effect to be played by name: what it shows, in air and in a vacuum, its sound, and how it shakes the camera.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/SceneObject.h"
#include "game/ships/effects/VfxInstance.h"
#include "game/tools/audio/AudioClip.h"

enum class SpawnType {
    SceneReference,    // one that stays and is played again and again
    InstantiateChild,  // each time a new one, which hangs on what plays it
    InstantiateWorld   // each time a new one, which stays where it was played
};

class ParticleEffect : public Component {
public:
    bool isEnabled = true;
    std::string effect;                  // its record
    std::optional<SpawnType> spawnType;  // none: what loops stays, everything else stays where it was played
    std::optional<AudioClip> audioClip;  // none: that of the record
    Ref<VfxInstance> currentInstance;    // of the last play

    // In the scene. The value, from 0 to 1, tells how strong it is; the size how large.
    void Play(SceneObject* parent, std::optional<float> value, const Double3& position, const Rotation& rotation,
              const Double3& velocity, float size);
    void Stop();  // only what stays

    FIELDS(ParticleEffect, isEnabled, effect, spawnType, audioClip)

protected:
    virtual void PrepareInstance() {}  // before it is placed and started
    SpawnType HowToSpawn() const;

private:
    VfxInstance* Spawn(SceneObject* parent);
    Ref<VfxInstance> inAir, inSpace;  // those that stay
};
