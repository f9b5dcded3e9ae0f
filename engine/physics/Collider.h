// A solid shape. It belongs to the nearest RigidBody at or above its object; without one it is still ground.
// It follows its object in place, turn and size, mirror images too, from the next step or query on.
#pragma once

#include <memory>
#include <optional>

#include "engine/math/Bounds.h"
#include "engine/physics/Hull.h"
#include "engine/physics/SurfaceMaterial.h"
#include "engine/physics/contacts/Contact.h"
#include "engine/scene/Component.h"

class RigidBody;
struct ColliderState;
struct MeshData;
struct Solid;

class Collider : public Component {
public:
    ~Collider() override;

    RigidBody* body() const;                           // none: still ground
    Bounds worldBox() const;                           // around the shape as it stands now
    Double3 ClosestPoint(const Double3& point) const;  // the point itself when it lies inside

    std::optional<SurfaceMaterial> surface;
    ContactFilter filter;
    bool feelsGround = true;  // else it passes through ground, which costs nothing

    void Reshape();  // after its measures were changed by code

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    Collider();

private:
    friend struct ColliderState;
    virtual Solid MakeSolid(const Double3& scale) const = 0;
    std::unique_ptr<ColliderState> state;
};

class BoxCollider final : public Collider {
public:
    static const FieldList& Fields();
    Double3 centre, size = Double3::one;

private:
    Solid MakeSolid(const Double3& scale) const override;
};

class SphereCollider final : public Collider {
public:
    static const FieldList& Fields();
    Double3 centre;
    double radius = 0.5;  // stretched objects make a round ball all the same, by their longest axis

private:
    Solid MakeSolid(const Double3& scale) const override;
};

// Stands along its own y axis.
class CapsuleCollider final : public Collider {
public:
    static const FieldList& Fields();
    Double3 centre;
    double radius = 0.5, height = 2;  // both round ends included

private:
    Solid MakeSolid(const Double3& scale) const override;
};

class ConvexCollider final : public Collider {
public:
    static const FieldList& Fields();
    Hull hull;

private:
    Solid MakeSolid(const Double3& scale) const override;
};

// Any surface, for still ground only: a body does not feel its own. The front of a triangle is outside.
class MeshCollider final : public Collider {
public:
    static const FieldList& Fields();
    std::shared_ptr<const MeshData> mesh;
    // The same triangles, made ready on another thread; for objects that are neither stretched nor mirrored.
    std::shared_ptr<const class GroundShape> ground;

private:
    Solid MakeSolid(const Double3& scale) const override;
};
