// Who touches whom: read from the solver in each step, compared with the step before, told to the bodies.
#pragma once

#include "engine/physics/solver/BodyState.h"

// The collider behind a solver's object and the number of its piece.
ColliderState* ColliderBehind(const btCollisionObject& object, int piece);

// How far apart two sides may be and still touch, in metres.
double ReachOf(const btPersistentManifold& points);

class ContactLog {
public:
    void BeforeSolving(btDispatcher& dispatcher);  // last word of the filters, friction, speeds of approach
    void AfterSolving(btDispatcher& dispatcher);
    void Report();

private:
    struct Side {
        std::uint64_t collider = 0, body = 0;  // ids: the things themselves may be gone when a contact ends
        Ref<Collider> colliderRef;
        Ref<RigidBody> bodyRef;
    };
    struct Touch {
        Side sides[2];                     // the older collider first
        Double3 approach;                  // velocity of the second side minus the first
        std::vector<ContactPoint> points;  // as the first side sees them
        bool operator<(const Touch& other) const;
    };
    using Listeners = Event<const Contact&> RigidBody::*;

    static Side SideOf(const ColliderState& collider);
    Touch& TouchOf(const ColliderState& first, const ColliderState& second);
    static void Tell(const Touch& touch, Listeners listeners);

    std::vector<btVector3> approaches;  // of every contact point the solver is about to see, in its order
    std::vector<Touch> before, now;
};
