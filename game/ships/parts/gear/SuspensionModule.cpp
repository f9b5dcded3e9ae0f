/*
 * Holds a rocket up on sprung feet. For each enabled foot Step finds what lies below, by ray or
 * from a collision noted before, and turns the spring's travel into a push and a slope.
 * ShareTheWork solves the forces of the standing feet together, and RunFixedUpdate_For_Suspensions
 * applies them and records each foot's share of the load. In between, a filter on the foot's
 * colliders uses the compression that Step left to drop contacts which the spring already bears.
 */
#include "game/ships/parts/gear/SuspensionModule.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/math/Motion.h"
#include "engine/physics/BodyMotion.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/world/SafeForce.h"

DEFINE_FIELDS(SuspensionModule, moving, colliders, maxMass, minDot, springStrength, damperStrength, springStart,
              springLength, origin, rayDirection, rayLength, extendedPos)
COMPONENT(SuspensionModule)

namespace {
constexpr double opening = 1.2;      // seconds in which a foot comes out all the way
constexpr double lettingDown = 0.5;  // m/s
constexpr int mostHits = 10;
constexpr double leastDamping = 1.4;  // where little weight leaves little, as on the Moon, ships would hop for long
}

// The foot

void SuspensionModule::Initialize() {
    UpdateRayGeometry();
    for (const Ref<Collider>& collider : colliders)
        if (collider) collider->filter = [this](ContactCandidates& candidates) { DropGroundContacts(candidates); };
}

void SuspensionModule::SwitchOn() {
    isEnabled = true;
    letsDown = false;
    springCompression = 1;
    // Negative marks that the start is still to be measured, which the first ReachOut does.
    reach = reachAtStart = -1;  // from where there is ground
}

bool SuspensionModule::LetDown() {
    // Only asks for it: Step then draws the foot in, and switches it off once it has borne nothing
    // for 0.2 s.
    letsDown = isEnabled;
    return isEnabled;
}

void SuspensionModule::SetPistonPosition(float position) {
    // Small changes are skipped, but the two ends always pass, so the piston truly arrives at 0
    // and 1.
    if (std::abs(position - pistonPosition) < 1e-4f && position != 0 && position != 1) return;  // rests
    pistonPosition = position;
    MovePiston();
}

void SuspensionModule::MovePiston() {
    if (!moving) return;
    // Position 0 is the foot pushed in by springLength, 1 the foot all the way out.
    const Vector3 compressedPos = extendedPos - rayDirection * springLength;
    moving->transform.SetLocalPosition(
        Double3(compressedPos + (extendedPos - compressedPos) * std::clamp(pistonPosition, 0.f, 1.f)));
}

void SuspensionModule::UpdateRayGeometry() {
    const Transform& frame = transform();
    const auto lengthOf = [&](float length) { return frame.VectorToWorld(Double3(rayDirection * length)).magnitude(); };
    worldRayDirection = frame.DirectionToWorld(Double3(rayDirection));
    worldRayLength = lengthOf(rayLength);
    worldSpringStart = lengthOf(springStart);
    worldSpringLength = lengthOf(springLength);
}

// What it stands on

// While the spring has a way to go, it bears the ground; the colliders feel the rest. Whatever comes from the side ends
// the search: then all of it is felt. A leg that swings out touches nothing, it would throw the rocket over.
void SuspensionModule::DropGroundContacts(ContactCandidates& candidates) const {
    // While the foot is off or still reaching out, this is false, neither return below applies,
    // and every contact is dropped.
    const bool isOut = isEnabled && !reach;
    if (isOut && springCompression >= 1) return;
    for (ContactCandidates::Point& point : candidates.points) {
        if (isOut && std::max(0.0, -Double3::Dot(worldRayDirection, point.normal)) < minDot) return;
        point.dropped = true;
    }
}

// Only a foot that moves, or whose spring is pressed in, can come to feel ground.
bool SuspensionModule::MayFeelGround(const RigidBody& own) const {
    if (!isEnabled || reach) return false;
    if (!hasContact || contact.otherBody() || springCompression > 0.9f) return true;
    // The spring's force is added only later in the step, so a force here means that the colliders
    // themselves touched.
    return contact.force.IsLongerThan(0) || own.VelocityAt(contact.point).IsLongerThan(0.2);
}

