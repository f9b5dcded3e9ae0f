// Many quads as one mesh. Its corners bring what is each quad's own: the axis along as their colour, the axis across
// and the number of its slot as their last coordinates.
#pragma once

#include <map>
#include <memory>

#include "engine/scene/SceneObject.h"

class Material;
class Mesh;
class PropertyBlock;
class TerrainRenderer;
struct MeshData;
struct TerrainQuadMeshData;

class CombinedChunkMesh {
public:
    CombinedChunkMesh(const TerrainRenderer& terrain, std::shared_ptr<Material> material, PropertyBlock values);
    ~CombinedChunkMesh();

    // The quad's ground or its water. What is set must live until the slot is cleared.
    void SetSlot(int slot, const Mesh& mesh, const TerrainQuadMeshData& quad);
    void ClearSlot(int slot) { hasChanged |= quads.erase(slot) > 0; }
    void Update();  // once a frame, when all slots are as they shall be seen
    void SetLayer(int layer);

private:
    struct Quad {
        const Mesh* mesh;
        const TerrainQuadMeshData* data;
    };
    static void Append(MeshData& all, int slot, const Quad& quad, const Double3& origin);

    std::map<int, Quad> quads;  // by slot
    bool hasChanged = false;
    Ref<SceneObject> sceneObject;
};
