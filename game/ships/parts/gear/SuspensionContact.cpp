/*
 * Works out, from what a foot bears and the two surfaces in touch, the forces that hold it against
 * sliding.
 */
#include "game/ships/parts/gear/SuspensionContact.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/tools/core/scene/GeneralExtensions.h"

RigidBody* SuspensionContact::otherBody() const { return otherCollider ? otherCollider->body() : nullptr; }

Friction SuspensionContact::Between() const {
    const auto surfaceOf = [](const Ref<Collider>& collider) {
        return collider && collider->surface ? &*collider->surface : nullptr;
    };
    return Friction::Between(surfaceOf(thisCollider), surfaceOf(otherCollider));
}

Double3 SuspensionContact::GetContactFriction(const RigidBody& body) const {
    const Double3 slip =
        Double3::ProjectOnPlane(GeneralExtensions::GetRelativePointVelocity(body, otherBody(), point), normal);
    // Brakes by 1 kN per tonne borne and m/s of slip: a load of 0.5 on 10 t at 2 m/s gives 10 kN,
    // unless sliding friction allows less.
    const Double3 friction = slip * -(body.mass() * load);
    const double most = force.magnitude() * GetDynamicFriction();
    return friction.IsLongerThan(most) ? friction.normalized() * most : friction;
}

Double3 SuspensionContact::GetContactSideForce(const Double3& gravity) const {
    // Without gravity there is no down, and the whole force counts as sideways.
    const Double3 down = gravity.IsLongerThan(1e-5) ? gravity.normalized() : Double3::zero;
    return (force - down * Double3::Dot(down, force)) * -GetStaticFriction();
}
