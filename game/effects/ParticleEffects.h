// Smoke, puffs and blasts. First form: all calls, nothing is drawn.
#pragma once

#include <optional>

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"

// Goes on until it is stopped.
class VfxParticleSystem : public Component {
public:
    void Play(const Double3& position, const Double3& velocity);
    void Stop();
};

// One burst at its object.
class PartParticleEffect : public Component {
public:
    void Play(float size, std::optional<float> value = {});
};
