// Triangles that can be drawn. The data stay readable for as long as the mesh lives.
#pragma once

#include <memory>

#include "engine/graphics/MeshData.h"
#include "engine/math/Bounds.h"

class MeshOnCard;

class Mesh {
public:
    Mesh();
    explicit Mesh(MeshData data);  // without normals, they are worked out
    Mesh(const Mesh&) = delete;
    ~Mesh();

    const MeshData& data() const { return triangles; }
    void SetData(MeshData data);                                           // drawn from the next draw on
    void SetTriangles(std::vector<std::vector<std::uint32_t>> subMeshes);  // the corners stay on the card
    int subMeshCount() const { return int(triangles.subMeshes.size()); }

    const Bounds& bounds() const { return box; }
    void SetBounds(const Bounds& bounds) { box = bounds; }  // for what shaders move
    void RecomputeBounds();
    void RecomputeNormals();  // smooth where triangles share a position index

    // Large ones are drawn in parts, and only those in sight. Not for meshes that shaders move.
    bool isScenery = false;

    // Drawn instead from afar, where nobody sees a difference: its surface lies at most so far beside that of the
    // finest. The sub-meshes are the same.
    std::shared_ptr<const Mesh> coarser;
    double difference = 0;

    const MeshOnCard& onCard() const;  // for the drawing code

private:
    friend class SlotMesh;
    MeshData triangles;
    Bounds box;
    mutable std::unique_ptr<MeshOnCard> card;  // none: changed since it was last drawn
};
