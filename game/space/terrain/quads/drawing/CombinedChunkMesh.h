// Many quads as one mesh, of ground, sea or clouds. Each has a slot with room for the largest; the others don't notice
// when one comes, changes or goes.
#pragma once

#include "engine/graphics/SlotMesh.h"
#include "engine/scene/SceneObject.h"

class Material;
class PropertyBlock;
class TerrainRenderer;
enum class QuadOrder;

class CombinedChunkMesh {
public:
    // It shows the terrain's quads, so it hangs where they do. A material for each sub-mesh.
    CombinedChunkMesh(const TerrainRenderer& terrain, const std::string& name, const SlotMesh::Room& room,
                      std::vector<std::shared_ptr<Material>> materials, PropertyBlock values, QuadOrder order);
    ~CombinedChunkMesh();
    CombinedChunkMesh(const CombinedChunkMesh&) = delete;

    // Metres from the planet's middle. All corners count from there: move it only while nobody has a slot.
    void SetPosition(const Double3& position);
    void SetLayer(int layer);

    void SetSlotVertices(int slot, MeshData quad, const Double3& origin);  // from which the quad's own corners count
    void SetSlotIndices(int slot, const std::vector<std::vector<std::uint32_t>>& subMeshes);  // draws it
    void ClearSlot(int slot);                                                                 // its vertices stay

    // What is drawn, and what there is room for
    struct Counts {
        int slots = 0, subMeshes = 0, vertices = 0, triangles = 0;
    };
    Counts used() const;
    Counts room() const;

private:
    struct Slot {
        int vertices = 0;            // that were written last
        std::vector<int> triangles;  // of each sub-mesh; none: it is empty
    };
    const SlotMesh::Room size;
    const std::shared_ptr<SlotMesh> mesh;
    std::vector<Slot> slots;
    Double3 position;
    Ref<SceneObject> sceneObject;  // active while there is something to draw
};
