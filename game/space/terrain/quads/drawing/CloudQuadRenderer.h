// Draws a piece of a planet's layer of clouds.
#pragma once

#include <optional>

#include "engine/math/Bounds.h"
#include "engine/scene/SceneObject.h"
#include "game/space/terrain/quads/drawing/IQuadRenderer.h"
#include "game/space/terrain/quads/drawing/QuadBatcher.h"
#include "game/space/terrain/quads/meshes/CloudQuadMeshData.h"

class TerrainQuadTree;

class CloudQuadRenderer : public IQuadRenderer {
public:
    explicit CloudQuadRenderer(TerrainQuadTree& tree) : tree(tree) {}
    ~CloudQuadRenderer() override;

    void BuildMeshDataAsync(const QuadCoords& quad) override;  // so little that it is done at once
    const CloudQuadMeshData& data() const { return *meshData; }
    State state() const override { return meshData ? State::Ready : State::Building; }
    const Bounds& bounds() const override { return box; }
    const Double3& horizonPoint() const override { return meshData->horizonPoint; }
    void ApplyTriangles(const EdgeLods& lods) override;
    void SetShown(bool shown) override;
    void SetLayer(int layer) override;
    void ReleaseObject() override;

private:
    void ShowInBatch(bool shown);
    TerrainQuadTree& tree;
    std::optional<CloudQuadMeshData> meshData;
    Bounds box;
    Ref<SceneObject> clouds;              // none before they are first shown
    QuadBatcher::CloudSlotRef cloudSlot;  // there, when they are drawn with others: then there is no object
    bool isInBatch = false;
};
