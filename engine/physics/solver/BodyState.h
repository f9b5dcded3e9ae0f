// A rigid body as the solver sees it. The solver knows a body by its centre of mass; its object stands elsewhere.
#pragma once

#include "engine/physics/RigidBody.h"
#include "engine/physics/solver/ColliderState.h"

// What carries a body, for as long as it presses on something
struct Standing {
    double pressure = 0;                             // impulse of this step
    btVector3 support{0, 0, 0};                      // places of the contact points times their impulses
    int stillFor = 0;                                // steps
    btTransform place = btTransform::getIdentity();  // where it is held
    bool pushedAnew = false;                         // in another way than in the step before
    // As it fell asleep: its speeds in the next step if nothing held it, and its centre of mass
    btVector3 push{0, 0, 0}, turn{0, 0, 0};
    Double3 centre;
};

struct BodyState final : MoveListener {
    explicit BodyState(RigidBody& owner);

    static BodyState& Of(const RigidBody& body) { return *body.state; }

    RigidBody& owner;

    // Two levels of shapes: moving the centre of mass moves one child, not hundreds.
    btCompoundShape pieces{true}, shape{true};
    btRigidBody solved;
    std::vector<ColliderState*> colliders;  // in the order of the pieces
    Filling filling;

    double mass = 1;
    Double3 centre;  // of mass, from the object's place along its axes, in metres
    bool centreGiven = false;
    btVector3 centreMoved{0, 0, 0};  // since the last step: known contact points have yet to follow
    Standing standing;
    // Metres. People walk: they are bodies that don't turn, and small humps don't lift their feet off the ground.
    double FeelsGroundAt() const { return turning ? 0 : 0.1; }
    bool kinematic = false, solid = true, turning = true, continuous = true;

    // Where the object was when it and the solver last agreed
    std::uint32_t placedAt = 0;
    bool inWorld = false, piecesChanged = false;
    bool noted = false;  // the world is going to look at it

    void OnMoved() override;
    bool IsPlaced() const { return owner.transform().version() == placedAt; }
    void TakePlace();                  // from the object
    void GivePlace(double ahead = 0);  // to the object; seconds

    void Add(ColliderState& collider);
    void Move(ColliderState& collider);
    void Remove(ColliderState& collider);
    void Fit(ColliderState& collider);
    void Refit();  // after its pieces changed

    void SetCentre(const Double3& wanted);
    void UpdateMass();
    Filling FillingNow() const;
    void UpdateFreedom();
};
