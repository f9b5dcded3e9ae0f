// Many small things that fly off from one place. First form: it takes every call and shows nothing.
#pragma once

#include <vector>

#include "engine/math/Rotation.h"
#include "engine/scene/ComponentType.h"

struct Particle {
    Double3 position, velocity;  // in the scene
    float age = 0, lifetime = 0;
};

class ParticleSystem : public Component {
public:
    void Play() {}
    void Stop() {}     // none come any more; those that fly live on
    void Emit(int) {}  // so many at once
    void Advance(double /*seconds*/) {}
    std::vector<Particle>& particles() { return flying; }
    static void MoveAll(const Double3& /*shift*/, const Rotation& /*turn*/) {}  // with the scene's origin

private:
    std::vector<Particle> flying;
};