void SuspensionModule::ListenTo(RigidBody* body) {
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
    if (collision.other && collision.other->body()) return;  // the ray finds ships: see Bears
    Double3 impulse;
    for (const ContactPoint& point : collision.points) impulse += point.impulse;
    // The impulses are summed, but place and normal come from the last point. The distance is
    // rebuilt from the compression of the last step: a spring of length 1 at 0.3 gives 0.7, so it
    // carries on where it was.
    const ContactPoint& last = collision.points.back();
    pendingContact = {.point = last.position,
                      .normal = last.normal,
                      .distance = worldSpringLength * (1 - springCompression),
                      .thisCollider = collision.own,
                      .otherCollider = collision.other,
                      .force = impulse / Clock::stepLength};
}

// No foot stands on people: a spring that bears a ship would shoot them into space. On another ship it stands where
// that faces up and comes to it from below; what drives against the leg higher up would be shoved away as hard. So
// would what rolls over a foot that stands on the ground.
bool SuspensionModule::Bears(const RayHit& ship) const {
    if (ship.collider->object().GetAbove<Astronaut_EVA>(true) || Double3::Dot(up, ship.normal) < minDot) return false;
    // Here contact is still that of the step before. hasContact can't tell, as it was cleared at
    // the start of this step; unburdened is 0 if the foot stood then.
    const bool standsOnGround = !reach && unburdened == 0 && contact.otherCollider && !contact.otherBody();
    const double foot = reach.value_or(worldSpringStart + worldSpringLength * (1 - springCompression));
    // With start 0.5, length 1 and compression 0.2 the foot is at 1.3, and only a ship farther
    // than 0.8 along the ray is borne.
    return !standsOnGround && ship.distance > foot - worldSpringLength / 2;
}

std::optional<SuspensionContact> SuspensionModule::FindContact(const RigidBody& own, double length) const {
    const auto hits = Physics::RayHits(transform().PointToWorld(Double3(origin)), worldRayDirection, worldRayLength,
                                       Layer::forRays, mostHits);
    for (const RayHit& hit : hits) {
        if (hit.distance > length) continue;
        if (std::max(0.0, -Double3::Dot(worldRayDirection, hit.normal)) < minDot) continue;
        const RigidBody* body = hit.collider->body();
        if (body == &own || (body && !Bears(hit))) continue;
        return SuspensionContact{.point = hit.point,
                                 .normal = hit.normal,
                                 .distance = hit.distance - worldSpringStart,
                                 .thisCollider = colliders.empty() ? nullptr : colliders.front(),
                                 .otherCollider = hit.collider};
    }
    return {};
}

void SuspensionModule::ReachOut(const RigidBody& own) {
    const double whole = worldSpringStart + worldSpringLength;
    if (letsDown) {
        reach = reach.value_or(whole) - lettingDown * Clock::stepLength;
        return;
    }
    // Ground nearer than the top of the spring moves the start in, so that the foot begins there
    // and not below it. The speed is chosen so that the way out takes 1.2 s from any start: from
    // 0.3 to a whole of 1.5 it is 1 m/s.
    if (*reach < 0) {
        const auto ground = FindContact(own, worldSpringStart);
        reach = reachAtStart = worldSpringStart + (ground ? ground->distance : 0);
    }
    *reach += (whole - reachAtStart) * Clock::stepLength / opening;
    if (*reach >= whole) reach.reset();
}

// Its forces

void SuspensionModule::Step(const RigidBody& own, const Double3& gravity, double massOnIt) {
    UpdateRayGeometry();
    up = -gravity.normalized();
    if (reach || letsDown) ReachOut(own);
    const double whole = worldSpringStart + worldSpringLength, length = reach.value_or(whole);
    // A noted collision replaces the ray, and counts for one step.
    const std::optional<SuspensionContact> found = pendingContact ? pendingContact : FindContact(own, length);
    pendingContact.reset();
    hasContact = found.has_value();
    if (found) {
        contact = *found;
        const double weight = std::min(double(maxMass), own.mass()) * gravity.magnitude() * springStrength;
        // With a weight of 40 kN, a spring length of 1 and the foot fully out, a distance of 0.75
        // gives 10 kN. It is clamped only afterwards, so ground nearer than the top of the spring
        // pushes with more than the weight.
        push = weight * (length - worldSpringStart - contact.distance) / worldSpringLength;
        contact.distance = std::max(0.0, contact.distance);
        const double stiffness = weight / worldSpringLength;
        // How much force is lost per m/s of rising. The first term is what the spring itself
        // slackens within one step. The second is the damper, kept to at least 0.7 of critical
        // damping, which is 2 * sqrt(stiffness * mass).
        slope = stiffness * Clock::stepLength + std::max(weight * damperStrength * 20 * Clock::stepLength,
                                                         leastDamping * std::sqrt(stiffness * massOnIt));
        springCompression = float(1 - contact.distance / worldSpringLength);
    } else {
        // An unloaded foot eases towards this: 0 when fully out, 1 when reach ends at the top of
        // the spring.
        const double free = std::min(1.0, (whole - length) / worldSpringLength);
        springCompression = float(MoveTowards(springCompression, free, Clock::stepLength / opening));
    }
    unburdened = found ? 0 : unburdened + Clock::stepLength;
    if (letsDown && unburdened > 0.2) isEnabled = letsDown = false;
    SetPistonPosition(1 - springCompression);
}

