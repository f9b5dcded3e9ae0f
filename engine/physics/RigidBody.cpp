/*
 * The public side of a rigid body: it passes settings, velocities and forces on to its BodyState,
 * which holds the Bullet body. Enabling adds that state to the world and disabling takes it out,
 * while the state itself lives as long as the component. Forces and impulses first take over the
 * place of the object, so that they act where it stands now.
 */
#include "engine/physics/RigidBody.h"

#include "engine/physics/solver/World.h"
#include "engine/scene/SceneObject.h"

COMPONENT(RigidBody)

RigidBody::RigidBody() : state(std::make_unique<BodyState>(*this)) {}
// Defined here because the unique_ptr needs the complete BodyState to delete it.
RigidBody::~RigidBody() = default;

const FieldList& RigidBody::Fields() {
    // The fields point straight into the state, so a value written through them does not pass the
    // setters below.
    static const FieldList list = FieldList::Make({
#define SETTING(name, type)                                                                                       \
    Field {                                                                                                       \
#name, &FieldTypeOf < type>(), [](void* body) -> void* { return &OwnerOf<RigidBody>(body)->state->name; } \
    }
        SETTING(mass, double), SETTING(kinematic, bool), SETTING(solid, bool), SETTING(turning, bool),
        SETTING(continuous, bool)
#undef SETTING
    });
    return list;
}

void RigidBody::OnEnabled() {
    transform().Listen(*state);
    World::Get().Add(*state);
    object().ForEachBelow<Collider>([](Collider& collider) {
        // Colliders that already run may have belonged to another body or to still ground until
        // now, so the world is told of them again.
        if (collider.IsRunning()) World::Get().Note(ColliderState::Of(collider));
    });
}

void RigidBody::OnDisabled() {
    transform().StopListening(*state);
    World::Get().Remove(*state);
}

// Mass

double RigidBody::mass() const { return state->mass; }

Double3 RigidBody::centreOfMass() const {
    const Double3 local = state->centreGiven ? state->centre : state->FillingNow().middle();
    return transform().position() + transform().rotation() * local;
}

Double3 RigidBody::inertia() const {
    // Worked out from the colliders' filling rather than read from the solver.
    const Filling filling = state->FillingNow();
    return filling.InertiaAbout(state->centreGiven ? state->centre : filling.middle(), state->mass);
}

void RigidBody::SetMass(double mass) {
    if (mass == state->mass) return;
    state->mass = std::max(mass, 1e-9);  // weightless things would fly off at any touch
    state->UpdateMass();
}

void RigidBody::SetCentreOfMass(const Double3& local) {
    state->centreGiven = true;
    // Scaled here because centreOfMass() only turns and shifts the stored centre.
    state->SetCentre(Scale(transform().scale(), local));
    state->UpdateMass();
}

// Motion

Double3 RigidBody::velocity() const { return FromBullet(state->solved.getLinearVelocity()); }
Double3 RigidBody::angularVelocity() const { return FromBullet(state->solved.getAngularVelocity()); }
Double3 RigidBody::VelocityAt(const Double3& point) const {
    // A spin of 2 about y, at a point 3 along x from the centre, adds (0, 0, -6).
    return velocity() + Double3::Cross(angularVelocity(), point - centreOfMass());
}

void RigidBody::SetVelocity(const Double3& velocity) {
    // Ignored while kinematic, since code alone moves the body then.
    if (!state->kinematic) state->solved.setLinearVelocity(ToBullet(velocity));
}
void RigidBody::SetAngularVelocity(const Double3& velocity) {
    if (!state->kinematic) state->solved.setAngularVelocity(ToBullet(velocity));
}

// Forces

void RigidBody::ShowAhead(double seconds) {
    if (!state->inWorld) return;
    state->TakePlace();  // it may just have been put somewhere else
    state->GivePlace(seconds);
}

// What acts at once meets the shape that the body has now.
void RigidBody::GetReadyFor(ForceMode mode) {
    // Forces wait for the next step and need no update here.
    if (mode == ForceMode::Impulse || mode == ForceMode::VelocityChange) World::Get().Update();
    state->TakePlace();
}

void RigidBody::AddForce(const Double3& force, ForceMode mode) { AddForceAt(force, centreOfMass(), mode); }

void RigidBody::AddForceAt(const Double3& force, const Double3& point, ForceMode mode) {
    GetReadyFor(mode);
    const bool perMass = mode == ForceMode::Acceleration || mode == ForceMode::VelocityChange;
    // Bullet wants a force or impulse, so values per mass are multiplied first: an acceleration of
    // 2 on a mass of 5 becomes 10.
    const btVector3 push = ToBullet(perMass ? force * state->mass : force);
    // The lever runs from the centre of mass. AddForce passes that centre itself, so the lever is
    // zero and no spin arises.
    const btVector3 turn = ToBullet(point - centreOfMass()).cross(push);
    btRigidBody& body = state->solved;
    if (mode == ForceMode::Force || mode == ForceMode::Acceleration) {
        // Bullet gathers forces and torques until the step, whereas the impulses below change the
        // velocities at once.
        body.applyCentralForce(push);
        body.applyTorque(turn);
    } else {
        body.applyCentralImpulse(push);
        body.applyTorqueImpulse(turn);
    }
}

void RigidBody::AddLocalTorque(const Double3& torque, ForceMode mode) {
    GetReadyFor(mode);
    const bool perMass = mode == ForceMode::Acceleration || mode == ForceMode::VelocityChange;
    // Inertia is given about the object's own axes, so it is multiplied in before the turn into
    // world axes.
    const btVector3 turn = ToBullet(transform().rotation() * (perMass ? Scale(torque, inertia()) : torque));
    if (mode == ForceMode::Force || mode == ForceMode::Acceleration) state->solved.applyTorque(turn);
    else state->solved.applyTorqueImpulse(turn);
}

// Switches

bool RigidBody::IsKinematic() const { return state->kinematic; }

void RigidBody::SetKinematic(bool on) {
    if (state->kinematic == on) return;
    state->kinematic = on;
    // Set on the Bullet body directly, because SetVelocity does nothing once the kinematic flag is
    // on.
    state->solved.setLinearVelocity({0, 0, 0});
    state->solved.setAngularVelocity({0, 0, 0});
    state->solved.clearForces();
    state->UpdateFreedom();
    World::Get().solver.ForgetPairs(state->solved);
}

void RigidBody::SetSolid(bool on) {
    if (state->solid == on) return;
    state->solid = on;
    if (!state->inWorld) return;
    // Bullet takes the collision filter when a body is added, so the body goes out and in again.
    // Outside the world only the flag is kept.
    World::Get().solver.RemoveBody(*state);
    World::Get().solver.AddBody(*state);
}

void RigidBody::SetTurning(bool free) {
    state->turning = free;
    // A spin left over from before must not live on in a body that may no longer turn.
    if (!free) state->solved.setAngularVelocity({0, 0, 0});
    state->UpdateFreedom();
}

void RigidBody::SetContinuous(bool on) { state->continuous = on; }
