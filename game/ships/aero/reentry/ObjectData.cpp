// Where the wind lets go of a ship: rings of edges between faces that look into it and faces that don't.
#include "game/ships/aero/reentry/ObjectData.h"

#include "engine/scene/SceneObject.h"
#include "game/ships/aero/DragFace.h"
#include "game/ships/aero/reentry/ReentryColliders.h"

namespace {
constexpr float normalLength = 0.8f;

// The same from frame to frame, or the fire would flicker as a whole. From 0 to 1.
float Steady(std::uint64_t seed) {
    // Unsigned, so the product wraps around without harm. The lowest 16 bits of the mix divided by
    // 0x10000 stay below 1.
    const std::uint32_t mixed = std::uint32_t(seed) * 2654435761u;
    return float((mixed ^ mixed >> 15) & 0xffff) / 0x10000;
}

// Walks along marked edges from one to the next and takes their marks off.
std::vector<std::vector<int>> ChainsOf(const ReentryMeshData& mesh, std::vector<bool> marked) {
    std::vector<std::vector<int>> chains;
    for (std::size_t first = 0; first < mesh.edges.size(); ++first) {
        if (!marked[first]) continue;
        marked[first] = false;
        std::vector<int> chain = {mesh.edges[first].vertA, mesh.edges[first].vertB};
        const auto next = [&]() -> const ReentryMeshData::Edge* {
            // Where several marked edges meet, the first is taken and the others are left for
            // later or for chains of their own. Each edge loses its mark as it is taken, so the
            // walk must end.
            for (const int edge : mesh.vertexEdges[chain.back()])
                if (marked[edge]) return marked[edge] = false, &mesh.edges[edge];
            return nullptr;
        };
        while (const auto* edge = next()) chain.push_back(edge->vertA == chain.back() ? edge->vertB : edge->vertA);
        // A closed walk ends where it began: edges 0-1, 1-2 and 2-0 give 0, 1, 2, 0, kept as 0, 1,
        // 2. CollectPoints closes the ring again.
        if (chain.back() == chain.front()) chain.pop_back();
        chains.push_back(std::move(chain));
    }
    return chains;
}
}

// Marks the faces that look into the wind, takes the edges between marked and unmarked ones as
// outline and chains them into rings in the world. It only appends, so one call for each collider
// gathers the whole ship.
void ObjectData::CollectPoints(const ReentryCollider& collider, float angleThreshold, bool withSurface) {
    const ReentryMeshData& mesh = *collider.data;
    const Transform& holder = collider.holder->transform;
    const Vector3 localDirection = FlowInSpaceOf(holder, airstreamDirection);
    // For 60 degrees this is 0.5. Comparing it with a dot product takes both directions to be of
    // length 1.
    const float facing = std::cos(angleThreshold * float(degrees));
    std::vector<bool> faces, silhouette;
    for (const Vector3& normal : mesh.faceNormals) faces.push_back(glm::dot(localDirection, normal) > facing);
    for (const auto& edge : mesh.edges) silhouette.push_back(faces[edge.triangleA] != faces[edge.triangleB]);

    const glm::mat4 toWorld(holder.localToWorld());
    const auto pointAt = [&](int vertex) {
        OutlinePoint point;
        point.position = Vector3(toWorld * glm::vec4(mesh.vertices[vertex], 1));
        point.offset = Normalized(glm::mat3(toWorld) * mesh.vertexNormals[vertex]) * normalLength;
        // Takes out the share along the wind, which needs a direction of length 1. With the wind
        // along z, an offset of (0.48, 0, 0.64) leaves (1, 0, 0).
        point.sideDirection =
            Normalized(point.offset - airstreamDirection * glm::dot(airstreamDirection, point.offset));
        point.randomScale = 0.9f + 0.2f * Steady(std::uint64_t(vertex) + collider.holder->id());
        return point;
    };

    for (const std::vector<int>& chain : ChainsOf(mesh, silhouette)) {
        Ring ring;
        // Starts at a value from the holder's id, so that rings of different holders don't run in
        // step.
        float distance = 1000 * Steady(collider.holder->id());
        for (const int vertex : chain) {
            ring.push_back(pointAt(vertex));
            if (ring.size() > 1) distance += glm::distance(ring.back().position, ring[ring.size() - 2].position);
            ring.back().distance = distance;
        }
        ring.push_back(ring.front());
        // The closing point has the place of the first but the full length: a square of 2 m that
        // starts at 0 ends at 8.
        ring.back().distance = distance + glm::distance(ring[ring.size() - 2].position, ring.front().position);
        outlines.push_back(std::move(ring));
    }

    if (!withSurface) return;
    // Vertices of earlier colliders stay in front: with 8 of them there, vertex 3 gets index 11.
    // All vertices are added, even of faces out of the wind, so that this sum holds.
    const int base = int(surfaceVertices.size());
    for (std::size_t vertex = 0; vertex < mesh.vertices.size(); ++vertex)
        surfaceVertices.push_back(pointAt(int(vertex)));
    for (std::size_t face = 0; face < faces.size(); ++face)
        if (faces[face])
            for (const int vertex : mesh.faceVertices[face]) surfaceIndices.push_back(base + vertex);
}
