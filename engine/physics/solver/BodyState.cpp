/*
 * Keeps a rigid body of the solver in step with its scene object, in both directions. `TakePlace`
 * and `GivePlace` convert between the object's place and the centre of mass, and `placedAt`
 * remembers the transform version on which both agreed. Changes to the pieces only set
 * `piecesChanged`; `Refit` later works out bounds, filling, centre and mass in one go.
 */
#include "engine/physics/solver/BodyState.h"

#include "engine/physics/solver/World.h"
#include "engine/scene/SceneObject.h"

BodyState::BodyState(RigidBody& owner)
    : MoveListener(true),
      owner(owner),
      solved(btRigidBody::btRigidBodyConstructionInfo(1, nullptr, &shape, {1, 1, 1})) {
    shape.addChildShape(btTransform::getIdentity(), &pieces);
    solved.setUserPointer(this);
    solved.setFlags(BT_DISABLE_WORLD_GRAVITY);  // and no gyroscopic forces: they would drain the spin of free bodies
    solved.setFriction(1);
}

void BodyState::OnMoved() {
    World& world = World::Get();
    // While `placing` is this body, the pose comes from `GivePlace` and is no news to the solver.
    if (world.placing != this) world.Note(*this);
}

// Places

void BodyState::TakePlace() {
    const Transform& transform = owner.transform();
    if (inWorld && IsPlaced()) return;
    placedAt = transform.version();
    standing.stillFor = 0;
    // Must come before the move: it searches the old box, where whatever leans on the body still
    // is.
    if (inWorld) World::Get().solver.WakeAround(solved);
    const btTransform place = ToBullet(transform.position(), transform.rotation()) * ToBullet(centre, NoRotation());
    solved.setCenterOfMassTransform(place);
    solved.setInterpolationWorldTransform(place);  // else a kinematic body would seem to have flown here
    if (inWorld) World::Get().solver.updateSingleAabb(&solved);
}

void BodyState::GivePlace(double ahead) {
    Transform& transform = owner.transform();
    btTransform middle = solved.getCenterOfMassTransform();
    if (ahead != 0)
        btTransformUtil::integrateTransform(solved.getCenterOfMassTransform(), solved.getLinearVelocity(),
                                            solved.getAngularVelocity(), ahead, middle);
    const Double3 position = FromBullet(middle(ToBullet(-centre)));
    const Rotation rotation = FromBullet(middle.getRotation());
    if (position != transform.position() || rotation != transform.rotation()) {
        World::Get().placing = this;
        transform.SetPose(position, rotation);
        World::Get().placing = nullptr;
    }
    // A pose reckoned `ahead` is marked as agreed too, so that `TakePlace` doesn't feed the guess
    // back into the solver.
    placedAt = transform.version();
}

// Pieces

void BodyState::Add(ColliderState& collider) {
    collider.body = this;
    collider.index = int(colliders.size());
    colliders.push_back(&collider);
    collider.solid.shape->setUserPointer(&collider);
    pieces.addChildShape(collider.PlaceIn(*this), collider.solid.shape.get());
    Fit(collider);
}

void BodyState::Move(ColliderState& collider) {
    if (collider.ownMoves == collider.MovesIn(*this)) return;  // only the whole body moved
    // The bounds are left alone here; `Refit` recalculates them once for all pieces.
    pieces.updateChildTransform(collider.index, collider.PlaceIn(*this), false);
    Fit(collider);
}

void BodyState::Fit(ColliderState& collider) {
    collider.ownMoves = collider.MovesIn(*this);
    collider.filling = collider.FillingIn(*this);
    piecesChanged = true;
}

void BodyState::Remove(ColliderState& collider) {
    if (inWorld) World::Get().solver.ForgetPairs(solved);  // known contacts count the pieces
    pieces.removeChildShapeByIndex(collider.index);        // the last piece fills the gap
    // Bullet moves its last piece into the gap, and `colliders` has to do the same, or the indices
    // in contacts would name the wrong collider. If the collider is itself the last, this and the
    // swap change nothing.
    colliders.back()->index = collider.index;
    std::swap(colliders[collider.index], colliders.back());
    colliders.pop_back();
    collider.body = nullptr;
    collider.index = -1;
    piecesChanged = true;
}

void BodyState::Refit() {
    if (!piecesChanged) return;
    piecesChanged = false;
    if (inWorld) World::Get().solver.WakeAround(solved);
    pieces.recalculateLocalAabb();
    // The transform stays the same, but the call makes the outer shape take up the new bounds of
    // `pieces`.
    shape.updateChildTransform(0, shape.getChildTransform(0), true);
    filling = {};
    for (const ColliderState* collider : colliders) filling.Add(collider->filling);
    if (!centreGiven) SetCentre(filling.middle());
    // Comes after the centre is settled, because the inertia is taken about it.
    UpdateMass();
    if (inWorld) World::Get().solver.updateSingleAabb(&solved);
}

// Mass

void BodyState::SetCentre(const Double3& wanted) {
    const Double3 moved = wanted - centre;
    if (moved == Double3::zero) return;
    const btVector3 step = ToBullet(moved);
    centre = wanted;
    centreMoved += step;
    shape.updateChildTransform(0, ToBullet(-centre, NoRotation()), true);
    const btTransform place = solved.getCenterOfMassTransform();
    // The new centre is another point of the same turning body, so its speed differs by spin times
    // offset. With 2 rad/s about z and a step of 1 m along x, it gains 2 m/s along y.
    solved.setLinearVelocity(solved.getLinearVelocity() + solved.getAngularVelocity().cross(place.getBasis() * step));
    const btTransform next = place * btTransform(btQuaternion::getIdentity(), step);
    solved.setCenterOfMassTransform(next);
    solved.setInterpolationWorldTransform(next);
}

void BodyState::UpdateMass() {
    solved.setMassProps(mass, ToBullet(filling.InertiaAbout(centre, mass)));
    solved.updateInertiaTensor();
}

Filling BodyState::FillingNow() const {
    if (inWorld) {
        World::Get().Update();
        return filling;
    }
    // Outside the world the stored `filling` may lag behind, so the sum is made afresh and not
    // kept.
    Filling hidden;
    owner.object().ForEachBelow<Collider>(
        [&](Collider& collider) {
            if (!collider.IsEnabled() || collider.object().GetAbove<RigidBody>(true) != &owner) return;
            // The owner's own object isn't asked, so a body that is itself switched off still gets
            // its filling.
            for (const SceneObject* at = &collider.object(); at != &owner.object(); at = at->parent())
                if (!at->activeSelf()) return;
            ColliderState& state = ColliderState::Of(collider);
            if (state.NeedsSolid()) state.UpdateSolid();
            hidden.Add(state.FillingIn(*this));
        },
        true);
    return hidden;
}

void BodyState::UpdateFreedom() {
    const int flags = solved.getCollisionFlags() & ~btCollisionObject::CF_KINEMATIC_OBJECT;
    // Forced, since Bullet's `activate()` does nothing for kinematic bodies.
    solved.forceActivationState(ACTIVE_TAG);
    solved.setCollisionFlags(kinematic ? flags | btCollisionObject::CF_KINEMATIC_OBJECT : flags);
    const double moves = kinematic ? 0 : 1, turns = kinematic || !turning ? 0 : 1;
    solved.setLinearFactor({moves, moves, moves});
    solved.setAngularFactor({turns, turns, turns});
    UpdateMass();
}
