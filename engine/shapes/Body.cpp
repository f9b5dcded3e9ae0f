/*
 * Adds triangles to a body and moves whole bodies, keeping normals and the order of corners right.
 */
#include "engine/shapes/Body.h"

#include <algorithm>

void Body::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    const Double3 &p = vertices[a].position, &q = vertices[b].position, &r = vertices[c].position;
    const double longest = std::max({(q - p).sqrMagnitude(), (r - q).sqrMagnitude(), (p - r).sqrMagnitude()});
    // The cross product is twice the area. Measured against the longest side squared, it drops
    // needles at any scale; their vertices stay.
    if (Double3::Cross(q - p, r - p).magnitude() <= 1e-9 * longest + 1e-14) return;
    triangles.insert(triangles.end(), {a, b, c});
}

void Body::Transform(const Matrix4& place) {
    // The inverse transpose keeps normals upright on surfaces that are stretched unevenly; it
    // needs sizes other than 0.
    const glm::dmat3 turn(place), forNormals = glm::transpose(glm::inverse(turn));
    for (Vertex& vertex : vertices) {
        vertex.position = FromGlm(glm::dvec3(place * glm::dvec4(ToGlm(vertex.position), 1)));
        vertex.normal = FromGlm(forNormals * ToGlm(vertex.normal)).normalized();
    }
    if (glm::determinant(turn) < 0)
        for (std::size_t i = 0; i < triangles.size(); i += 3) std::swap(triangles[i + 1], triangles[i + 2]);
}
