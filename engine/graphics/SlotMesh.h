// Many small meshes in one, so that they are drawn together. Each has a slot with room for so much and no more: to
// change one, only that one goes to the card, and those out of sight aren't drawn.
#pragma once

#include "engine/graphics/Mesh.h"

class SlotMesh : public Mesh {
public:
    struct Room {
        int slots;
        int corners, indices;  // of each; all its sub-meshes share them
        int subMeshes = 1;
    };
    explicit SlotMesh(const Room& room);

    void SetCorners(int slot, const MeshData& corners);  // all with the same kinds of values
    // They count from the slot's first corner. None: it isn't drawn.
    void SetTriangles(int slot, const std::vector<std::vector<std::uint32_t>>& subMeshes);

private:
    const Room room;
    std::vector<Bounds> boxes;  // of each slot's corners
    std::vector<bool> isDrawn;
    bool hasRoom = false;  // on the card
};
