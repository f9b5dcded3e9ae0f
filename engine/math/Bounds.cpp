/*
 * Finds the box along the axes that encloses a box moved by a matrix.
 */
#include "engine/math/Bounds.h"

Bounds Bounds::MovedBy(const Matrix4& matrix) const {
    // Infinite corners would turn into NaN below.
    if (IsEmpty()) return *this;
    const glm::dvec3 middle(matrix * glm::dvec4(ToGlm(centre()), 1)), half = ToGlm(size() * 0.5);
    const glm::dmat3 turn(matrix);
    // Adds up how far each half side reaches along each axis: halves of 1, 2, 3 turned a quarter
    // about z reach 2, 1, 3.
    const glm::dvec3 reach = glm::abs(turn[0]) * half.x + glm::abs(turn[1]) * half.y + glm::abs(turn[2]) * half.z;
    return {FromGlm(middle - reach), FromGlm(middle + reach)};
}
