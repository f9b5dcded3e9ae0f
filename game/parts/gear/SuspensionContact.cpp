/*
 * Works out friction and side force where a suspension foot touches something, from the contact's
 * force, load and surfaces.
 */
#include "game/parts/gear/SuspensionContact.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/core/numbers/MathUtility.h"
#include "game/core/scene/GeneralExtensions.h"

RigidBody* SuspensionContact::otherBody() const { return otherCollider ? otherCollider->body() : nullptr; }

Friction SuspensionContact::Between() const {
    const auto surfaceOf = [](const Ref<Collider>& collider) {
        return collider && collider->surface ? &*collider->surface : nullptr;
    };
    return Friction::Between(surfaceOf(thisCollider), surfaceOf(otherCollider));
}

Double3 MathUtility::GetContactFriction(const RigidBody& body, const SuspensionContact& contact) {
    // Brakes the slip along the surface, up to what the contact can hold. With mass 2, load 0.5
    // and slip 3 it asks for 3; a contact force of 10 with friction 0.2 allows 2, so 2 it is.
    const Double3 slip = Double3::ProjectOnPlane(
        GeneralExtensions::GetRelativePointVelocity(body, contact.otherBody(), contact.point), contact.normal);
    const Double3 friction = slip * -(body.mass() * contact.load);
    const double most = contact.force.magnitude() * contact.GetDynamicFriction();
    return friction.IsLongerThan(most) ? friction.normalized() * most : friction;
}

Double3 MathUtility::GetContactSideForce(const SuspensionContact& contact, const Double3& gravity) {
    // Nearly without gravity there is no down, so the whole contact force counts as sideways.
    const Double3 down = gravity.IsLongerThan(1e-5) ? gravity.normalized() : Double3::zero;
    return (contact.force - down * Double3::Dot(down, contact.force)) * -contact.GetStaticFriction();
}