// Springs and dampers answer to the motion that they leave, not to the one they find: however many there are, and
// however stiff, together they never push a rocket the other way.
void SuspensionModule::ShareTheWork(const RigidBody& own, const std::vector<SuspensionModule*>& standing,
                                    const Double3& gravity) {
    // Each round corrects the feet in turn against the motion that the others have left so far,
    // which brings the forces closer to a joint solution.
    constexpr int rounds = 12;
    BodyMotion motion(own, gravity);
    for (SuspensionModule* foot : standing) {
        const RigidBody* other = foot->contact.otherBody();
        foot->giving = other ? BodyMotion(*other, gravity).Yield(foot->worldRayDirection, foot->contact.point) : 0;
        foot->force = 0;
    }
    for (int round = 0; round < rounds; ++round)
        for (SuspensionModule* foot : standing) {
            const Double3 way = -foot->worldRayDirection, &point = foot->contact.point;
            const RigidBody* other = foot->contact.otherBody();
            const Double3 ground = other ? other->VelocityAt(point) : Double3::zero;
            const double yield = motion.Yield(way, point);
            // Takes the foot's own earlier force out again, so that this is the speed which the
            // others alone leave.
            const double speed = Double3::Dot(way, motion.At(point) - ground) - yield * foot->force;
            // Solves force = push - slope * (speed + (yield + giving) * force) for force. A push
            // of 10, a slope of 5, a sinking speed of -1 and 0.2 of yield in all give 15 / 2 =
            // 7.5.
            const double force = (foot->push - foot->slope * speed) / (1 + foot->slope * (yield + foot->giving));
            motion.Push(way * (force - foot->force), point);
            foot->force = force;
        }
}

void SuspensionModule::RunFixedUpdate_For_Suspensions(Rocket& rocket, const Double3& gravity) {
    RigidBody& own = *rocket.rb;
    std::vector<SuspensionModule*> standing;
    const auto feet = rocket.GetModules<SuspensionModule>();
    for (SuspensionModule* foot : feet) {
        foot->ListenTo(&own);
        foot->hasContact = false;
        if (foot->isEnabled) foot->Step(own, gravity, own.mass() / double(feet.size()));
        // Asked after Step, which sets the contact and the compression that it reads.
        const bool feelsGround = foot->MayFeelGround(own);
        for (const Ref<Collider>& collider : foot->colliders)
            if (collider) collider->feelsGround = feelsGround;
        if (foot->hasContact) standing.push_back(foot);
    }
    if (standing.empty()) return;
    rocket.NoteCarried();

    ShareTheWork(own, standing, gravity);
    double carried = 0;
    for (SuspensionModule* foot : standing) {
        SuspensionContact& contact = foot->contact;
        const Double3 force = foot->worldRayDirection * -foot->force;
        SafeForce::AddForceAtPosition(own, force, contact.point);
        if (RigidBody* other = contact.otherBody()) SafeForce::AddForceAtPosition(*other, -force, contact.point);
        contact.force += force;
        carried += contact.force.magnitude();
    }
    // Taking the larger one keeps the shares from adding up to more than 1: at 40 kN of weight,
    // feet that bear 30 and 50 get 0.375 and 0.625.
    const double weight = std::max(own.mass() * gravity.magnitude(), carried);
    if (weight > 0)
        for (SuspensionModule* foot : standing) foot->contact.load = foot->contact.force.magnitude() / weight;
}

// Saved variables

SavedValues SuspensionModule::Saved() {
    return {SavedFlag("enabled", isEnabled), SavedShare("piston_position", pistonPosition)};
}

void SuspensionModule::SetValues(const Texts& texts) {
    I_PartVariables::SetValues(texts);
    // Called directly, since SetPistonPosition would skip a position that is already set. The
    // compression follows from the same value: 0.8 out is 0.2 pressed in.
    MovePiston();
    springCompression = 1 - pistonPosition;
}
