/*
 * Casts one ray from a point on the part and tells whether the first thing it meets belongs to the
 * same rocket.
 */
#include "game/ships/parts/gear/CoverCheck.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/core/scene/TransformUtility.h"

COMPONENT(CoverCheck)

bool CoverCheck::IsCovered() const {
    // The direction is turned but not scaled, so rayLength stays in metres on a scaled part.
    const auto hit =
        Physics::FirstRayHit(transform().PointToWorld(Double3(rayStart)),
                             TransformUtility::TransformVectorUnscaled(transform(), Double3(rayDirection)), rayLength);
    return hit && rocket && hit->collider->body() && hit->collider->body() == rocket->rb.get();
}
