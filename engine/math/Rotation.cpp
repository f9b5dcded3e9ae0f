/*
 * Builds rotations from angles, axes and directions, reads them back as Euler angles and measures
 * or limits the turn between them. Directions are normalized first, and one that comes out as zero
 * gives NoRotation. AngleAxis carries FromEuler and the half turn in FromTo, and LookRotation
 * falls back on FromTo when `up` gives it no side.
 */
#include "engine/math/Rotation.h"

#include <algorithm>

Rotation AngleAxis(double angleDegrees, const Double3& axis) {
    const Double3 unit = axis.normalized();
    return unit == Double3::zero ? NoRotation() : glm::angleAxis(angleDegrees * degrees, ToGlm(unit));
}

Rotation FromEuler(const Double3& euler) {
    // The rightmost factor acts on a vector first.
    return AngleAxis(euler.y, Double3::up) * AngleAxis(euler.x, Double3::right) * AngleAxis(euler.z, Double3::forward);
}

Double3 ToEuler(const Rotation& rotation) {
    // R = Ry Rx Rz; the matrix is m[column][row].
    const glm::dmat3 m = glm::mat3_cast(glm::normalize(rotation));
    // Rounding can leave the element a little beyond 1, where asin would give NaN.
    const double sinX = std::clamp(-m[2][1], -1.0, 1.0);
    double x = std::asin(sinX), y, z;
    if (std::abs(sinX) < 1 - 1e-12) {
        y = std::atan2(m[2][0], m[2][2]);
        z = std::atan2(m[0][1], m[1][1]);
    } else {  // looking straight up or down: y and z turn about the same axis
        // The cosine of x is 0 here, which empties the elements used above. The whole turn is
        // given to y.
        y = std::atan2(-m[0][2], m[0][0]);
        z = 0;
    }
    const auto wrap = [](double radians) {
        // fmod keeps the sign, so -30 becomes 330. A hair below 360 is returned as 0, or -1e-12
        // would read as nearly a full turn.
        double angle = std::fmod(radians / degrees, 360);
        if (angle < 0) angle += 360;
        return angle >= 360 - 1e-9 ? 0 : angle;
    };
    return {wrap(x), wrap(y), wrap(z)};
}

Rotation LookRotation(const Double3& forward, const Double3& up) {
    const Double3 z = forward.normalized();
    if (z == Double3::zero) return NoRotation();
    Double3 x = Double3::Cross(up, z);
    // `up` runs along z and leaves no side to build on. The cross product grows with the length of
    // `up`, so the limit does too.
    if (x.magnitude() < 1e-9 * std::max(1.0, up.magnitude())) return FromTo(Double3::forward, z);
    x = x.normalized();
    const Double3 y = Double3::Cross(z, x);
    return glm::normalize(glm::quat_cast(glm::dmat3(ToGlm(x), ToGlm(y), ToGlm(z))));
}

Rotation FromTo(const Double3& from, const Double3& to) {
    const Double3 a = from.normalized(), b = to.normalized();
    if (a == Double3::zero || b == Double3::zero) return NoRotation();
    const double cosine = Double3::Dot(a, b);
    // Opposite directions have a zero cross product. Any axis square to a will do, so one is made
    // from whichever of up and right is not close to a.
    if (cosine < -1 + 1e-12) {
        const Double3 side = std::abs(a.y) < 0.9 ? Double3::up : Double3::right;
        return AngleAxis(180, Double3::Cross(a, side));
    }
    const Double3 axis = Double3::Cross(a, b);
    // Cosine and sine of the whole angle, with 1 added to the cosine, point to the half angle: at
    // 90 degrees 1 and 1 normalize to 0.707 each, which is 45.
    return glm::normalize(Rotation(1 + cosine, axis.x, axis.y, axis.z));
}

double AngleBetween(const Rotation& a, const Rotation& b) {
    const Rotation turn = b * Inverse(a);
    // A quaternion and its negative are the same turn; the absolute w picks the shorter, at most
    // 180. atan2 stays exact for tiny angles, where an arc cosine would not.
    return 2 * std::atan2(std::sqrt(turn.x * turn.x + turn.y * turn.y + turn.z * turn.z), std::abs(turn.w)) / degrees;
}

double AngleBetween(const Double3& a, const Double3& b) {
    return std::atan2(Double3::Cross(a, b).magnitude(), Double3::Dot(a, b)) / degrees;
}

Rotation RotateTowards(const Rotation& from, const Rotation& to, double maxDegrees) {
    const double angle = AngleBetween(from, to);
    // With maxDegrees at 0 or more, equal rotations return here before the division. 90 degrees
    // apart and 30 allowed goes a third of the way.
    return angle <= maxDegrees ? to : glm::slerp(from, to, maxDegrees / angle);
}

Vector3 Normalized(const Vector3& v) {
    const float length = glm::length(v);
    return length > 1e-5f ? v / length : Vector3(0);
}
Vector2 Normalized(const Vector2& v) {
    const float length = glm::length(v);
    return length > 1e-5f ? v / length : Vector2(0);
}
