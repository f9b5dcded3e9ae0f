// Draws one quad. It decides what is drawn, the quad decides when.
#pragma once

#include <atomic>
#include <optional>

#include "engine/math/Bounds.h"
#include "engine/scene/SceneObject.h"
#include "game/terrain/quads/TerrainQuadMeshData.h"

class TerrainRenderer;
class Texture;

class TerrainQuadRenderer {
public:
    TerrainQuadRenderer(const TerrainRenderer& terrain, bool far) : terrain(terrain), far(far) {}
    ~TerrainQuadRenderer();

    // On a worker. What comes back for a quad that is gone is dropped.
    void BuildMeshDataAsync(const QuadCoords& quad);
    enum class State { Building, Ready, Failed };
    State state() const;  // ready: also painted
    bool isBuilt() const { return build && build->state == State::Ready; }

    const TerrainQuadMeshData& meshData() const { return *build->data; }  // once it is built
    const Bounds& bounds() const;                                         // metres from the planet's middle

    std::shared_ptr<const Texture> diffuseTexture;  // its colours, once they are baked
    void ApplyMaterials();
    void SetShown(bool shown);
    void SetLayer(int layer);

private:
    struct Build {
        std::atomic<State> state = State::Building;
        std::atomic<bool> isUnwanted = false;
        std::optional<TerrainQuadMeshData> data;
    };
    void CreateObject();
    void CreateWater();

    const TerrainRenderer& terrain;
    const bool far;  // too far away for what lies at one's feet
    std::shared_ptr<Build> build;
    mutable Bounds box;
    Ref<SceneObject> sceneObject;  // none before it is first shown
};
