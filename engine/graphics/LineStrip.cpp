/*
 * Builds a mesh of separate four-sided pipes, one between each two neighbouring points, and builds
 * it anew before drawing only when points or width have changed. Normals point straight out from
 * the middle, which shades the edges round.
 */
#include "engine/graphics/LineStrip.h"

#include "engine/fields/Fields.h"
#include "engine/math/Rotation.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS_FROM(LineStrip, Renderer, points, width)
COMPONENT(LineStrip)

namespace {
constexpr int sides = 4;

void AddRing(MeshData& data, const Vector3& middle, const Vector3& along, float radius) {
    // The helper axis must not lie along the pipe, or the cross product would be near zero and
    // normalising it would fail. So steep pipes take x instead of y.
    const Vector3 side =
        glm::normalize(glm::cross(along, std::abs(along.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0)));
    const Vector3 up = glm::cross(side, along);
    for (int i = 0; i < sides; ++i) {
        const float angle = float(2 * pi * i / sides);
        data.normals.push_back(side * std::cos(angle) + up * std::sin(angle));
        data.positions.push_back(middle + data.normals.back() * radius);
    }
}

void AddPipe(MeshData& data, const Vector3& from, const Vector3& to, float radius) {
    const auto first = std::uint32_t(data.positions.size());
    const Vector3 along = glm::normalize(to - from);
    AddRing(data, from, along, radius);
    AddRing(data, to, along, radius);
    for (std::uint32_t i = 0; i < sides; ++i) {
        // Corners a and b are neighbours on the first ring, c and d those opposite on the second.
        // The remainder closes the ring: with first 0 and i 3 they are 3, 0, 7 and 4.
        const std::uint32_t a = first + i, b = first + (i + 1) % sides, c = a + sides, d = b + sides;
        for (const std::uint32_t corner : {a, c, b, b, c, d}) data.subMeshes[0].push_back(corner);
    }
}
}

void LineStrip::BeforeDrawing() {
    if (mesh && points == drawnPoints && width == drawnWidth) return;
    drawnPoints = points;
    drawnWidth = width;
    MeshData data;
    data.subMeshes.resize(1);
    // Points that coincide give no direction to normalise, so no pipe is made between them. Fewer
    // than two points leave an empty mesh.
    for (std::size_t i = 1; i < points.size(); ++i)
        if (glm::distance(points[i - 1], points[i]) > 1e-5f) AddPipe(data, points[i - 1], points[i], float(width / 2));
    mesh = std::make_shared<Mesh>(std::move(data));  // a copy of this line keeps the old one
}
