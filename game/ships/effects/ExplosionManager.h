// Explosions that belong to a place on the planet: they keep it while the scene's origin moves, and go after 8 seconds
// of real time.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"
#include "game/tools/audio/AudioClip.h"

class ExplosionManager : public Component {
public:
    static inline Ref<ExplosionManager> main;  // none: all calls do nothing
    ExplosionManager() { main = this; }

    struct ExplosionEffect {
        Ref<SceneObject> effectObject;
        Double3 planetPosition;  // in the frame of the view
        Routine lifetimeRoutine;
    };
    std::string explosionTemplate = "explosionVFX";  // the record that it shows
    AudioClip explosionAudio{"explosion"};
    std::vector<std::shared_ptr<ExplosionEffect>> activeEffects;  // the oldest first

    static void CreateExplosionLocalPos(const Double3& scenePosition, float size);
    static void UpdateEffectPositions();  // after every step of the world
    static void DestroyAllEffects();

private:
    Task<> RemoveAfterDelay(std::weak_ptr<ExplosionEffect> effect, double seconds);
    void RemoveEffect(const std::shared_ptr<ExplosionEffect>& effect);
};
