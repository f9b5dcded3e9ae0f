/*
 * Keeps a box and a drawn flag for each slot in step with one slotted MeshOnCard. SetCorners must
 * come first for a slot: it makes the card and the box that SetTriangles reads.
 */
#include "engine/graphics/SlotMesh.h"

#include "engine/graphics/drawing/MeshOnCard.h"

SlotMesh::SlotMesh(const Room& room) : room(room), boxes(std::size_t(room.slots)), isDrawn(std::size_t(room.slots)) {
    triangles.subMeshes.resize(std::size_t(room.subMeshes));
}

// The first corners decide what the card makes room for.
void SlotMesh::SetCorners(int slot, const MeshData& corners) {
    if (!std::exchange(hasRoom, true)) {
        MeshData kinds = corners;
        kinds.subMeshes.resize(std::size_t(room.subMeshes));
        card = std::make_unique<MeshOnCard>(kinds, MeshOnCard::Slots{room.slots, room.corners, room.indices});
    }
    card->WriteCorners(slot, corners);
    Bounds& own = boxes[std::size_t(slot)] = {};
    for (const Vector3& position : corners.positions) own.Add(Double3(position));
}

void SlotMesh::SetTriangles(int slot, const std::vector<std::vector<std::uint32_t>>& subMeshes) {
    card->WriteTriangles(slot, {boxes[std::size_t(slot)], subMeshes});
    isDrawn[std::size_t(slot)] = card->parts()[std::size_t(slot)].piece(-1).count > 0;
    // Rebuilt from the drawn slots alone, so emptying a slot can shrink the whole. Changed corners
    // alter it only at the next SetTriangles.
    Bounds whole;
    for (std::size_t i = 0; i < boxes.size(); ++i)
        if (isDrawn[i]) whole.Add(boxes[i]);
    SetBounds(whole);
}
