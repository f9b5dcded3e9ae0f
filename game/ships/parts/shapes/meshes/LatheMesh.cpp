/*
 * Turns an outline round the y axis into a closed solid and wraps one convex hull round its
 * corners. Only the positions of the mesh reach the collider, so hollows in the outline are
 * filled.
 */
#include "game/ships/parts/shapes/meshes/LatheMesh.h"

#include <stdexcept>

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"

COMPONENT(LatheMesh)

void LatheMesh::BuildCollider() {
    std::vector<Double3> corners;
    for (const Vector3& corner : GenerateMesh().positions) corners.emplace_back(corner);
    // A collider that is already there is used again, so repeated calls don't pile them up.
    ConvexCollider* collider = object().Get<ConvexCollider>();
    if (!collider) collider = &object().Add<ConvexCollider>();
    collider->hull = Hull(std::move(corners));
    collider->Reshape();
}

MeshData LatheMesh::GenerateMesh() const {
    if (points.empty()) throw std::runtime_error("a body of revolution needs an outline");
    std::vector<Vector2> outline = points;
    // An end off the axis gets a middle point at its own height: (1, 0), (1, 2) becomes (0, 0),
    // (1, 0), (1, 2), (0, 2).
    if (outline.front().x > 0) outline.insert(outline.begin(), {0, outline.front().y});
    if (outline.back().x > 0) outline.emplace_back(0, outline.back().y);

    MeshData mesh;
    std::vector<std::vector<std::uint32_t>> rings;  // a point on the axis is a ring of one corner
    for (const Vector2& point : outline) {
        std::vector<std::uint32_t>& ring = rings.emplace_back();
        for (int i = 0; i < radialSegments; ++i) {
            const double turn = 2 * pi * i / radialSegments;
            if (point.x > 0 || i == 0)
                mesh.positions.emplace_back(std::cos(turn) * point.x, point.y, std::sin(turn) * point.x);
            // On the axis the one corner is repeated, so the rings are equally long and one loop
            // can join them; add leaves out the triangles that collapse there.
            ring.push_back(std::uint32_t(mesh.positions.size() - 1));
        }
    }
    auto& triangles = mesh.subMeshes.emplace_back();
    const auto add = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        if (a != b && b != c && c != a) triangles.insert(triangles.end(), {a, b, c});
    };
    for (std::size_t ring = 0; ring + 1 < rings.size(); ++ring)
        for (int i = 0; i < radialSegments; ++i) {
            const int next = (i + 1) % radialSegments;
            add(rings[ring][i], rings[ring + 1][i], rings[ring][next]);
            add(rings[ring][next], rings[ring + 1][i], rings[ring + 1][next]);
        }
    return mesh;
}
