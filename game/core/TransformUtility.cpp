/*
 * Takes a vector into the world, then divides its components by the absolute scale, which must not
 * be zero.
 */
#include "game/core/TransformUtility.h"

#include "engine/scene/Transform.h"

Double3 TransformUtility::TransformVectorUnscaled(const Transform& transform, const Double3& vector) {
    const Double3 world = transform.VectorToWorld(vector), scale = transform.scale();
    return {world.x / std::abs(scale.x), world.y / std::abs(scale.y), world.z / std::abs(scale.z)};
}
