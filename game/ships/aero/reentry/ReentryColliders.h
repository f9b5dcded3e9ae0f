// The plain shape of a part that the hot air meets: flat faces, and the edges between them.
// Worked out once for each mesh of a flight, however many parts share it. Metres in the mesh's own space.
#pragma once

#include <memory>
#include <vector>

#include "engine/math/Double3.h"
#include "game/ships/aero/PartColliderUtility.h"

class Mesh;

struct ReentryMeshData {
    struct Edge {
        int triangleA = 0, triangleB = 0;  // the faces on both sides
        int vertA = 0, vertB = 0;          // its ends
    };
    std::vector<Vector3> faceNormals;
    std::vector<Edge> edges;
    std::vector<std::vector<int>> vertexEdges;  // by vertex: the edges that touch it
    std::vector<Vector3> vertices, vertexNormals;
    std::vector<std::vector<int>> faceVertices;  // by face: three for each of its triangles
    std::shared_ptr<const Mesh> mesh;            // to be drawn

    explicit ReentryMeshData(const MeshData& source);

private:
    std::vector<int> WeldVertices(const MeshData& source);  // returns the new place of each
    int FaceFor(const Vector3& normal);
};

struct ReentryCollider {
    Ref<SceneObject> holder;  // its space is the mesh's
    std::shared_ptr<const ReentryMeshData> data;
    bool enabled = true;
    bool IsShown() const;  // to the wind
};

class ReentryColliders {
public:
    void CreateColliders(const std::vector<ColliderMesh>& meshes);
    static void ClearMeshCache();  // when a flight ends

    std::vector<ReentryCollider> meshes;
    bool isExposed = false;  // the hot air meets it: it heats up
};
