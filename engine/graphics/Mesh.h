// Triangles that can be drawn. The data stay readable for as long as the mesh lives.
#pragma once

#include <memory>

#include "engine/graphics/GpuName.h"
#include "engine/graphics/MeshData.h"
#include "engine/math/Bounds.h"

class Mesh {
public:
    Mesh() = default;
    explicit Mesh(MeshData data);  // without normals, they are worked out
    Mesh(const Mesh&) = delete;

    const MeshData& data() const { return triangles; }
    void SetData(MeshData data);  // drawn from the next draw on

    const Bounds& bounds() const { return box; }
    void SetBounds(const Bounds& bounds) { box = bounds; }  // for what shaders move
    void RecomputeBounds();
    void RecomputeNormals();  // smooth where triangles share a position index

    int subMeshCount() const { return int(triangles.subMeshes.size()); }

    // For the drawing code
    struct Piece {
        std::size_t firstByte;
        int count;
    };
    unsigned vertexArray() const;
    Piece piece(int subMesh) const { return subMesh < 0 ? whole : pieces[subMesh]; }  // -1: all of them
    void DrawAlone(const glm::mat4& place, const glm::vec4& extra = glm::vec4(0)) const;
    bool hasShortIndices() const { return triangles.positions.size() <= 0xffff; }

private:
    void Upload() const;
    void UploadVertices() const;
    void UploadIndices() const;
    void PrepareInstances() const;
    MeshData triangles;
    Bounds box;
    mutable bool changed = true;
    mutable GpuName vertices, indices, layout;
    mutable std::vector<Piece> pieces;
    mutable Piece whole{0, 0};
};
