/*
 * Describes one collider to the solver: its solid, made for the current scale, and its pose,
 * either in the world or relative to a body. When the scale or a measure changes, `UpdateSolid`
 * replaces the solid and drops the triangles derived from the old one.
 */
#include "engine/physics/solver/ColliderState.h"

#include "engine/physics/solver/World.h"

void ColliderState::OnMoved() { World::Get().Note(*this); }

bool ColliderState::NeedsSolid() const { return stale || !IsSameSize(owner.transform().scale(), scale); }

void ColliderState::UpdateSolid() {
    scale = owner.transform().scale();
    solid = owner.MakeSolid(scale);
    surface.reset();
    stale = false;
}

void ColliderState::RefreshSolid() {
    if (!NeedsSolid()) return;
    // The pieces of a body hold a bare pointer to the present shape, so it can't simply be
    // replaced here.
    if (body || ground) World::Get().Update();
    else UpdateSolid();
}

btTransform ColliderState::place() const {
    const Transform& transform = owner.transform();
    return ToBullet(transform.position(), transform.rotation()) * ToBullet(solid.centre, NoRotation());
}

btTransform ColliderState::SurfacePlace() const {
    // Scale and `surfaceCentre` are already in the corners, so only the object's pose is left to
    // apply.
    return ToBullet(owner.transform().position(), owner.transform().rotation());
}

const GroundShape* ColliderState::Surface() {
    if (!surface && solid.surface) surface = solid.ground ? solid.ground : GroundShape::For(solid);
    return surface.get();
}

bool ColliderState::PassesThrough(const ColliderState& other) const {
    if ((!owner.feelsGround && !other.body) || (!other.owner.feelsGround && !body)) return true;
    return std::find(ignored.begin(), ignored.end(), other.owner.id()) != ignored.end();
}

btTransform ColliderState::PlaceIn(const BodyState& body) const {
    const Transform& transform = body.owner.transform();
    return ToBullet(transform.position(), transform.rotation()).inverseTimes(place());
}

Filling ColliderState::FillingIn(const BodyState& body) const {
    const Transform &mine = owner.transform(), &whole = body.owner.transform();
    const Rotation back = Inverse(whole.rotation());
    return solid.filling.Placed(back * (mine.position() - whole.position()), back * mine.rotation());
}

std::uint32_t ColliderState::MovesIn(const BodyState& body) const {
    // Moves of the whole body count on both sides and cancel out: 7 - 5 and 8 - 6 both give 2,
    // while a further move of the collider alone gives 3.
    return owner.transform().version() - body.owner.transform().version();
}
