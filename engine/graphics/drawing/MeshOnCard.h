// A mesh as the graphics card keeps it.
#pragma once

#include <glm/mat4x4.hpp>

#include "engine/graphics/GpuName.h"
#include "engine/graphics/drawing/MeshParts.h"

class MeshOnCard {
public:
    MeshOnCard(const MeshData& data, const Bounds& bounds, bool isScenery);

    // A run of triangles
    struct Piece {
        std::size_t firstByte = 0;
        int count = 0;  // corners
    };
    struct Part {
        Bounds bounds;
        std::vector<Piece> pieces;  // first all sub-meshes together, then each
        const Piece& piece(int subMesh) const { return pieces[std::size_t(subMesh + 1)]; }
    };
    const std::vector<Part>& parts() const { return all; }

    // Where each copy is comes from a buffer of poses, see DrawQueue.
    void Draw(const Piece& piece, unsigned poses, std::size_t first, int copies) const;
    void DrawInOnePlace(unsigned poses, std::size_t place, int copies) const;  // all of it
    void DrawAlone(const glm::mat4& place, const glm::vec4& extra = glm::vec4(0)) const;

private:
    void SendVertices(const MeshData& data);
    void PreparePoses();
    void SendIndices(const std::vector<MeshPart>& parts);

    std::vector<Part> all;
    bool isShort = true;
    GpuName vertices, indices, layout;
};
