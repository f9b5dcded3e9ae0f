// Still ground as the solver likes it best: triangles that know which of their edges lie inside the surface,
// so that nothing stumbles over a seam.
#pragma once

#include <memory>
#include <vector>

#include "engine/physics/Solid.h"

class GroundShape {
public:
    explicit GroundShape(const Solid& solid);
    explicit GroundShape(std::shared_ptr<const MeshData> mesh);  // any thread
    // Colliders with the same outside stand on one and the same.
    static std::shared_ptr<const GroundShape> For(const Solid& solid);

    btBvhTriangleMeshShape* shape() const { return surface.get(); }  // none without triangles
    btVector3 NormalOf(int triangle) const;

private:
    void AddTriangles(const Solid& solid);

    std::shared_ptr<const MeshData> source;  // kept: For knows it by its address
    Double3 scale, centre;                   // at which it stands here

    std::vector<btVector3> corners;
    std::vector<int> triangles;
    btTriangleIndexVertexArray list;
    btTriangleInfoMap edges;
    std::unique_ptr<btBvhTriangleMeshShape> surface;
};
