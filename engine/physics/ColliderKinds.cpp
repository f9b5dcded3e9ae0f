/*
 * Turns each kind of collider's measures into a Solid for a given object scale: a Bullet shape,
 * the filling that mass and inertia follow from, and where needed a surface. Sizes take the scale
 * without its sign, while centres keep the sign, so a mirrored object moves its shape to the other
 * side. Meshes differ: they hand over only a surface and ready ground.
 */
#include "engine/graphics/MeshData.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Solid.h"
#include "engine/scene/ComponentType.h"

DEFINE_FIELDS(BoxCollider, centre, size, surface)
DEFINE_FIELDS(SphereCollider, centre, radius, surface)
DEFINE_FIELDS(CapsuleCollider, centre, radius, height, surface)
DEFINE_FIELDS(ConvexCollider, hull, surface)
DEFINE_FIELDS(MeshCollider, mesh, surface)
COMPONENT(BoxCollider)
COMPONENT(SphereCollider)
COMPONENT(CapsuleCollider)
COMPONENT(ConvexCollider)
COMPONENT(MeshCollider)

namespace {
Double3 Positive(const Double3& v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }

// Finds the ground below walking feet a little before it touches.
class FeelingCapsule final : public btCapsuleShape {
public:
    using btCapsuleShape::btCapsuleShape;
    // Only the reported box grows, by 0.1 on every side. The capsule itself stays as it is, so
    // pairs are found earlier without contacts moving outwards.
    void getAabb(const btTransform& place, btVector3& lowest, btVector3& highest) const override {
        btCapsuleShape::getAabb(place, lowest, highest);
        lowest -= btVector3(0.1, 0.1, 0.1);
        highest += btVector3(0.1, 0.1, 0.1);
    }
};

const Hull& Cube() {
    static const Hull cube([] {
        std::vector<Double3> corners(8);
        // The three lowest bits of i pick the sides: i = 5 gives (0.5, -0.5, 0.5).
        for (int i = 0; i < 8; ++i) corners[i] = {(i & 1) - 0.5, (i >> 1 & 1) - 0.5, (i >> 2 & 1) - 0.5};
        return corners;
    }());
    return cube;
}
}

Solid BoxCollider::MakeSolid(const Double3& scale) const {
    const Double3 full = Positive(Scale(size, scale)), middle = Scale(centre, scale);
    Solid solid{std::make_unique<btBoxShape>(ToBullet(full / 2)),
                middle,
                Filling::Box(full).Placed(middle, NoRotation()),
                Cube().mesh(),
                full,
                middle};
    solid.shape->setMargin(0);
    return solid;
}

Solid SphereCollider::MakeSolid(const Double3& scale) const {
    const Double3 stretch = Positive(scale), middle = Scale(centre, scale);
    // A radius of 0.5 under the scale (1, 3, 2) becomes 1.5.
    const double r = radius * std::max({stretch.x, stretch.y, stretch.z});
    return {std::make_unique<btSphereShape>(r), middle, Filling::Ball(r).Placed(middle, NoRotation())};
}

Solid CapsuleCollider::MakeSolid(const Double3& scale) const {
    const Double3 stretch = Positive(scale), middle = Scale(centre, scale);
    // The height includes both ends, Bullet's does not. With radius 0.5, height 2 and scale (2, 1,
    // 1), r is 1 and nothing straight is left: a ball.
    const double r = radius * std::max(stretch.x, stretch.z), straight = std::max(0.0, height * stretch.y - 2 * r);
    return {std::make_unique<FeelingCapsule>(r, straight), middle,
            Filling::Capsule(r, straight).Placed(middle, NoRotation())};
}

Solid ConvexCollider::MakeSolid(const Double3& scale) const {
    Solid solid;
    solid.surface = hull.mesh();
    // Without corners the solid keeps its empty surface and gets no shape.
    if (solid.surface->positions.empty()) return solid;
    auto shape = std::make_unique<btConvexHullShape>();
    for (const Vector3& corner : solid.surface->positions) shape->addPoint(ToBullet(Double3(corner)), false);
    shape->setLocalScaling(ToBullet(scale));
    shape->setMargin(0);
    // Corners were added without updating the bounds, which also depend on scale and margin, so
    // this comes last.
    shape->recalcLocalAabb();
    solid.shape = std::move(shape);
    solid.filling = hull.filling().Scaled(scale);
    solid.surfaceScale = scale;
    return solid;
}

Solid MeshCollider::MakeSolid(const Double3& scale) const {
    Solid solid;
    solid.surface = mesh ? mesh : Hull().mesh();
    solid.surfaceScale = scale;
    solid.ground = ground;
    return solid;
}
