// Keeps fast bodies from passing through ground between two steps. They stop a hair inside it with their speed
// unchanged, so that the next step feels the impact in full.
#pragma once

#include "engine/physics/solver/BodyState.h"

class Solver;

class FastFlight {
public:
    FastFlight(Solver& solver, double seconds) : solver(solver), seconds(seconds) {}

    void BeforeMoving(BodyState& body);
    void AfterMoving();  // puts those back that went too far

private:
    struct Stop {
        btRigidBody* body;
        btTransform place;
    };
    bool IsGroundAhead(const BodyState& body) const;
    void BrakeIntoContacts(BodyState& body) const;
    double FreeWay(const BodyState& body) const;  // the share of the step until it meets ground

    Solver& solver;
    double seconds;
    std::vector<Stop> stops;
};
