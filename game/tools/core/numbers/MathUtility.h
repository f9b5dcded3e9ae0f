// Small sums that distant parts of the game share.
#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Rect.h"

class Camera;
class SceneObject;
class Transform;

class MathUtility {
public:
    static constexpr double Lerp(double a, double b, double t) { return (b - a) * t + a; }  // t may leave 0 to 1

    // Exact halves go to the even neighbour: 2.5 is 2, 3.5 is 4.
    static double RoundToDigits(double value, int digits);
    static float RoundToStep(float value, float step);  // to the nearest multiple

    static float RectDistance(const Rect& a, const Rect& b);  // the gap between them; 0 when they touch

    static Vector3 Perpendicular(const Vector3& v);  // not normalised
    // Where the way from a to b crosses a plane, if it does.
    static bool SegmentPlaneIntersection(const Vector3& a, const Vector3& b, const Vector3& planePoint,
                                         const Vector3& planeNormal, Vector3& hit);

    // The force of a sprung leg. The damper answers to the change since the last call, not to a speed.
    static float SpringDamperForce(float springConstant, float damperConstant, float springLength, float compression,
                                   float& lastCompressionRatio);

    // Boxes
    static Bounds InverseTransformBounds(const Bounds& box, const Transform& transform);  // in its local space
    static Rect BoundsToScreenRect(const Camera& camera, const Bounds& box);
    static Double3 GetLowestColliderCorner(const SceneObject& object);  // of all below it, in its local space
};
