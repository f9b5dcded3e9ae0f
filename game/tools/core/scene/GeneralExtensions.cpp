/*
 * Stateless helpers that compare velocities, test and clamp points, scale by the screen and spell
 * out where an object sits in its scene.
 */
#include "game/tools/core/scene/GeneralExtensions.h"

#include <algorithm>

#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Scene.h"

Double3 GeneralExtensions::GetRelativePointVelocity(const RigidBody& body, const RigidBody* otherBody,
                                                    const Double3& point) {
    return body.VelocityAt(point) - (otherBody ? otherBody->VelocityAt(point) : Double3::zero);
}

bool GeneralExtensions::IsInFrontOfCamera(const Camera& camera, const Double3& point) {
    const Double3 way = point - camera.transform().position();
    // A point at the camera itself has no direction, so it counts as not in front.
    return way.IsLongerThan(1e-5) && Double3::Dot(way, camera.transform().forward()) > 0;
}
float GeneralExtensions::ScaleByScreenSize(float value) { return value * std::max(Screen::width(), Screen::height()); }

Double3 GeneralExtensions::ClampToRadius(const Double3& point, const Double3& centre, double radius) {
    const Double3 way = point - centre;
    // With radius 5 around the origin, (10, 0, 0) becomes (5, 0, 0), while a point inside comes
    // back unchanged.
    return way.IsLongerThan(radius) ? centre + way.normalized() * radius : point;
}
Vector2 GeneralExtensions::PointInRect(const Rect& rect, float tx, float ty) {
    return Vector2(rect.x, rect.y) + rect.size() * glm::clamp(Vector2(tx, ty), 0.0f, 1.0f);
}

std::string GeneralExtensions::GetScenePath(const Component& component) {
    std::string path;
    // Climbs from the object to its root and puts each name in front, so the root ends up first.
    for (const SceneObject* at = &component.object(); at; at = at->parent()) path = "/" + at->name + path;
    return component.object().scene().name + path;
}
