/*
 * Carries a rocket on sprung feet. In a physics step, RunFixedUpdate_For_Suspensions first lets
 * each switched-on foot find its contact and work out its spring and damper in Step, then scales
 * the dampers by one common share, applies the forces and spreads the load. A contact comes from a
 * collision noted since the foot's last step, or else from a ray along the spring.
 * springCompression is 0 when fully out and 1 when fully pressed in, the reverse of the piston's
 * position.
 */
#include "game/parts/gear/SuspensionModule.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/math/Motion.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/core/numbers/MathUtility.h"
#include "game/core/scene/GeneralExtensions.h"
#include "game/parts/SavedNumber.h"
#include "game/rockets/Rocket.h"
#include "game/world/SafeForce.h"

DEFINE_FIELDS(SuspensionModule, moving, colliders, maxMass, minDot, springStrength, damperStrength, springStart,
              springLength, origin, rayDirection, rayLength, extendedPos)
COMPONENT(SuspensionModule)

namespace {
constexpr double opening = 1;  // seconds in which a spring reaches its full length, also when nothing presses on it
constexpr int mostHits = 10;
}

// The foot

void SuspensionModule::Initialize() {
    UpdateRayGeometry();
    for (const Ref<Collider>& collider : colliders)
        if (collider) collider->filter = [this](ContactCandidates& candidates) { DropGroundContacts(candidates); };
}

void SuspensionModule::SwitchOn() {
    isEnabled = true;
    // Starts pressed in and without reach, so that the foot unfolds over the opening time instead
    // of striking the ground at full length.
    springCompression = 1;
    reach = 0;
}

void SuspensionModule::SetPistonPosition(float position) {
    pistonPosition = position;
    if (!moving) return;
    // Position 0 is pressed in, 1 is out: with springLength 0.4 and position 0.25 the piece stands
    // 0.3 short of extendedPos.
    const Vector3 compressedPos = extendedPos - rayDirection * springLength;
    moving->transform.SetLocalPosition(
        Double3(compressedPos + (extendedPos - compressedPos) * std::clamp(position, 0.f, 1.f)));
}

void SuspensionModule::UpdateRayGeometry() {
    const Transform& frame = transform();
    // Measured through the transform, so a part scaled to twice its size gets a ray and spring
    // twice as long.
    const auto lengthOf = [&](float length) { return frame.VectorToWorld(Double3(rayDirection * length)).magnitude(); };
    worldRayDirection = frame.DirectionToWorld(Double3(rayDirection));
    worldRayLength = lengthOf(rayLength);
    worldSpringStart = lengthOf(springStart);
    worldSpringLength = lengthOf(springLength);
}

// What it stands on

// While the spring has a way to go, it bears the ground; the colliders feel the rest. Whatever comes from the side ends
// the search: then all of it is felt.
void SuspensionModule::DropGroundContacts(ContactCandidates& candidates) const {
    if (!isEnabled || springCompression >= 1) return;
    for (ContactCandidates::Point& point : candidates.points) {
        if (std::max(0.0, -Double3::Dot(worldRayDirection, point.normal)) < minDot) return;
        point.dropped = true;
    }
}

void SuspensionModule::ListenTo(RigidBody* body) {
    // Called in every step, so the same body must not be subscribed to twice. When the foot passes
    // to another body, the old one is let go first.
    if (heard == body) return;
    if (heard) {
        heard->onContactEnter.Remove(this, &SuspensionModule::NoteCollision);
        heard->onContactStay.Remove(this, &SuspensionModule::NoteCollision);
    }
    heard = body;
    body->onContactEnter.Add(this, &SuspensionModule::NoteCollision);
    body->onContactStay.Add(this, &SuspensionModule::NoteCollision);
}

void SuspensionModule::NoteCollision(const Contact& collision) {
    if (!isEnabled || collision.points.empty() || std::ranges::find(colliders, collision.own) == colliders.end())
        return;
    Double3 impulse;
    for (const ContactPoint& point : collision.points) impulse += point.impulse;
    const ContactPoint& last = collision.points.back();
    // A later collision in the same step replaces an earlier one. Impulse over step length gives
    // the mean force: 0.4 in 0.02 s is 20.
    pendingContact = {.point = last.position,
                      .normal = last.normal,
                      .distance = worldSpringLength * (1 - springCompression),
                      .thisCollider = collision.own,
                      .otherCollider = collision.other,
                      .force = impulse / Clock::stepLength};
}

std::optional<SuspensionContact> SuspensionModule::FindContact(const RigidBody& own) const {
    if (pendingContact) return pendingContact;
    const auto hits = Physics::RayHits(transform().PointToWorld(Double3(origin)), worldRayDirection, worldRayLength,
                                       Layer::forRays, mostHits);
    for (const RayHit& hit : hits) {
        if (hit.distance > worldSpringStart + worldSpringLength * reach) continue;
        // The dot is 1 for ground square to the ray and 0 for a wall along it. With minDot 0.5,
        // slopes up to 60 degrees carry the foot.
        if (std::max(0.0, -Double3::Dot(worldRayDirection, hit.normal)) < minDot) continue;
        if (hit.collider->body() == &own) continue;
        return SuspensionContact{.point = hit.point,
                                 .normal = hit.normal,
                                 .distance = std::max(0.0, hit.distance - worldSpringStart),
                                 .thisCollider = colliders.empty() ? nullptr : colliders.front(),
                                 .otherCollider = hit.collider};
    }
    return {};
}

