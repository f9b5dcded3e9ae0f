/*
 * Holds the vector operations that take more than a line or need the math library: unit length,
 * projection, turns, text and an equality that accepts NaN. The turns take a positive angle from y
 * to z, x to z and x to y.
 */
#include "engine/math/Double3.h"

#include <limits>

#include "engine/math/NumberText.h"
#include "engine/math/Rotation.h"

namespace {
bool Same(double a, double b) { return a == b || (std::isnan(a) && std::isnan(b)); }
}

Double3 Double3::normalized() const {
    // A vector of length 1e-200 has a square that rounds to 0; hypot still finds its length, at a
    // higher cost, so it serves only tiny vectors.
    const double length = sqrMagnitude() > 1e-290 ? magnitude() : std::hypot(x, y, z);  // squares may vanish
    return length > std::numeric_limits<double>::denorm_min() ? *this / length : zero;
}

double Double3::Distance(const Double3& a, const Double3& b) { return (a - b).magnitude(); }

// The normal may have any length, as its square is divided out: (3, 4, 0) with normal (0, 2, 0)
// gives y = 4 - 2 * 8 / 4 = 0.
Double3 Double3::ProjectOnPlane(const Double3& v, const Double3& normal) {
    const double square = normal.sqrMagnitude();
    // A normal of almost no length names no plane, so the vector stays as it is.
    if (square < std::numeric_limits<float>::denorm_min()) return v;
    const double along = Dot(v, normal);
    return {v.x - normal.x * along / square, v.y - normal.y * along / square, v.z - normal.z * along / square};
}

Double3 Double3::RotateX(double angle) const {
    const double c = std::cos(angle), s = std::sin(angle);
    return {x, y * c - z * s, y * s + z * c};
}
Double3 Double3::RotateY(double angle) const {
    const double c = std::cos(angle), s = std::sin(angle);
    return {x * c - z * s, y, x * s + z * c};
}
Double3 Double3::RotateZ(double angle) const {
    const double c = std::cos(angle), s = std::sin(angle);
    return {x * c - y * s, x * s + y * c, z};
}

std::string Double3::ToString() const {
    return "(" + GeneralText(x) + ", " + GeneralText(y) + ", " + GeneralText(z) + ")";
}
bool Double3::Equals(const Double3& other) const { return Same(x, other.x) && Same(y, other.y) && Same(z, other.z); }

Double2 Double2::normalized() const {
    const double length = magnitude();
    // Coarser than for three dimensions: anything up to this length becomes zero.
    return length > 1e-5f ? Double2{x / length, y / length} : zero;
}
double Double2::AngleDegrees() const { return AngleRadians() / (2 * pi) * 360; }
Double2 Double2::Rotate(double angle) const {
    const double c = std::cos(angle), s = std::sin(angle);
    return {x * c - y * s, x * s + y * c};
}
std::string Double2::ToString() const { return "(" + GeneralText(x) + ", " + GeneralText(y) + ")"; }
bool Double2::Equals(const Double2& other) const { return Same(x, other.x) && Same(y, other.y); }
