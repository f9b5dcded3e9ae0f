/*
 * Computes determinants, inverses and products of 3 by 3 matrices in double precision. The matrix
 * product is built from the vector product, one column at a time.
 */
#include "game/tools/core/numbers/Matrix3x3_Double.h"

#include <stdexcept>

double Matrix3x3_Double::Determinant() const {
    return m00 * (m11 * m22 - m12 * m21) - m01 * (m10 * m22 - m12 * m20) + m02 * (m10 * m21 - m11 * m20);
}

Matrix3x3_Double Matrix3x3_Double::Inverse() const {
    const double d = Determinant();
    // The limit is absolute, so tiny entries count as singular too: 1e-5 down the diagonal gives a
    // determinant of 1e-15.
    if (std::abs(d) < 1e-12) throw std::domain_error("Matrix is singular and cannot be inverted.");
    const double r = 1 / d;
    // The cofactors with rows and columns swapped, divided by the determinant.
    return {(m11 * m22 - m12 * m21) * r, (m02 * m21 - m01 * m22) * r, (m01 * m12 - m02 * m11) * r,
            (m12 * m20 - m10 * m22) * r, (m00 * m22 - m02 * m20) * r, (m02 * m10 - m00 * m12) * r,
            (m10 * m21 - m11 * m20) * r, (m01 * m20 - m00 * m21) * r, (m00 * m11 - m01 * m10) * r};
}

Double3 Matrix3x3_Double::Apply(const Double3& v) const {
    return {m00 * v.x + m01 * v.y + m02 * v.z, m10 * v.x + m11 * v.y + m12 * v.z, m20 * v.x + m21 * v.y + m22 * v.z};
}

// `x`, `y` and `z` are the columns of `b` after `a` has acted on them, so the return line weaves
// them back into rows. In `a * b`, `b` acts first on a vector.
Matrix3x3_Double operator*(const Matrix3x3_Double& a, const Matrix3x3_Double& b) {
    const Double3 x = a * Double3(b.m00, b.m10, b.m20);
    const Double3 y = a * Double3(b.m01, b.m11, b.m21);
    const Double3 z = a * Double3(b.m02, b.m12, b.m22);
    return {x.x, y.x, z.x, x.y, y.y, z.y, x.z, y.z, z.z};
}

Vector3 operator*(const Matrix3x3_Double& m, const Vector3& v) {
    return {float(m.m00) * v.x + float(m.m01) * v.y + float(m.m02) * v.z,
            float(m.m10) * v.x + float(m.m11) * v.y + float(m.m12) * v.z,
            float(m.m20) * v.x + float(m.m21) * v.y + float(m.m22) * v.z};
}
