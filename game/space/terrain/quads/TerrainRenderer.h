// The ground of one planet as it is seen, finer the nearer it is, with its sea. The world's has clouds, too; the map's
// has its sea painted on.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "engine/math/Double3.h"
#include "engine/math/Rotation.h"
#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"
#include "game/space/terrain/quads/paint/DetailFrame.h"

class CloudMaterials;
class GroundMaterials;
class HeightSampler;
class Material;
class Planet;
class TerrainGenMaterials;
class TerrainQuadTree;
class Texture;
class WaterMaterials;
struct SkyView;
enum class ViewMode;

// A picture, or a slice of many.
struct TerrainPicture {
    std::shared_ptr<const Texture> texture;  // none: not baked yet
    int slice = 0;
};

class TerrainRenderer : public Component {
public:
    TerrainRenderer();
    ~TerrainRenderer() override;

    Ref<SceneObject> quadsHolder;  // what is drawn is hung up there
    int layer = 0;
    Planet* planet = nullptr;
    bool isOfMap = false;
    std::shared_ptr<GroundMaterials> groundMaterials;  // none: this planet has no ground
    std::shared_ptr<TerrainGenMaterials> terrainGenerationMaterials;
    std::shared_ptr<WaterMaterials> waterMaterials;  // none without oceans, and on the map
    std::shared_ptr<CloudMaterials> cloudMaterials;  // likewise
    std::shared_ptr<Material> overrideMaterial;      // in place of the ground's own; none: it keeps them

    static TerrainRenderer& AddTo(SceneObject& owner, SceneObject& quadsHolder, int layer, Planet& planet, bool map);
    void Initialize(int layer, Planet& planet, bool map, std::shared_ptr<Material> overrideMaterial);
    // The baked colours of the six root quads, in their order.
    std::array<TerrainPicture, 6> RootPictures() const;
    void InstantiateBaseQuads(CancelToken token);
    bool IsDrawn() const;
    static inline bool waitsWithoutWindow = true;  // a script wants its picture now
    void SetLayer(int on);                         // of all that it draws; on the scaled one nothing throws shadows
    // Of quads with their sea, where it isn't water, or of a deep sea's floor
    const std::shared_ptr<Material>& GroundMaterial(bool far, bool isDeep = false, bool isUnderClouds = true) const;
    void ForEachGroundMaterial(const std::function<void(Material&)>& action) const;
    static void SetDebugView(const Planet& planet, ViewMode mode);  // in all views of it

    // The view, along the axes that turn with the ground: metres from the centre, half the angle of what is seen.
    void RunUpdate(const Double3& position, const Double3& direction, double halfAngle);
    void SetViewPosition(const Double3& fromCentre) { viewPosition = fromCentre; }
    Task<> SyncLoad();  // until all that is seen from there is drawn
    void DestroyTerrain();
    // Right before a picture, when the cameras stand where they will be. `turn` is the planet's, in the scene.
    void PrepareDrawing(const SkyView& view, const Rotation& turn);

    const std::shared_ptr<const HeightSampler>& ground() const { return heights; }
    int QuadCount() const;
    std::vector<std::string> BatchStats() const;  // of quads that are drawn together

private:
    void PlaceDetails(const Double3& eye, const Rotation& turn);
    std::vector<TerrainQuadTree*> Trees() const;  // those there are
    bool LoadOn(double seconds);                  // false: all is there

    std::shared_ptr<const HeightSampler> heights;
    std::unique_ptr<TerrainQuadTree> terrainTree, cloudTree;
    DetailFrame details;
    Double3 viewPosition;
    bool isLoading = false;  // all at once, from that place
};
