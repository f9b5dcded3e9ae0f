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
    // What lies close together, from its full detail to its plainest
    struct Part {
        Bounds bounds;
        std::vector<std::vector<Piece>> details;  // first all sub-meshes together, then each
        const Piece& piece(int subMesh, int detail) const {
            return details[std::size_t(detail)][std::size_t(subMesh + 1)];
        }
    };
    const std::vector<Part>& parts() const { return all; }
    int DetailFor(double pixel) const;  // the plainest that looks the same when a pixel is so large

    // Where each copy is comes from a buffer of poses, see DrawList.
    void Draw(const Piece& piece, unsigned poses, std::size_t first, int copies) const;
    void DrawInOnePlace(unsigned poses, std::size_t place, int copies) const;  // all of it
    void DrawAlone(const glm::mat4& place, const glm::vec4& extra = glm::vec4(0)) const;

private:
    void SendVertices(const MeshData& data);
    void PreparePoses();
    void SendIndices(const std::vector<std::vector<SubMeshes>>& details);  // by part and detail

    std::vector<Part> all;
    std::vector<double> cells;  // size of what is left out, by detail
    bool isShort = true;
    GpuName vertices, indices, layout;
};
