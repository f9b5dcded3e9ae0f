// A collider as the solver sees it: a piece of a body, or still ground by itself.
#pragma once

#include "engine/physics/Collider.h"
#include "engine/physics/contacts/GroundShape.h"
#include "engine/scene/Transform.h"

struct BodyState;

struct ColliderState final : MoveListener {
    explicit ColliderState(Collider& owner) : owner(owner) {}

    static ColliderState& Of(const Collider& collider) { return *collider.state; }

    Collider& owner;
    Solid solid;  // made for `scale`
    Double3 scale;
    bool stale = true;  // its measures changed

    // A piece of a body...
    BodyState* body = nullptr;
    int index = -1;              // among its pieces
    Filling filling;             // along the body's axes, from its object's place
    std::uint32_t ownMoves = 0;  // its transform's changes beyond those of the body's
    // ...or ground
    std::unique_ptr<btCollisionObject> ground;
    std::shared_ptr<const GroundShape> surface;  // its triangles; made when first needed

    std::vector<std::uint64_t> ignored;  // ids of colliders it passes through
    bool noted = false;                  // the world is going to look at it

    void OnMoved() override;
    bool NeedsSolid() const;
    void UpdateSolid();
    void RefreshSolid();  // for a question about its shape alone

    btTransform place() const;         // of the shape, in the world
    btTransform SurfacePlace() const;  // likewise, of its triangles
    const GroundShape* Surface();      // none for round shapes
    bool PassesThrough(const ColliderState& other) const;
    btTransform PlaceIn(const BodyState& body) const;
    Filling FillingIn(const BodyState& body) const;
    std::uint32_t MovesIn(const BodyState& body) const;
};
