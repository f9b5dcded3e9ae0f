// Sparks and a glow where two parts join, and the sound of it.
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/tasks/Task.h"
#include "game/screens/build/tree/MagnetConnection.h"

class Light;
class ParticleSystem;

class WeldEffect : public Component {
public:
    static WeldEffect& AddTo(Scene& scene);

    void Play(const MagnetConnection& connection);
    void OnDetached(BuildNode& branch);  // its glow goes with it

private:
    Task<> EndGlow();

    Ref<ParticleSystem> weldSparks, weldGlare;
    Ref<Light> weldGlow;
    BuildNode* glowing = nullptr;  // the newest weld
    Routine ending;
};
