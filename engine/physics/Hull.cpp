/*
 * Builds the convex solid around a set of points and keeps the results in one Shared block that
 * all copies point to. The first call of mesh() computes the triangles, and the first call of
 * filling() adds up pyramids over them; later calls return what is kept. Both are const but write
 * to the shared block on that first call.
 */
#include "engine/physics/Hull.h"

#include <optional>

#include <LinearMath/btConvexHullComputer.h>

#include "engine/graphics/MeshData.h"
#include "engine/physics/solver/Bullet.h"

struct Hull::Shared {
    std::vector<Double3> points;
    std::shared_ptr<const MeshData> mesh;
    std::optional<Filling> filling;
};

Hull::Hull() : Hull(std::vector<Double3>{}) {}
Hull::Hull(std::vector<Double3> points) : shared(std::make_shared<Shared>(Shared{std::move(points), nullptr})) {}

const std::vector<Double3>& Hull::points() const { return shared->points; }

namespace {
using Triangles = std::vector<std::uint32_t>;

// Fans out each face of the hull from one of its corners.
void AddFace(const btConvexHullComputer& hull, int face, Triangles& triangles) {
    const auto* first = &hull.edges[hull.faces[face]];
    const int corner = first->getSourceVertex();
    // A face 0, 1, 2, 3 starts at edge 1 to 2 and gives the triangles 0 1 2 and 0 2 3. The edge
    // back to the corner ends the loop.
    for (const auto* edge = first->getNextEdgeOfFace(); edge->getTargetVertex() != corner;
         edge = edge->getNextEdgeOfFace())
        for (const int vertex : {corner, edge->getSourceVertex(), edge->getTargetVertex()})
            triangles.push_back(std::uint32_t(vertex));
}

// Makes the front of every triangle look away from the middle.
void TurnOutwards(MeshData& mesh) {
    Double3 middle;
    // The average of the corners lies inside a convex solid, so one sign test per triangle is
    // enough.
    for (const Vector3& one : mesh.positions) middle += Double3(one) / double(mesh.positions.size());
    Triangles& all = mesh.subMeshes[0];
    for (std::size_t i = 0; i < all.size(); i += 3) {
        const Double3 a(mesh.positions[all[i]]), b(mesh.positions[all[i + 1]]), c(mesh.positions[all[i + 2]]);
        if (Double3::Dot(Double3::Cross(b - a, c - a), a - middle) < 0) std::swap(all[i + 1], all[i + 2]);
    }
}
}

std::shared_ptr<const MeshData> Hull::mesh() const {
    if (shared->mesh) return shared->mesh;
    const auto made = std::make_shared<MeshData>();
    made->subMeshes.emplace_back();
    // Fewer than four points enclose nothing: the mesh then has one empty list of triangles.
    if (shared->points.size() >= 4) {
        btConvexHullComputer hull;
        hull.compute(&shared->points[0].x, sizeof(Double3), int(shared->points.size()), 0, 0);
        for (int i = 0; i < hull.vertices.size(); ++i)
            made->positions.push_back(FromBullet(hull.vertices[i]).ToVector3());
        for (int i = 0; i < hull.faces.size(); ++i) AddFace(hull, i, made->subMeshes[0]);
        TurnOutwards(*made);
    }
    return shared->mesh = made;
}

const Filling& Hull::filling() const {
    if (shared->filling) return *shared->filling;
    const auto outside = mesh();
    Filling& whole = shared->filling.emplace();
    for (const auto& triangles : outside->subMeshes)
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
            const auto corner = [&](int k) { return Double3(outside->positions[triangles[i + k]]); };
            // Relies on the outward fronts from TurnOutwards. The origin may lie outside the hull,
            // as the signed volumes make up for it.
            whole.Add(Filling::Pyramid(corner(0), corner(1), corner(2)));
        }
    return whole;
}

bool FieldForm<Hull>::Write(const Hull& hull, Json& json) {
    return FieldForm<std::vector<Double3>>::Write(hull.points(), json);
}
void FieldForm<Hull>::Read(const Json& json, Hull& hull, RefFinder* finder) {
    std::vector<Double3> points;
    FieldForm<std::vector<Double3>>::Read(json, points, finder);
    // A new Hull replaces the shared block, so other copies keep their old points.
    hull = Hull(std::move(points));
}
