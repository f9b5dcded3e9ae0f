// The frame of a turning planet: nine numbers, rows first. A vector is a column on the right.
#pragma once

#include "engine/math/Double3.h"

struct Matrix3x3_Double {
    double m00 = 0, m01 = 0, m02 = 0;
    double m10 = 0, m11 = 0, m12 = 0;
    double m20 = 0, m21 = 0, m22 = 0;

    static constexpr Matrix3x3_Double Identity() { return {1, 0, 0, 0, 1, 0, 0, 0, 1}; }
    double Determinant() const;
    Matrix3x3_Double Inverse() const;  // throws when there is none

    Double3 Apply(const Double3& v) const;
    bool operator==(const Matrix3x3_Double&) const = default;
};

Matrix3x3_Double operator*(const Matrix3x3_Double& a, const Matrix3x3_Double& b);
inline Double3 operator*(const Matrix3x3_Double& m, const Double3& v) { return m.Apply(v); }
Vector3 operator*(const Matrix3x3_Double& m, const Vector3& v);  // all in single precision
