// The smoke that wells up when engines fire into the flame trench of a pad.
#pragma once

#include <vector>

#include "engine/particles/ParticleSystem.h"

class FlameTrenchSmoke : public Component {
public:
    static void AddToPads(SceneObject& site);  // the launch site of a flight

    float emission = 0;                    // particles for each tonne of thrust that counts, in a 60th of a second
    Ref<SceneObject> flameTrenchPosition;  // middle of the trench's floor, its up axis and sides
    float flameTrenchSize_X = 0, flameTrenchSize_Z = 0;  // half sizes of the floor, metres
    std::vector<Ref<ParticleSystem>> smokeParticles;

    void OnFrame() override;

private:
    float CountThrust() const;
    float CountExhaust(float thrust, const Transform& nozzle) const;
    float emissionCarry = 0;
};
