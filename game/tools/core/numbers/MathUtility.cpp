/*
 * Rounds numbers, measures gaps and crossings, works out spring forces and fits boxes to other
 * spaces. Both public roundings share RoundHalfToEven, so they treat ties alike. No state is kept
 * here: the spring's memory of the last call belongs to the caller.
 */
#include "game/tools/core/numbers/MathUtility.h"

#include <cmath>
#include <utility>

#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"

namespace {
template <class T> T RoundHalfToEven(T q) {
    T whole;
    const T part = std::modf(q, &whole);
    // No tie, so plain rounding to the nearest, mirrored for negatives: -2.7 becomes ceil(-3.2),
    // which is -3.
    if (std::abs(part) != T(0.5)) return q >= 0 ? std::floor(q + T(0.5)) : std::ceil(q - T(0.5));
    if (std::fmod(whole, T(2)) == 0) return whole;
    return whole + std::copysign(T(1), q);
}
}

// Moves the wanted digits before the point, rounds and moves them back: 2.125 with 2 digits is
// 212.5, then 212, then 2.12.
double MathUtility::RoundToDigits(double value, int digits) {
    const double power = std::pow(10.0f, float(digits));
    return RoundHalfToEven(value * power) / power;
}

// `step` must not be 0, or the result is NaN.
float MathUtility::RoundToStep(float value, float step) { return RoundHalfToEven(value / step) * step; }

float MathUtility::RectDistance(const Rect& a, const Rect& b) {
    // A negative gap means overlap on that axis and counts as 0 below: (3, 4) gives 5, (-2, 4)
    // gives 4.
    const Vector2 gap(std::max(a.x - b.right(), b.x - a.right()), std::max(a.y - b.top(), b.y - a.top()));
    return glm::length(glm::max(gap, Vector2(0)));
}

// Crossing a nearly vertical vector with the vertical axis would give almost nothing, so that case
// takes the x axis. The limit suits vectors of length about 1; a short vertical one such as (0,
// 0.5, 0) gives zero.
Vector3 MathUtility::Perpendicular(const Vector3& v) {
    return glm::cross(v, std::abs(v.y) < 0.99f ? Vector3(0, 1, 0) : Vector3(1, 0, 0));
}

bool MathUtility::SegmentPlaneIntersection(const Vector3& a, const Vector3& b, const Vector3& planePoint,
                                           const Vector3& planeNormal, Vector3& hit) {
    hit = Vector3(0);
    const Vector3 along = Normalized(b - a);
    const float slope = glm::dot(planeNormal, along);
    // Nearly parallel to the plane: the division below would blow up.
    if (std::abs(slope) < 1e-4f) return false;
    const float distance = glm::dot(planePoint - a, planeNormal) / slope;
    // Both ends count as hits. Written as a negation so that NaN is refused too.
    if (!(distance >= 0 && distance <= glm::length(b - a))) return false;
    hit = a + along * distance;
    return true;
}

// Keep one `lastCompressionRatio` per spring. With length 2, compression 1 and a last ratio of
// 0.25, the ratio is 0.5 and the change 1 - 0.5, so the force is half of each constant.
float MathUtility::SpringDamperForce(float springConstant, float damperConstant, float springLength, float compression,
                                     float& lastCompressionRatio) {
    const float ratio = compression / springLength;
    const float previous = std::exchange(lastCompressionRatio, ratio);
    return ratio * springConstant + (compression - previous * springLength) * damperConstant;
}

Bounds MathUtility::InverseTransformBounds(const Bounds& box, const Transform& transform) {
    return box.MovedBy(transform.worldToLocal());
}

Rect MathUtility::BoundsToScreenRect(const Camera& camera, const Bounds& box) {
    Bounds shown;
    // The three bits choose high or low for x, y and z: corner 5 is high x, low y, high z. Seen
    // through a camera, any of the eight may be outermost.
    for (int corner = 0; corner < 8; ++corner)
        shown.Add(
            camera.WorldToScreen({corner & 1 ? box.highest.x : box.lowest.x, corner & 2 ? box.highest.y : box.lowest.y,
                                  corner & 4 ? box.highest.z : box.lowest.z}));
    const Vector3 corner = shown.lowest, size = shown.size();
    return {corner.x, corner.y, size.x, size.y};
}

Double3 MathUtility::GetLowestColliderCorner(const SceneObject& object) {
    // Infinity marks that no collider was found yet; if it is still there at the end, the answer
    // is zero.
    Double3 lowest(0, std::numeric_limits<double>::infinity(), 0);
    object.ForEachBelow<Collider>([&](const Collider& collider) {
        const Double3 corner = InverseTransformBounds(collider.worldBox(), object.transform).lowest;
        if (corner.y < lowest.y) lowest = corner;
    });
    return std::isinf(lowest.y) ? Double3::zero : lowest;
}
