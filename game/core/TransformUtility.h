// Directions and poses of scene objects, where the game's rules differ from the engine's.
#pragma once

#include "engine/math/Rotation.h"

class Transform;

class TransformUtility {
public:
    // Into the world by turn and scale, then without the size of the scale.
    static Double3 TransformVectorUnscaled(const Transform& transform, const Double3& vector);
};
