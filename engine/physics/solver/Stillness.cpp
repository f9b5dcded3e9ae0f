#include "engine/physics/solver/Stillness.h"

#include "engine/physics/solver/Sleep.h"

namespace {
constexpr double slow = 1;                           // m/s: what is faster does not stand anywhere
constexpr double rocking = 0.1, damping = 0.02;      // rad/s, and the share taken in each step
constexpr double trembling = 0.05, release = 0.005;  // m/s and rad/s
constexpr int patience = 50;                         // steps

BodyState& StateOf(btRigidBody& body) { return *static_cast<BodyState*>(body.getUserPointer()); }

void AddSupport(const btCollisionObject* object, const btManifoldPoint& point) {
    const btRigidBody* body = btRigidBody::upcast(object);
    if (!body) return;
    Standing& standing = static_cast<BodyState*>(body->getUserPointer())->standing;
    standing.pressure += point.m_appliedImpulse;
    standing.support += point.getPositionWorldOnB() * point.m_appliedImpulse;
}

// About the middle of what carries the body.
void DampRocking(btRigidBody& body, const Standing& standing) {
    const btVector3 spin = body.getAngularVelocity();
    if (spin.length2() > rocking * rocking) return;
    const btVector3 arm = body.getCenterOfMassPosition() - standing.support / standing.pressure;
    body.setAngularVelocity(spin * (1 - damping));
    body.setLinearVelocity(body.getLinearVelocity() - spin.cross(arm) * damping);
}

// Within these bounds for so long: it only trembles. What topples or slides leaves them soon.
bool HasStayed(const btRigidBody& body, const btTransform& place) {
    const btTransform& now = body.getCenterOfMassTransform();
    const double turn = now.getRotation().angleShortestPath(place.getRotation());
    return (now.getOrigin() - place.getOrigin()).length2() < 0.005 * 0.005 && turn < 0.002;
}

void Stop(btRigidBody& body) {
    body.setLinearVelocity({0, 0, 0});
    body.setAngularVelocity({0, 0, 0});
}

void HoldStill(btRigidBody& body, Standing& standing) {
    const bool held = standing.stillFor >= patience;
    // On a small moon no thruster reaches `release` in a step. The first push while held is compared with a tremble.
    const bool isPushed = standing.pushedAnew && standing.stillFor > patience;
    const double limit = held ? release : trembling;
    const bool calm =
        body.getLinearVelocity().length2() < limit * limit && body.getAngularVelocity().length2() < limit * limit;
    if (!calm || isPushed || !HasStayed(body, standing.place)) {
        standing.stillFor = 0;
        standing.place = body.getCenterOfMassTransform();
        return;
    }
    if (++standing.stillFor < patience) return;
    if (standing.stillFor == patience) standing.place = body.getCenterOfMassTransform();
    Stop(body);
    body.setCenterOfMassTransform(standing.place);
}
}

void ComeToRest(btDispatcher& dispatcher, const btAlignedObjectArray<btRigidBody*>& bodies) {
    for (int i = 0; i < bodies.size(); ++i) {
        Standing& standing = StateOf(*bodies[i]).standing;
        standing.pressure = 0;
        standing.support = {0, 0, 0};
    }
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& points = *dispatcher.getManifoldByIndexInternal(i);
        for (int j = 0; j < points.getNumContacts(); ++j) {
            AddSupport(points.getBody0(), points.getContactPoint(j));
            AddSupport(points.getBody1(), points.getContactPoint(j));
        }
    }
    for (int i = 0; i < bodies.size(); ++i) {
        if (!bodies[i]->isActive()) {
            Stop(*bodies[i]);  // what it lies on gives back what pulls it
            continue;
        }
        BodyState& state = StateOf(*bodies[i]);
        const bool stands = state.standing.pressure > 0 && bodies[i]->getLinearVelocity().length2() < slow * slow;
        const bool walks = !state.turning;
        if (stands && !walks && !state.kinematic) {
            DampRocking(*bodies[i], state.standing);
            HoldStill(*bodies[i], state.standing);
        } else state.standing.stillFor = 0;
        LetSleep(*bodies[i]);
    }
}
