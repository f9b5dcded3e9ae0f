// Turns in space. A positive turn takes y towards z about x, z towards x about y, x towards y about z.
// Euler angles are degrees, applied about z, then x, then y, and read back in [0, 360).
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat3x3.hpp>
#include <glm/mat4x4.hpp>

#include "engine/math/Double3.h"

using Rotation = glm::dquat;
using Matrix4 = glm::dmat4;  // columns; a point is a column on the right

inline constexpr double pi = 3.14159265358979323846;
inline constexpr double degrees = pi / 180;  // 30 * degrees is an angle in radians

inline Rotation NoRotation() { return {1, 0, 0, 0}; }
Rotation FromEuler(const Double3& eulerDegrees);
Double3 ToEuler(const Rotation& rotation);
Rotation AngleAxis(double angleDegrees, const Double3& axis);

// +z along `forward`, +y in the plane of both. A zero `forward` gives no rotation.
Rotation LookRotation(const Double3& forward, const Double3& up = Double3::up);
// The shortest turn from one direction to another.
Rotation FromTo(const Double3& from, const Double3& to);
double AngleBetween(const Rotation& a, const Rotation& b);  // degrees
double AngleBetween(const Double3& a, const Double3& b);    // degrees
Rotation RotateTowards(const Rotation& from, const Rotation& to, double maxDegrees);
inline Rotation Inverse(const Rotation& r) { return glm::conjugate(r); }

inline glm::dvec3 ToGlm(const Double3& v) { return {v.x, v.y, v.z}; }
inline Double3 FromGlm(const glm::dvec3& v) { return {v.x, v.y, v.z}; }
inline Double3 operator*(const Rotation& r, const Double3& v) { return FromGlm(r * ToGlm(v)); }

// A single-precision vector shorter than 0.00001 has no direction: zero.
Vector3 Normalized(const Vector3& v);
Vector2 Normalized(const Vector2& v);
