// Stands in until game/core has them.
#pragma once

#include "engine/math/Double3.h"

struct Matrix2_Double3 {
    Double3 x, z;
    // The order matters: swapping x and z would turn the result over.
    Double3 Up() const { return Double3::Cross(x, z); }
    // With a = 2 and b = 3 this is 2x + 3z; there is no offset.
    Double3 LocalToWorld(double a, double b) const { return x * a + z * b; }
};

struct Matrix3x3_Double {
    double m00, m01, m02, m10, m11, m12, m20, m21, m22;
};
// Each row of the matrix times the vector as a column; the first digit of a field is its row.
inline Double3 operator*(const Matrix3x3_Double& m, const Double3& v) {
    return {m.m00 * v.x + m.m01 * v.y + m.m02 * v.z, m.m10 * v.x + m.m11 * v.y + m.m12 * v.z,
            m.m20 * v.x + m.m21 * v.y + m.m22 * v.z};
}
