// The effects that the world calls for: what breaks, bumps and splashes. First form: heard, not yet drawn.
#pragma once

#include "engine/math/Rotation.h"

class Part;
class Rocket;

class EffectManager {
public:
    static void PlayPartDestroyVFX(Part& part);
    // Size is the diagonal of what touched the ground; metres and m/s
    static void PlayPartTerrainBump(const Double3& place, const Double3& normal, float size, float speed);
    static void PlaySplashVFX(Rocket& rocket, const Double3& place, const Rotation& rotation);
};
