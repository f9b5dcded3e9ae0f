/*
 * Turns a mesh into welded vertices, flat faces and the creases between them, and shares one
 * result among all holders of the same source mesh. CreateColliders looks the mesh up in the cache
 * and builds it only when it is missing. The constructor welds first, then sorts triangles into
 * faces, then pairs their sides to edges: faces are measured on the welded vertices, and edges
 * compare the finished face normals.
 */
#include "game/ships/aero/reentry/ReentryColliders.h"

#include <algorithm>
#include <map>

#include "engine/graphics/Mesh.h"
#include "engine/math/Rotation.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr float oneVertex = 0.01f;  // metres
constexpr float sameFace = 0.995f;  // cosine between normals

// Kept with their sources, so that no other mesh can take a source's place in memory.
std::map<std::shared_ptr<const MeshData>, std::shared_ptr<const ReentryMeshData>> cache;

// One side of a triangle
struct EdgeHalf {
    // Here `triangle` holds the index of a face, so two triangles of one flat face carry the same
    // number.
    int triangle, vertA, vertB;
    bool Matches(const EdgeHalf& other) const {
        return (vertA == other.vertA && vertB == other.vertB) || (vertA == other.vertB && vertB == other.vertA);
    }
};
}

ReentryMeshData::ReentryMeshData(const MeshData& source) : mesh(std::make_shared<Mesh>(source)) {
    const std::vector<int> places = WeldVertices(mesh->data());
    std::vector<EdgeHalf> halves;
    for (const auto& triangles : source.subMeshes)
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
            const int a = places[triangles[i]], b = places[triangles[i + 1]], c = places[triangles[i + 2]];
            const int face = FaceFor(Normalized(glm::cross(vertices[b] - vertices[a], vertices[c] - vertices[a])));
            faceVertices[face].insert(faceVertices[face].end(), {a, b, c});
            halves.insert(halves.end(), {{face, a, b}, {face, b, c}, {face, c, a}});
        }

    // Where two faces meet at an angle, there is an edge; each once.
    const auto isCrease = [&](const EdgeHalf& a, const EdgeHalf& b) {
        return a.Matches(b) && glm::dot(faceNormals[a.triangle], faceNormals[b.triangle]) <= sameFace;
    };
    vertexEdges.resize(vertices.size());
    for (auto half = halves.begin(); half != halves.end(); ++half) {
        // Searches later halves only, so a pair is found from its first half. A cube gives 36
        // halves; its 6 diagonals lie within one face (cosine 1) and drop out, which leaves 12
        // edges. An open side finds no partner and makes no edge.
        const auto other = std::find_if(half + 1, halves.end(), [&](const auto& one) { return isCrease(*half, one); });
        // Prevents a second entry where three or more faces share one side.
        const bool isKnown = std::ranges::any_of(vertexEdges[half->vertA], [&](int edge) {
            return half->Matches({0, edges[edge].vertA, edges[edge].vertB});
        });
        if (other == halves.end() || isKnown) continue;
        vertexEdges[half->vertA].push_back(int(edges.size()));
        vertexEdges[half->vertB].push_back(int(edges.size()));
        edges.push_back({half->triangle, other->triangle, half->vertA, half->vertB});
    }
}

std::vector<int> ReentryMeshData::WeldVertices(const MeshData& source) {
    std::vector<int> places;
    for (std::size_t i = 0; i < source.positions.size(); ++i) {
        // Measured from the first point kept, which does not move: points at 0, 8 and 16 mm on a
        // line become two vertices, at 0 and 16 mm.
        const auto known = std::ranges::find_if(
            vertices, [&](const Vector3& one) { return glm::distance(one, source.positions[i]) < oneVertex; });
        // For a new point this is the index that push_back is about to fill.
        places.push_back(int(known - vertices.begin()));
        if (known == vertices.end()) vertices.push_back(source.positions[i]), vertexNormals.emplace_back(0);
        vertexNormals[places.back()] += source.normals[i];
    }
    for (Vector3& normal : vertexNormals) normal = Normalized(normal);
    return places;
}

// A face keeps the normal of its first triangle.
int ReentryMeshData::FaceFor(const Vector3& normal) {
    const auto known =
        std::ranges::find_if(faceNormals, [&](const Vector3& one) { return glm::dot(one, normal) >= sameFace; });
    const int face = int(known - faceNormals.begin());
    if (known == faceNormals.end()) faceNormals.push_back(normal), faceVertices.emplace_back();
    return face;
}

bool ReentryCollider::IsShown() const { return enabled && holder && holder->IsActive(); }

void ReentryColliders::CreateColliders(const std::vector<ColliderMesh>& sources) {
    meshes.clear();
    for (const auto& [holder, mesh] : sources) {
        auto& data = cache[mesh];
        if (!data) data = std::make_shared<ReentryMeshData>(*mesh);
        meshes.push_back({holder, data});
    }
}

// Existing colliders hold their data through their own pointers and keep it; only the next lookup
// builds anew.
void ReentryColliders::ClearMeshCache() { cache.clear(); }
