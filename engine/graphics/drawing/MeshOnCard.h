// A mesh as the graphics card keeps it.
#pragma once

#include <span>

#include <glm/mat4x4.hpp>

#include "engine/graphics/GpuName.h"
#include "engine/graphics/drawing/MeshParts.h"

class MeshOnCard {
public:
    MeshOnCard(const MeshData& data, const Bounds& bounds, bool isScenery);
    void SendTriangles(const MeshData& data, const Bounds& bounds, bool isScenery);  // the corners stay

    // Room for parts that come and go, each in a slot of its own: see SlotMesh. `kinds` has the values that corners
    // have.
    struct Slots {
        int count, corners, indices;  // the last two of each
    };
    MeshOnCard(const MeshData& kinds, const Slots& slots);
    void WriteCorners(int slot, const MeshData& data);
    void WriteTriangles(int slot, const MeshPart& part);  // that count from the slot's first corner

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
    void Draw(std::span<const Piece* const> pieces, unsigned poses, std::size_t place) const;  // all in one place
    void DrawInOnePlace(unsigned poses, std::size_t place, int copies) const;                  // all of it
    void DrawAlone(const glm::mat4& place, const glm::vec4& extra = glm::vec4(0)) const;

private:
    explicit MeshOnCard(const MeshData& kinds);
    void PreparePoses();
    std::vector<float> Interleaved(const MeshData& data) const;
    Part Pack(const MeshPart& part, std::size_t firstByte, std::uint32_t firstCorner,
              std::vector<std::byte>& buffer) const;
    unsigned indexType() const;
    std::size_t indexSize() const { return isShort ? 2 : 4; }

    struct Field {
        int attribute, floats, place;
    };
    std::vector<Field> fields;  // what each corner has
    int stride = 0;             // of it, in numbers
    std::vector<Part> all;
    Slots slots{};
    bool isShort = true;
    GpuName vertices, indices, layout;
};