// Its forces

void SuspensionModule::Step(const RigidBody& own, double gravity) {
    UpdateRayGeometry();
    reach = std::min(1.0, reach + Clock::stepLength / opening);
    const std::optional<SuspensionContact> found = FindContact(own);
    pendingContact.reset();
    hasContact = found.has_value();
    if (found) {
        contact = *found;
        // Strength follows the weight, up to maxMass: with springStrength 2, maxMass 10 and
        // gravity 9.8, a mass of 4 gives 78.4, and a mass of 30 gives 196.
        const float strength = springStrength * float(std::min(double(maxMass), own.mass()) * gravity);
        const float length = float(worldSpringLength), pressedIn = length - float(contact.distance);
        // What hasn't unfolded yet doesn't push. With length 2, reach 0.75 and the contact at
        // distance 1, pressedIn is 1 and notYetOut 0.5, so the spring gives a quarter of its
        // strength.
        const float notYetOut = length * float(1 - reach);
        float before = springCompression;
        const float still = strength * (pressedIn - notYetOut) / length;
        // The damper is the difference between two calls, one with damping and one without. Both
        // must start from the compression of the last step, hence the copy in before.
        const float all = MathUtility::SpringDamperForce(strength, damperStrength * strength * 20, length, pressedIn,
                                                         springCompression);
        spring = worldRayDirection * -still;
        damper = worldRayDirection * -(all - MathUtility::SpringDamperForce(strength, 0, length, pressedIn, before));
    } else {
        // In the air the foot moves out to its present reach, at a full length per opening time at
        // most.
        springCompression = float(MoveTowards(springCompression, 1 - reach, Clock::stepLength / opening));
    }
    SetPistonPosition(1 - springCompression);
}

// The dampers together take at most the motion that there is: beyond that they would push it the other way.
double SuspensionModule::ShareOfDampers(const RigidBody& own, const std::vector<SuspensionModule*>& standing) {
    Double3 push, turn;
    double power = 0;
    for (const SuspensionModule* foot : standing) {
        const Double3& point = foot->contact.point;
        push += foot->damper;
        turn += Double3::Cross(point - own.centreOfMass(), foot->damper);
        power += Double3::Dot(foot->damper,
                              GeneralExtensions::GetRelativePointVelocity(own, foot->contact.otherBody(), point));
    }
    const Double3 inertia = own.inertia(), localTurn = own.transform().DirectionToLocal(turn);
    // Gain is how much the full dampers change their own power within one step, through push and
    // turn. One foot in line with the centre of mass, mass 2, sinking at 3 with a damper of 400
    // and a step of 0.02: power is -1200, gain 1600, the share 0.75. The remaining 300 stops the
    // motion exactly.
    const double gain =
        Clock::stepLength * (push.sqrMagnitude() / own.mass() + localTurn.x * localTurn.x / inertia.x +
                             localTurn.y * localTurn.y / inertia.y + localTurn.z * localTurn.z / inertia.z);
    return gain > 0 ? std::clamp(-power / gain, 0.0, 1.0) : 0;
}

void SuspensionModule::RunFixedUpdate_For_Suspensions(Rocket& rocket, double gravity) {
    RigidBody& own = *rocket.rb;
    std::vector<SuspensionModule*> standing;
    for (SuspensionModule* foot : rocket.GetModules<SuspensionModule>()) {
        foot->ListenTo(&own);
        foot->hasContact = false;
        if (!foot->isEnabled) continue;
        foot->Step(own, gravity);
        if (foot->hasContact) standing.push_back(foot);
    }
    if (standing.empty()) return;
    rocket.NoteCarried();

    // Needs the dampers of all standing feet, so no force is applied before each foot has made its
    // step.
    const double share = ShareOfDampers(own, standing);
    double carried = 0;
    for (SuspensionModule* foot : standing) {
        SuspensionContact& contact = foot->contact;
        const Double3 force = foot->spring + foot->damper * share;
        SafeForce::AddForceAtPosition(own, force, contact.point);
        if (RigidBody* other = contact.otherBody()) SafeForce::AddForceAtPosition(*other, -force, contact.point);
        // After a collision the contact already holds the force that the colliders bore; the
        // spring's comes on top.
        contact.force += force;
        carried += contact.force.magnitude();
    }
    // Keeps the sum of the loads at 1 or below. At a weight of 100, two feet bearing 30 each get
    // 0.3; bearing 80 each, they get 0.5.
    const double weight = std::max(own.mass() * gravity, carried);
    if (weight > 0)
        for (SuspensionModule* foot : standing) foot->contact.load = foot->contact.force.magnitude() / weight;
}

// Saved variables

std::vector<std::string> SuspensionModule::Values() const {
    return {SavedFlag(isEnabled), SavedNumber(pistonPosition)};
}

void SuspensionModule::SetValues(const std::vector<std::string>& values) {
    ReadSavedFlag(values, 0, isEnabled);
    float position = pistonPosition;
    ReadSavedShare(values, 1, position);
    SetPistonPosition(position);
    // The next step goes on from the compression, so it has to match the loaded piston.
    springCompression = 1 - position;
}
