#include "engine/physics/contacts/GroundContact.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>

namespace {
struct Triangle {
    btVector3 corners[3], normal;

    explicit Triangle(const btCollisionObjectWrapper& ground) {
        const auto& shape = static_cast<const btTriangleShape&>(*ground.getCollisionShape());
        for (int i = 0; i < 3; ++i) corners[i] = ground.getWorldTransform() * shape.m_vertices1[i];
        normal = (corners[1] - corners[0]).cross(corners[2] - corners[0]).normalized();
    }
    // Above 0: inside of that edge, which runs from corner `edge` to the next.
    double DistanceInside(int edge, const btVector3& point) const {
        const btVector3 along = (corners[(edge + 1) % 3] - corners[edge]).normalized();
        return normal.cross(along).dot(point - corners[edge]);
    }
    bool Holds(const btVector3& point) const {
        return DistanceInside(0, point) >= 0 && DistanceInside(1, point) >= 0 && DistanceInside(2, point) >= 0;
    }
    int NearestEdge(const btVector3& point) const {
        int nearest = 0;
        for (int edge = 1; edge < 3; ++edge)
            if (DistanceInside(edge, point) < DistanceInside(nearest, point)) nearest = edge;
        return nearest;
    }
};

// The rim of a piece of terrain: the next piece goes on from there.
bool IsRim(const btCollisionObjectWrapper& ground, int triangle, int edge) {
    const auto& mesh = static_cast<const btBvhTriangleMeshShape&>(*ground.getCollisionObject()->getCollisionShape());
    const btTriangleInfo* info = mesh.getTriangleInfoMap()->find(btHashInt(triangle));
    if (!info) return true;
    const double angles[] = {info->m_edgeV0V1Angle, info->m_edgeV1V2Angle, info->m_edgeV2V0Angle};
    return angles[edge] >= SIMD_2_PI;
}

bool IsTriangle(const btCollisionObjectWrapper& side) {
    return side.getCollisionShape()->getShapeType() == TRIANGLE_SHAPE_PROXYTYPE;
}
}

bool CorrectGroundContact(PointOfContact& contact, const btCollisionObjectWrapper& first, int firstIndex,
                          const btCollisionObjectWrapper& second, int secondIndex) {
    if (!IsTriangle(first) && !IsTriangle(second)) return true;
    const bool groundIsSecond = IsTriangle(second);
    const btCollisionObjectWrapper &ground = groundIsSecond ? second : first, &thing = groundIsSecond ? first : second;
    const Triangle triangle(ground);
    const btVector3 up = groundIsSecond ? triangle.normal : -triangle.normal;
    const btVector3& corner = triangle.corners[0];
    const auto& shape = static_cast<const btConvexShape&>(*thing.getCollisionShape());
    const btTransform& place = thing.getWorldTransform();
    const btVector3 deepest = place * shape.localGetSupportingVertex(-triangle.normal * place.getBasis());
    const double height = triangle.normal.dot(deepest - corner);

    // What reaches far behind a face with its centre of mass there too came in another way:
    // it stands on the other side of a slab or hangs over an edge.
    const bool farBehind = height < contact.distance - 0.1;
    const btVector3& middle = thing.getCollisionObject()->getWorldTransform().getOrigin();
    if (farBehind && triangle.normal.dot(middle - corner) < 0) return false;

    const double slant = contact.normal.dot(up);
    if (slant >= 0.9999) return true;
    const btVector3 below = deepest - triangle.normal * height;
    const bool pushedIn = slant < -0.3;  // sunk so deep that the way out seemed to lead down
    if ((pushedIn || !farBehind) && triangle.Holds(below)) {
        contact = {up, groundIsSecond ? below : deepest, height};
        return true;
    }
    if (slant < 0.7) return false;
    // Whether the next piece goes on in the same plane or falls away in a ridge, the rim pushes as the face does:
    // nothing stumbles over it, and nothing falls between the two.
    if (IsRim(ground, groundIsSecond ? secondIndex : firstIndex, triangle.NearestEdge(contact.place)))
        contact.normal = up;
    return true;
}
