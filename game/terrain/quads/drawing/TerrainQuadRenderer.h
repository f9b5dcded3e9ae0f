// Draws one quad. It decides what is drawn, the quad decides when.
#pragma once

#include <atomic>
#include <optional>

#include "engine/math/Bounds.h"
#include "engine/scene/SceneObject.h"
#include "game/terrain/quads/drawing/QuadBatcher.h"
#include "game/terrain/quads/meshes/TerrainQuadMeshData.h"

class Renderer;
class TerrainQuadTree;
class TerrainRenderer;
struct TerrainPicture;

class TerrainQuadRenderer {
public:
    TerrainQuadRenderer(TerrainQuadTree& tree, int level);
    ~TerrainQuadRenderer();

    // On a worker. What comes back for a quad that is gone is dropped.
    void BuildMeshDataAsync(const QuadCoords& quad);
    enum class State { Building, Ready, Failed };
    State state() const;  // ready: also painted
    bool isBuilt() const { return build && build->state == State::Ready; }

    const TerrainQuadMeshData& meshData() const { return *build->data; }  // once it is built
    const Bounds& bounds() const;                                         // metres from the planet's middle
    void ApplyTriangles(const EdgeLods& lods, int farFrom);               // see TerrainQuadMeshData

    void TakePainting(std::shared_ptr<const Texture> diffuse);  // its colours, when they are baked
    TerrainPicture picture() const;
    void SetShown(bool shown);
    void SetLayer(int layer);
    void ReleaseObject();  // its quarters are drawn now

private:
    struct Build {
        std::atomic<State> state = State::Building;
        std::atomic<bool> isUnwanted = false;
        std::optional<TerrainQuadMeshData> data;
    };
    void CreateObject();
    Ref<SceneObject> Present(const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material);
    void ShowInBatch(bool shown);
    void WriteBatchSlot();

    TerrainQuadTree& tree;
    const TerrainRenderer& terrain;
    const int level;
    const bool far;  // too far away for what lies at one's feet
    std::shared_ptr<Build> build;
    mutable Bounds box;
    std::shared_ptr<const Texture> diffuseTexture;  // none: not painted yet
    QuadBatcher::SlotRef textureSlot;               // there, when textures are shared
    bool isInBatch = false;                         // drawn with others: then it has no objects
    bool hasNewCorners = true;                      // since they were written there
    Ref<SceneObject> ground, water;                 // none before they are first shown
};
