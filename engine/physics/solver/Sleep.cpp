/*
 * Decides which bodies may sleep and which have to wake. `WakePushed` compares the speeds that the
 * present forces would give a body with those kept in its `Standing`. They are renewed while it is
 * active, so a sleeper is measured against its last active step.
 */
#include "engine/physics/solver/Sleep.h"

namespace {
constexpr int patience = 60;        // steps
constexpr double noticed = 0.0005;  // m/s and rad/s that a push gives in one step
constexpr double shifted = 0.001;   // metres

bool AreAlike(const btVector3& a, const btVector3& b) { return (a - b).length2() < noticed * noticed; }

struct Waker final : btBroadphaseAabbCallback {
    bool process(const btBroadphaseProxy* proxy) override {
        static_cast<btCollisionObject*>(proxy->m_clientObject)->activate();
        return true;
    }
};
}

void WakePushed(const btAlignedObjectArray<btRigidBody*>& bodies, double seconds) {
    for (int i = 0; i < bodies.size(); ++i) {
        btRigidBody& body = *bodies[i];
        BodyState& state = *static_cast<BodyState*>(body.getUserPointer());
        Standing& standing = state.standing;
        const btVector3 push = body.getLinearVelocity() + body.getTotalForce() * (body.getInvMass() * seconds);
        const btVector3 turn =
            body.getAngularVelocity() + body.getInvInertiaTensorWorld() * body.getTotalTorque() * seconds;
        const bool isShifted = (state.centre - standing.centre).IsLongerThan(shifted);
        standing.pushedAnew = !AreAlike(push, standing.push) || !AreAlike(turn, standing.turn);
        if (isShifted || standing.pushedAnew) body.activate();
        // A sleeper keeps its old values. Were they renewed, a push that grows slowly would never
        // add up to a noticeable difference.
        if (!body.isActive()) continue;
        standing.push = push;
        standing.turn = turn;
        standing.centre = state.centre;
    }
}

void LetSleep(btRigidBody& body) {
    const bool rests = static_cast<BodyState*>(body.getUserPointer())->standing.stillFor > patience;
    body.setActivationState(rests ? WANTS_DEACTIVATION : ACTIVE_TAG);
}

void WakeAround(const btCollisionObject& object, btBroadphaseInterface& broadphase) {
    const btBroadphaseProxy* box = object.getBroadphaseHandle();
    Waker waker;
    // An object outside the world has no box and wakes nobody. The box is the last known one, so
    // the call belongs before the box is updated.
    if (box) broadphase.aabbTest(box->m_aabbMin, box->m_aabbMax, waker);
}
