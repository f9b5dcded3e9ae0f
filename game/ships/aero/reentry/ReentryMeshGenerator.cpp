/*
 * Rebuilds the output's mesh from the input's model: it picks the edges of triangles that do not
 * face upwards, repeats all vertices once per ring and joins neighbouring rings along those edges.
 * The work is done in world space, so that "up" and "below" do not turn with the model, and the
 * result is taken back into the output's space.
 */
#include "game/ships/aero/reentry/ReentryMeshGenerator.h"

#include <algorithm>
#include <utility>

#include "engine/log/Log.h"
#include "engine/scene/SceneObject.h"

COMPONENT(ReentryMeshGenerator)

namespace {
using Edge = std::pair<std::uint32_t, std::uint32_t>;

void AddEdge(std::vector<Edge>& edges, std::uint32_t a, std::uint32_t b) {
    // Sorting the ends makes (5, 2) and (2, 5) the same edge, so a side shared by two triangles is
    // kept once.
    const Edge edge = std::minmax(a, b);
    if (std::ranges::find(edges, edge) == edges.end()) edges.push_back(edge);
}

std::vector<Edge> EdgesBelow(const MeshData& model, const std::vector<Double3>& points) {
    std::vector<Edge> edges;
    for (const auto& triangles : model.subMeshes)
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
            const std::uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
            // The cross product points along the face's normal; upright faces give 0 and are kept.
            if (Double3::Cross(points[b] - points[a], points[c] - points[a]).y > 0) continue;
            AddEdge(edges, a, b), AddEdge(edges, b, c), AddEdge(edges, c, a);
        }
    return edges;
}
}

void ReentryMeshGenerator::Rebuild() {
    if (!input || !input->mesh || !output) return;
    const MeshData& model = input->mesh->data();
    const Transform &from = input->transform(), &to = output->transform();
    std::vector<Double3> points, normals;
    for (const Vector3& point : model.positions) points.push_back(from.PointToWorld(Double3(point)));
    for (const Vector3& normal : model.normals) normals.push_back(from.DirectionToWorld(Double3(normal)).normalized());
    const std::vector<Edge> edges = EdgesBelow(model, points);
    // Rebuild runs every frame, so the count is logged only when it changes.
    if (std::exchange(edgeCount, edges.size()) != edges.size())
        Log::Info("Total unique edges: " + std::to_string(edges.size()));

    MeshData rings;
    rings.subMeshes.resize(1);
    const std::size_t count = points.size();
    for (int ring = 0; ring < arrayCount; ++ring) {
        // Stays below 1: with 8 rings and the default values, the last has t = 0.875, a push of
        // 0.1875 m and a rise of about 0.51 m.
        const double t = double(ring) / arrayCount;
        const double push = t * normalOffset + initialNormalOffset;
        const Double3 rise = Double3::up * (t * startVelocity + t * t * accelerationStrength);
        for (std::size_t i = 0; i < count; ++i) {
            rings.positions.emplace_back(to.PointToLocal(points[i] + normals[i] * push + rise));
            rings.normals.emplace_back(to.DirectionToLocal(normals[i]));
            rings.coordinates[0].emplace_back(double(i) / double(count - 1), double(ring) / (arrayCount - 1), 0, 0);
        }
        if (ring == 0) continue;
        // Every ring repeats the vertices in the same order, so an offset finds the partner. With
        // 100 vertices, ring 3 starts at 300 and the one before at 200; edge (4, 9) becomes
        // triangles 204, 304, 209 and 209, 304, 309.
        const auto above = std::uint32_t(ring * count), below = std::uint32_t(above - count);
        for (const auto& [a, b] : edges)
            for (const std::uint32_t corner : {below + a, above + a, below + b, below + b, above + a, above + b})
                rings.subMeshes[0].push_back(corner);
    }
    output->mesh = std::make_shared<Mesh>(std::move(rings));
}
