// Everything solid, kept in step with the scene. Changes are noted when they happen and taken over
// before the next step or query.
#pragma once

#include "engine/physics/solver/BodyState.h"
#include "engine/physics/solver/Solver.h"

class World {
public:
    static World& Get();

    Solver solver;
    std::vector<BodyState*> bodies;  // active ones

    void Add(BodyState& body);
    void Remove(BodyState& body);
    void Remove(ColliderState& collider);
    void Add(btTypedConstraint& joint);  // goes with either of its bodies
    void Remove(btTypedConstraint& joint);
    void Note(BodyState& body);
    void Note(ColliderState& collider);

    void Update();
    void Step(double seconds);

    const BodyState* placing = nullptr;  // its object is being moved by us: no news

private:
    void Settle(ColliderState& collider);
    void Detach(ColliderState& collider);
    void AddGround(ColliderState& collider);
    void MoveGround(ColliderState& collider);

    std::vector<BodyState*> movedBodies;
    std::vector<ColliderState*> movedColliders;
};
