// The ground of one planet as it is seen, finer the nearer it is. First form: none is made, and the holder's ball
// stands in for it; sea and clouds have their materials already.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

class CloudMaterials;
class Material;
class Planet;
class Texture;
class WaterMaterials;

// A picture, or a slice of many.
struct TerrainPicture {
    std::shared_ptr<const Texture> texture;  // none: not baked yet
    int slice = 0;
};

class TerrainRenderer : public Component {
public:
    Ref<SceneObject> quadsHolder;  // what is drawn is hung up there
    int layer = 0;
    std::shared_ptr<WaterMaterials> waterMaterials;  // none without oceans, and on the map
    std::shared_ptr<CloudMaterials> cloudMaterials;  // likewise

    void Initialize(int layer, Planet& planet, bool map, std::shared_ptr<Material> overrideMaterial);
    // The baked colours of the six root quads, in their order.
    std::array<TerrainPicture, 6> RootPictures() const { return {}; }
    void InstantiateBaseQuads(CancelToken /*token*/) {}
    bool IsDrawn() const { return false; }
    void SetLayer(int on) { layer = on; }  // of all that it draws; on the scaled one nothing throws shadows
    void ForEachGroundMaterial(const std::function<void(Material&)>& /*action*/) const {}

    // The view, along the axes that turn with the ground: metres from the centre, half the angle of what is seen.
    void RunUpdate(const Double3& /*position*/, const Double3& /*direction*/, double /*halfAngle*/) {}
    void SetViewPosition(const Double3& /*fromCentre*/) {}
    Task<> SyncLoad() { co_return; }  // until all that is seen from there is drawn
    void DestroyTerrain() {}
};
