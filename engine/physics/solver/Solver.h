// The library that moves the bodies, set up for this game: rockets that stand still, mesh ground without
// stumbling edges, contacts that say what really hit what.
#pragma once

#include "engine/physics/contacts/ContactLog.h"

// Made before the solver's own base, which needs them.
struct SolverParts {
    SolverParts();
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher;
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver impulses;
};

class Solver final : private SolverParts, public btDiscreteDynamicsWorld {
public:
    Solver();

    enum Group { Bodies = 1, Ground = 2 };
    void AddBody(BodyState& body);
    void RemoveBody(BodyState& body);
    void WakeAround(const btCollisionObject& object);  // before it moves, changes or goes
    void ForgetPairs(btCollisionObject& object);       // its contacts are found anew
    void Step(double seconds);

    ContactLog contacts;

private:
    void FollowCentresOfMass();
    void TurnForcesIntoMotion(double seconds);
    void solveConstraints(btContactSolverInfo& info) override;
    void updateActivationState(btScalar) override {}  // that is up to Sleep.h
    void integrateTransforms(btScalar seconds) override;
    void LimitSpin();
};
