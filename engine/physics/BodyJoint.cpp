/*
 * Ties two bodies together with a Bullet constraint that lets them turn within limits but not
 * slide apart. The joint is made on enabling, and only if both bodies are running by then;
 * otherwise state stays empty and disabling has nothing to take out.
 */
#include "engine/physics/BodyJoint.h"

#include "engine/physics/RigidBody.h"
#include "engine/physics/solver/World.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(BodyJoint, connectedBody, place, lowest, highest)
COMPONENT(BodyJoint)

struct BodyJoint::State {
    btGeneric6DofSpring2Constraint joint;
    // Bullet measures from centres of mass, so both frames are shifted by them; the joint lies at
    // the origin of the own object.
    State(BodyState& above, BodyState& own, const Double3& place)
        : joint(above.solved, own.solved, ToBullet(place - above.centre, NoRotation()),
                ToBullet(-own.centre, NoRotation()), RO_XYZ) {}
};

BodyJoint::BodyJoint() = default;
BodyJoint::~BodyJoint() = default;

void BodyJoint::OnEnabled() {
    RigidBody* own = object().Get<RigidBody>();
    if (!own || !own->IsRunning() || !connectedBody || !connectedBody->IsRunning()) return;
    World& world = World::Get();
    world.Update();  // only now their centres of mass are known
    state = std::make_unique<State>(BodyState::Of(*connectedBody), BodyState::Of(*own), place);
    // The solver measures the turn of the upper body against the lower one.
    state->joint.setAngularLowerLimit(ToBullet(-highest * degrees));
    // Hence sign and order change: limits of -10 to 90 degrees reach the solver as -90 to 10.
    state->joint.setAngularUpperLimit(ToBullet(-lowest * degrees));
    state->joint.setLinearLowerLimit({0, 0, 0});
    state->joint.setLinearUpperLimit({0, 0, 0});
    world.Add(state->joint);
}

void BodyJoint::OnDisabled() {
    // The world must let go of the joint before its memory is freed.
    if (state) World::Get().Remove(state->joint);
    state.reset();
}
