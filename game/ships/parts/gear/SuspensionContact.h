// Where a sprung foot stands in this physics step, and what it bears there. World axes, metres, kilonewtons.
#pragma once

#include "engine/math/Double3.h"
#include "engine/physics/SurfaceMaterial.h"
#include "engine/scene/Ref.h"

class Collider;
class RigidBody;

struct SuspensionContact {
    Double3 point, normal;
    double distance = 0;  // from the top of the spring to the ground, along the spring
    Ref<Collider> thisCollider, otherCollider;
    Double3 force;    // on the rocket: of the spring, and of the contact itself if the foot's collider touched
    double load = 0;  // its share of the rocket's weight

    RigidBody* otherBody() const;  // none: ground
    double GetStaticFriction() const { return Between().atRest; }
    double GetDynamicFriction() const { return Between().sliding; }

    // Forces that keep the foot from sliding
    Double3 GetContactFriction(const RigidBody& body) const;
    Double3 GetContactSideForce(const Double3& gravity) const;

private:
    Friction Between() const;
};
