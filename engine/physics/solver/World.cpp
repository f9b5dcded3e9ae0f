/*
 * Keeps the solver's bodies and ground in step with the scene. A change only queues its body or
 * collider, flagged so that it waits there once. Update then reads the places, sorts each queued
 * collider into a body or the ground, and refits the queued bodies last. Step runs Update first,
 * lets the solver move the bodies and writes the results back to the scene.
 */
#include "engine/physics/solver/World.h"

#include <utility>

#include "engine/scene/SceneObject.h"

World& World::Get() {
    static World& world = *new World;  // outlives every scene, also at the program's end
    return world;
}

namespace {
// Blanks the entry instead of erasing it, so the indices of a running Update stay valid; its loops
// skip nulls. The search starts at the back because the newest entry is the one still waiting.
template <class T> void Forget(std::vector<T*>& list, T& gone) {
    if (!gone.noted) return;
    gone.noted = false;
    const auto place = std::find(list.rbegin(), list.rend(), &gone);
    if (place != list.rend()) *place = nullptr;
}
}

void World::Note(BodyState& body) {
    if (!std::exchange(body.noted, true)) movedBodies.push_back(&body);
}
void World::Note(ColliderState& collider) {
    if (!std::exchange(collider.noted, true)) movedColliders.push_back(&collider);
}

void World::Add(BodyState& body) {
    body.TakePlace();
    body.solved.clearForces();
    body.UpdateFreedom();
    solver.AddBody(body);
    body.inWorld = true;
    bodies.push_back(&body);
    Note(body);
}

namespace {
void Wake(btTypedConstraint& joint) {
    joint.getRigidBodyA().activate();
    joint.getRigidBodyB().activate();
}
}

void World::Add(btTypedConstraint& joint) {
    Wake(joint);
    // `true` stops the joined bodies from colliding with each other, and also makes Bullet list
    // the joint with both bodies. Remove(BodyState&) finds its joints through that list.
    solver.addConstraint(&joint, true);
}

void World::Remove(btTypedConstraint& joint) {
    Wake(joint);
    // The joint may have left the solver already, together with one of its bodies.
    for (int i = 0; i < solver.getNumConstraints(); ++i)
        if (solver.getConstraint(i) == &joint) return solver.removeConstraint(&joint);
}

void World::Remove(BodyState& body) {
    Forget(movedBodies, body);
    while (body.solved.getNumConstraintRefs() > 0) {
        Wake(*body.solved.getConstraintRef(0));
        solver.removeConstraint(body.solved.getConstraintRef(0));
    }
    while (!body.colliders.empty()) {
        ColliderState& collider = *body.colliders.back();
        body.Remove(collider);
        Note(collider);  // ground from now on, unless it is going too
    }
    solver.RemoveBody(body);
    body.inWorld = false;
    std::erase(bodies, &body);
}

void World::Remove(ColliderState& collider) {
    Forget(movedColliders, collider);
    Detach(collider);
}

void World::Detach(ColliderState& collider) {
    if (collider.body) {
        Note(*collider.body);
        collider.body->Remove(collider);
    }
    if (collider.ground) {
        // Woken first, or bodies asleep on this ground would stay hanging in the air. The solver
        // keeps a bare pointer, so the object must leave it before the reset below.
        solver.WakeAround(*collider.ground);
        solver.removeCollisionObject(collider.ground.get());
    }
    collider.ground.reset();
}

// Taking over what changed in the scene

void World::Update() {
    if (movedBodies.empty() && movedColliders.empty()) return;
    if (!movedBodies.empty())
        for (BodyState* body : bodies) body->TakePlace();  // also those that were moved along with another
    // Colliders go before bodies, because Settle may queue a body whose pieces changed. The flag
    // is cleared first so that the item can be queued again meanwhile; walking by index tolerates
    // a growing list.
    for (std::size_t i = 0; i < movedColliders.size(); ++i)
        if (ColliderState* collider = movedColliders[i]) {
            collider->noted = false;
            Settle(*collider);
        }
    movedColliders.clear();
    for (std::size_t i = 0; i < movedBodies.size(); ++i)
        if (BodyState* body = movedBodies[i]) {
            body->noted = false;
            body->Refit();
        }
    movedBodies.clear();
}

// A collider belongs to the body found above it only while that body runs; otherwise it is ground.
void World::Settle(ColliderState& collider) {
    const RigidBody* above = collider.owner.object().GetAbove<RigidBody>();
    BodyState* body = above && above->IsRunning() ? &BodyState::Of(*above) : nullptr;
    // The old shape is still used by the body or ground object, so the collider is detached before
    // its solid is made anew. It then has neither and is added afresh below.
    if (collider.NeedsSolid()) {
        Detach(collider);
        collider.UpdateSolid();
    } else if (body != collider.body) Detach(collider);
    if (!body) collider.ground ? MoveGround(collider) : AddGround(collider);
    else if (collider.body) body->Move(collider);
    else if (collider.solid.shape) body->Add(collider);
    if (body && body->piecesChanged) Note(*body);
}

namespace {
btTransform GroundPlace(const ColliderState& collider) {
    return collider.solid.surface ? collider.SurfacePlace() : collider.place();
}
}

void World::AddGround(ColliderState& collider) {
    const GroundShape* surface = collider.Surface();
    btCollisionShape* shape = collider.solid.shape.get();
    if (surface) shape = surface->shape();
    if (!shape) return;
    collider.ground = std::make_unique<btCollisionObject>();
    collider.ground->setCollisionShape(shape);
    collider.ground->setUserPointer(&collider);
    collider.ground->setFriction(1);
    // Bullet skips pairs in which neither side is active, so bodies asleep on the ground cost no
    // contact search.
    collider.ground->forceActivationState(ISLAND_SLEEPING);
    if (surface)
        collider.ground->setCollisionFlags(collider.ground->getCollisionFlags() |
                                           btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK);
    collider.ground->setWorldTransform(GroundPlace(collider));
    solver.addCollisionObject(collider.ground.get(), Solver::Ground, Solver::Bodies);
    solver.WakeAround(*collider.ground);
}

void World::MoveGround(ColliderState& collider) {
    if (!collider.ground) return;
    const btTransform place = GroundPlace(collider);
    // An unchanged place must not wake what sleeps here.
    if (place == collider.ground->getWorldTransform()) return;
    solver.WakeAround(*collider.ground);
    collider.ground->setWorldTransform(place);
    solver.updateSingleAabb(collider.ground.get());
    // The first call woke those who lose their support, this one those at the new place.
    solver.WakeAround(*collider.ground);
}

void World::Step(double seconds) {
    Update();
    solver.Step(seconds);
    for (BodyState* body : bodies)
        if (!body->kinematic && body->solved.isActive()) body->GivePlace();
    // Where one body's object hangs below another's, the upper one has carried the lower one away again.
    for (bool settled = false; !settled;) {
        // If B hangs below A but comes earlier in the list, writing A's place carries B off, and
        // the next pass puts B back. This ends with a pass that writes nothing.
        settled = true;
        for (BodyState* body : bodies) {
            if (body->IsPlaced()) continue;
            // For a kinematic body the scene decides: the next Update takes over the place it was
            // carried to.
            if (body->kinematic) Note(*body);
            else settled = false, body->GivePlace();
        }
    }
}
