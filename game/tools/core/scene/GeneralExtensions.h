// Small questions about bodies, cameras and the screen that several subjects ask.
#pragma once

#include <string>

#include "engine/math/Rect.h"

class Camera;
class Component;
class RigidBody;

class GeneralExtensions {
public:
    // Of `body` at that point, as seen from the other body's same point; without one, from the world.
    static Double3 GetRelativePointVelocity(const RigidBody& body, const RigidBody* otherBody, const Double3& point);

    static bool IsInFrontOfCamera(const Camera& camera, const Double3& point);
    static float ScaleByScreenSize(float value);  // times the longer side of the screen, in pixels

    static Double3 ClampToRadius(const Double3& point, const Double3& centre, double radius);
    static Vector2 PointInRect(const Rect& rect, float tx, float ty);  // 0 to 1 across it, kept inside
    static std::string GetScenePath(const Component& component);       // "World/Rocket/Engine"
};
