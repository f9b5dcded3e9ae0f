/*
 * Finds the ground under a sprung foot in every physics step, pushes the rocket off it with a
 * spring, brakes its sliding and sets the foot between its two marks. Ground comes from the foot's
 * own collisions if there were any, else from a ray along the spring. The contact filter and the
 * collision handler work between steps: the first lets the spring carry the load until the foot is
 * pressed in, the second notes touches for TryGetContact to use up. springDirection is renewed
 * each frame, compressionRatio by the spring.
 */
#include "game/ships/parts/gear/LandingLegSuspension.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/world/SafeForce.h"
#include "game/tools/core/numbers/MathUtility.h"
#include "game/tools/core/scene/GeneralExtensions.h"

DEFINE_FIELDS(LandingLegSuspension, moving, colliders, idlePosition, maxPosition, rayStart, forcePoint, minDot,
              maxCompression, springLength, springConstant, damperConstant, defaultStaticFriction)
COMPONENT(LandingLegSuspension)

void LandingLegSuspension::OnStart() {
    if (!rocket) return;
    // These events are for the whole rocket's body, so NoteCollision has to pick out the foot's
    // own colliders.
    rocket->rb->onContactEnter.Add(this, &LandingLegSuspension::NoteCollision);
    rocket->rb->onContactStay.Add(this, &LandingLegSuspension::NoteCollision);
    for (const Ref<Collider>& collider : colliders)
        if (collider) collider->filter = [this](ContactCandidates& candidates) { ModifyContacts(candidates); };
}

Double3 LandingLegSuspension::GetSpringDirection() const {
    return (idlePosition->transform.position() - maxPosition->transform.position()).normalized();
}

bool LandingLegSuspension::Faces(const Double3& normal) const {
    // The normal points against the spring, so ground met squarely gives 1 and a surface facing
    // away gives 0. With a minDot of 0 every surface passes.
    return std::max(0.0, -Double3::Dot(springDirection, normal)) >= minDot;
}

// What it stands on

void LandingLegSuspension::ModifyContacts(ContactCandidates& candidates) const {
    // Until the foot is all the way in, touches that face the spring are dropped, or the colliders
    // would carry what the spring should. From there on they stay and bear the load.
    if (compressionRatio >= maxCompression) return;
    // Or-ed in, so a point that was already dropped stays so.
    for (ContactCandidates::Point& point : candidates.points) point.dropped |= Faces(point.normal);
}

void LandingLegSuspension::NoteCollision(const Contact& collision) {
    if (std::ranges::find(colliders, collision.own) == colliders.end()) return;
    // Each point overwrites the one before, so the last one counts. The distance of 0 means a
    // fully pressed spring, and impulse over step length gives force: 0.1 in 0.02 s is 5 kN.
    for (const ContactPoint& point : collision.points)
        touching = {rayStart->transform.position(), point.normal, 0, collision.other,
                    point.impulse / Clock::stepLength};
}

std::optional<LandingLegSuspension::Ground> LandingLegSuspension::TryGetContact() {
    // Taken out as it is read, so a touch serves one step and doesn't hold up a foot that has
    // since lifted off.
    if (touching) return std::exchange(touching, std::nullopt);
    // Goes through all hits, since the ray may meet the rocket's own colliders before the ground.
    for (const RayHit& hit : Physics::RayHits(rayStart->transform.position(), GetSpringDirection(), springLength))
        if (Faces(hit.normal) && hit.collider->body() != rocket->rb.get())
            return Ground{hit.point, hit.normal, hit.distance, hit.collider, {}};
    return {};
}

// Its forces

void LandingLegSuspension::OnPhysicsStep() {
    if (!rocket || !rocket->PhysicsMode()) return;
    // The spring comes first: its push and the force of the foot's touch together are the load
    // that friction is reckoned from.
    if (const auto ground = TryGetContact()) ApplyFriction(*ground, ApplySpringForce(*ground) + ground->force);
    // A ratio of 0.4 with a maxCompression of 0.8 puts the foot half way; beyond 0.8 it stays at
    // the inner mark.
    const double pressedIn = std::clamp(compressionRatio / maxCompression, 0.f, 1.f);
    const Double3 out = idlePosition->transform.position(), in = maxPosition->transform.position();
    moving->transform.SetPosition(out + (in - out) * pressedIn);
}

Double3 LandingLegSuspension::ApplySpringForce(const Ground& ground) {
    // With a springLength of 1, ground at 0.7 presses the spring by 0.3.
    const float force = MathUtility::SpringDamperForce(springConstant, damperConstant, springLength,
                                                       springLength - float(ground.distance), compressionRatio);
    // Along the ground's normal, so it has no sideways part, and weaker the more the ground is
    // tilted against the spring.
    const Double3 push = ground.normal * (force * std::max(0.0, -Double3::Dot(ground.normal, springDirection)));
    Push(ground, push);
    return push;
}

void LandingLegSuspension::ApplyFriction(const Ground& ground, const Double3& load) {
    const RigidBody* other = ground.collider ? ground.collider->body() : nullptr;
    const bool hasSurface = ground.collider && ground.collider->surface;
    const double friction = hasSurface ? ground.collider->surface->staticFriction : defaultStaticFriction;
    const Double3 slip = Double3::ProjectOnPlane(
        GeneralExtensions::GetRelativePointVelocity(*rocket->rb, other, forcePoint->transform.position()),
        ground.normal);
    // Lets friction fade with the slip instead of throwing the foot back and forth. At 10 t and
    // 0.1 m/s it is at most 2 kN, which takes 0.004 m/s off in a step of 0.02 s.
    const double most = 2 * slip.magnitude() * rocket->rb->mass();
    Push(ground, slip.normalized() * -std::min(load.magnitude() * friction, most));
}

void LandingLegSuspension::Push(const Ground& ground, const Double3& force) {
    const Double3 point = forcePoint->transform.position();
    SafeForce::AddForceAtPosition(*rocket->rb, force, point);
    // Ground without a body takes no counterforce.
    if (RigidBody* other = ground.collider ? ground.collider->body() : nullptr)
        SafeForce::AddForceAtPosition(*other, -force, ground.collider->ClosestPoint(point));
}
