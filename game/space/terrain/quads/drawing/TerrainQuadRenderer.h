// Draws a piece of the ground, with its sea.
#pragma once

#include <atomic>
#include <optional>

#include "engine/math/Bounds.h"
#include "engine/scene/SceneObject.h"
#include "game/space/terrain/quads/drawing/IQuadRenderer.h"
#include "game/space/terrain/quads/drawing/QuadBatcher.h"
#include "game/space/terrain/quads/meshes/TerrainQuadMeshData.h"

class Renderer;
class TerrainQuad;
enum class QuadOrder;
class TerrainQuadTree;
class TerrainRenderer;
struct TerrainPicture;

class TerrainQuadRenderer : public IQuadRenderer {
public:
    TerrainQuadRenderer(TerrainQuadTree& tree, int level);
    ~TerrainQuadRenderer() override;
    static const TerrainQuadRenderer& Of(const TerrainQuad& quad);  // of the ground's tree

    void BuildMeshDataAsync(const QuadCoords& quad) override;  // what comes back for a quad that is gone is dropped
    State state() const override;                              // ready: also painted, unless the tree is loading
    bool isBuilt() const { return build && build->state == State::Ready; }
    bool isAwaited() const { return isShownWhenPainted; }

    const TerrainQuadMeshData& meshData() const { return *build->data; }  // once it is built
    const Bounds& bounds() const override;
    const Double3& horizonPoint() const override { return meshData().horizonPoint; }
    void ApplyTriangles(const EdgeLods& lods) override;

    void TakePainting(std::shared_ptr<const Texture> diffuse);  // its colours, when they are baked
    TerrainPicture picture() const;
    void SetShown(bool shown) override;
    void SetUnderClouds(bool isUnder) override;
    void SetLayer(int layer) override;
    void ReleaseObject() override;

private:
    struct Build {
        std::atomic<State> state = State::Building;
        std::atomic<bool> isUnwanted = false;
        std::optional<TerrainQuadMeshData> data;
    };
    const std::shared_ptr<Material>& GroundMaterial() const;
    const std::shared_ptr<Material>& WaterMaterial() const;
    void CreateObject();
    Ref<SceneObject> Present(const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material,
                             QuadOrder order);
    void MoveToSlot();
    void ShowInBatch(bool shown);
    void WriteBatchSlot();

    TerrainQuadTree& tree;
    const TerrainRenderer& terrain;
    const int level;
    const bool far;  // too far away for what lies at one's feet
    std::shared_ptr<Build> build;
    mutable Bounds box;
    std::shared_ptr<const Texture> diffuseTexture;  // none: not painted yet
    bool needsPainting = false, isShownWhenPainted = false;
    QuadBatcher::SlotRef textureSlot;  // there, when textures are shared
    bool isUnderClouds = true;
    bool isInBatch = false;          // drawn with others: then it has no objects
    bool hasNewCorners = true;       // since they were written there
    Ref<SceneObject> ground, water;  // none before they are first shown
};
