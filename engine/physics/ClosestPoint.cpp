/*
 * Finds the box around a collider and the point on it nearest to a given one. A solid with a
 * convex Bullet shape is asked through that shape; otherwise each triangle of its surface mesh is
 * placed in the scene and tried, so the cost grows with the mesh.
 */
#include "engine/physics/ClosestPoint.h"

#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <glm/gtx/closest_point.hpp>

namespace {
template <class F> void ForEachTriangle(const ColliderState& collider, F visit) {
    const Solid& solid = collider.solid;
    const btTransform place = collider.SurfacePlace();
    // Corners are scaled first, then shifted by the surface's centre, then placed in the scene.
    const auto corner = [&](std::uint32_t i) {
        return FromBullet(
            place * ToBullet(Scale(solid.surfaceScale, Double3(solid.surface->positions[i])) + solid.surfaceCentre));
    };
    for (const auto& list : solid.surface->subMeshes)
        for (std::size_t i = 0; i + 2 < list.size(); i += 3)
            visit(corner(list[i]), corner(list[i + 1]), corner(list[i + 2]));
}

Double3 ClosestPointOnEdge(const Double3& point, const Double3& a, const Double3& b) {
    return FromGlm(glm::closestPointOnLine(ToGlm(point), ToGlm(a), ToGlm(b)));
}

Double3 ClosestPointOnTriangle(const Double3& point, const Double3& a, const Double3& b, const Double3& c) {
    // `up` isn't of length 1, so dividing by its squared length makes up for both uses of it. If
    // three different corners lie in one line it is 0, flat becomes not a number, the tests below
    // fail and the edges decide.
    const Double3 up = Double3::Cross(b - a, c - a),
                  flat = point - up * (Double3::Dot(point - a, up) / up.sqrMagnitude());
    const auto inside = [&](const Double3& from, const Double3& to) {
        return Double3::Dot(Double3::Cross(to - from, flat - from), up) >= 0;
    };
    if (inside(a, b) && inside(b, c) && inside(c, a)) return flat;
    const Double3 edges[] = {ClosestPointOnEdge(point, a, b), ClosestPointOnEdge(point, b, c),
                             ClosestPointOnEdge(point, c, a)};
    // Outside the triangle the nearest point lies on its border, so the best of the three edges is
    // it.
    return *std::min_element(std::begin(edges), std::end(edges), [&](const Double3& p, const Double3& q) {
        return (p - point).sqrMagnitude() < (q - point).sqrMagnitude();
    });
}

Double3 ClosestPointOnShape(const btConvexShape& shape, const btTransform& place, const Double3& point) {
    // The point takes part as a ball without radius, so the distance between two shapes becomes
    // the distance to the point.
    const btSphereShape dot(0);
    btVoronoiSimplexSolver simplex;
    btGjkPairDetector detector(&shape, &dot, &simplex, nullptr);
    btGjkPairDetector::ClosestPointInput input;
    input.m_transformA = place;
    input.m_transformB = ToBullet(point, NoRotation());
    btPointCollector found;
    detector.getClosestPoints(input, found, nullptr);
    // A point that touches the shape or lies inside has no gap to measure and is returned as it
    // is.
    if (!found.m_hasResult || found.m_distance <= 0) return point;
    // Bullet reports the place on the second shape, here the point itself, and a normal towards
    // the first; going the distance along it reaches the collider.
    return FromBullet(found.m_pointInWorld + found.m_normalOnBInWorld * found.m_distance);
}
}

Bounds BoxAround(const ColliderState& collider) {
    Bounds box;
    if (!collider.solid.shape) {
        ForEachTriangle(collider, [&](const Double3& a, const Double3& b, const Double3& c) {
            box.Add(a), box.Add(b), box.Add(c);
        });
        return box;
    }
    const btTransform place = collider.place();
    for (int axis = 0; axis < 3; ++axis)
        for (const double side : {-1.0, 1.0}) {
            btVector3 outwards(0, 0, 0);
            outwards[axis] = side;
            // A vector times the basis turns the scene's direction into the shape's own. The six
            // outermost points, two for each axis, are enough for a tight box.
            box.Add(FromBullet(place * collider.solid.shape->localGetSupportingVertex(outwards * place.getBasis())));
        }
    return box;
}

Double3 ClosestPointOn(const ColliderState& collider, const Double3& point) {
    if (collider.solid.shape) return ClosestPointOnShape(*collider.solid.shape, collider.place(), point);
    // Remains the answer if the mesh has no triangles.
    Double3 best = point;
    double nearest = Bounds::far;
    ForEachTriangle(collider, [&](const Double3& a, const Double3& b, const Double3& c) {
        const Double3 on = ClosestPointOnTriangle(point, a, b, c);
        const double distance = (on - point).sqrMagnitude();
        if (distance < nearest) nearest = distance, best = on;
    });
    return best;
}
