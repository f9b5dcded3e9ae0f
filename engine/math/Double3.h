// Double-precision vectors: every place and speed that must stay exact across a solar system.
// Metres unless a name says otherwise. Axes are left-handed: x right, y up, z forward.
#pragma once

#include <cmath>
#include <cstddef>
#include <string>

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;

// A plain value, starting at zero. The free operators further down build on its compound
// assignments.
struct Double3 {
    double x = 0, y = 0, z = 0;

    constexpr Double3() = default;
    constexpr Double3(double x, double y, double z) : x(x), y(y), z(z) {}
    constexpr explicit Double3(const Vector3& v) : x(v.x), y(v.y), z(v.z) {}

    static const Double3 zero, one, right, up, forward;

    // Without the root, this is the cheaper choice for comparing lengths.
    constexpr double sqrMagnitude() const { return x * x + y * y + z * z; }
    double magnitude() const { return std::sqrt(sqrMagnitude()); }
    Double3 normalized() const;  // zero for the zero vector

    static constexpr double Dot(const Double3& a, const Double3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
    // Keeps the axes in their cycle: right and up give forward. Swapping the two turns the result
    // round.
    static constexpr Double3 Cross(const Double3& a, const Double3& b) {
        return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    }
    static double Distance(const Double3& a, const Double3& b);
    static Double3 ProjectOnPlane(const Double3& v, const Double3& normal);

    // Radians. RotateY turns x towards z, against the engine's positive turn; orbits rely on it.
    Double3 RotateX(double angle) const;
    Double3 RotateY(double angle) const;
    Double3 RotateZ(double angle) const;

    // Compares squares to save the root, so the length must not be negative: -2 would act as 2. A
    // vector of exactly this length is neither shorter nor longer.
    constexpr bool IsShorterThan(double length) const { return sqrMagnitude() < length * length; }
    constexpr bool IsLongerThan(double length) const { return sqrMagnitude() > length * length; }

    constexpr Vector3 ToVector3() const { return {float(x), float(y), float(z)}; }
    // Works without a cast, but floats hold only about seven digits: near 1e9 metres they lie 64
    // apart. Subtract distant places from each other first and convert the difference.
    constexpr operator Vector3() const { return ToVector3(); }
    std::string ToString() const;
    bool Equals(const Double3& other) const;  // unlike ==, NaN equals NaN

    constexpr Double3& operator+=(const Double3& b) {
        x += b.x, y += b.y, z += b.z;
        return *this;
    }
    constexpr Double3& operator-=(const Double3& b) {
        x -= b.x, y -= b.y, z -= b.z;
        return *this;
    }
    constexpr Double3& operator*=(double s) {
        x *= s, y *= s, z *= s;
        return *this;
    }
    // Doesn't look for zero: dividing by it gives infinities or NaN. Use normalized where the
    // length may vanish.
    constexpr Double3& operator/=(double s) {
        x /= s, y /= s, z /= s;
        return *this;
    }
    // Compares exactly, with no tolerance, and NaN differs even from itself.
    constexpr bool operator==(const Double3&) const = default;
};

// These stand after the type because a constant of the type needs it complete.
inline constexpr Double3 Double3::zero{0, 0, 0}, Double3::one{1, 1, 1};
inline constexpr Double3 Double3::right{1, 0, 0}, Double3::up{0, 1, 0}, Double3::forward{0, 0, 1};

constexpr Double3 operator-(const Double3& a) { return {-a.x, -a.y, -a.z}; }
// The left side is taken by value, and that copy becomes the result.
constexpr Double3 operator+(Double3 a, const Double3& b) { return a += b; }
constexpr Double3 operator-(Double3 a, const Double3& b) { return a -= b; }
// The float vector is widened first, so the sum is made in doubles and the place keeps its
// precision.
constexpr Double3 operator+(Double3 a, const Vector3& b) { return a += Double3(b); }
constexpr Double3 operator-(Double3 a, const Vector3& b) { return a -= Double3(b); }
constexpr Double3 operator*(Double3 a, double s) { return a *= s; }
constexpr Double3 operator*(double s, Double3 a) { return a *= s; }
constexpr Double3 operator/(Double3 a, double s) { return a /= s; }
// Part by part: (1, 2, 3) and (2, 2, 2) give (2, 4, 6).
constexpr Double3 Scale(const Double3& a, const Double3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }

// The same in a plane. It is a type of its own, so lengths and angles here know nothing of z.
struct Double2 {
    double x = 0, y = 0;

    constexpr Double2() = default;
    constexpr Double2(double x, double y) : x(x), y(y) {}
    // Drops z, without any projection; explicit, so that it doesn't happen unnoticed.
    constexpr explicit Double2(const Double3& v) : x(v.x), y(v.y) {}

    static const Double2 zero, one, right, up, down;

    constexpr double sqrMagnitude() const { return x * x + y * y; }
    double magnitude() const { return std::sqrt(sqrMagnitude()); }
    Double2 normalized() const;  // zero below a length of 0.00001
    // Counted from x towards y, from -pi to pi: up gives pi / 2, down -pi / 2.
    double AngleRadians() const { return std::atan2(y, x); }
    double AngleDegrees() const;
    Double2 Rotate(double angle) const;

    constexpr Vector2 ToVector2() const { return {float(x), float(y)}; }
    // Lies in the plane z = 0.
    constexpr Vector3 ToVector3() const { return {float(x), float(y), 0}; }
    constexpr operator Vector2() const { return ToVector2(); }
    constexpr operator Vector3() const { return ToVector3(); }
    std::string ToString() const;
    bool Equals(const Double2& other) const;  // unlike ==, NaN equals NaN
    constexpr bool operator==(const Double2&) const = default;
};

inline constexpr Double2 Double2::zero{0, 0}, Double2::one{1, 1};
inline constexpr Double2 Double2::right{1, 0}, Double2::up{0, 1}, Double2::down{0, -1};

constexpr Double2 operator+(const Double2& a, const Double2& b) { return {a.x + b.x, a.y + b.y}; }
constexpr Double2 operator-(const Double2& a, const Double2& b) { return {a.x - b.x, a.y - b.y}; }
constexpr Double2 operator*(const Double2& a, double s) { return {a.x * s, a.y * s}; }

template <> struct std::hash<Double3> {
    std::size_t operator()(const Double3& v) const {
        // Equal vectors must get equal hashes, which holds although z is left out; vectors that
        // differ only in z share a hash and are told apart by ==. The shift keeps equal x and y
        // from cancelling each other to 0.
        return std::hash<double>()(v.x) ^ (std::hash<double>()(v.y) << 2);
    }
};
template <> struct std::hash<Double2> {
    std::size_t operator()(const Double2& v) const {
        // Shifted for the same reason: (3, 3) would otherwise hash to 0 like any other equal pair.
        return std::hash<double>()(v.x) ^ (std::hash<double>()(v.y) << 2);
    }
};
