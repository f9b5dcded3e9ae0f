// How a planet's clouds, sea and air are drawn. The terrain renderer makes the first two, the planet's holder the last.
#pragma once

#include <functional>
#include <memory>

#include "game/space/planets/PlanetLook.h"

class Material;
class Planet;

// Where a tile lies flat on the planet: around the equator, on top of a pole, or in the band where both are blended.
enum class TerrainUvRegion { Center, Top, Transition };

class CloudMaterials {
public:
    explicit CloudMaterials(Planet& planet);
    const std::shared_ptr<Material>& GetMaterial(TerrainUvRegion region) const;  // throws for any other value
    void ForEachMaterial(const std::function<void(Material&)>& action) const;

    // Once a frame: how far the tiles have blown, and how much they cover from this height (metres). `extra` sets what
    // else the frame brings.
    void UpdateFrame(const CloudData& clouds, const std::function<void(Material&)>& extra, const glm::vec4& offset1,
                     const glm::vec4& offset2, double scaleFix, double viewHeight) const;
    void Shade(Material& ground) const;  // or sea, if its keyword CLOUDED is on. After each UpdateFrame

private:
    std::shared_ptr<Material> transition, center, top;
};

class WaterMaterials {
public:
    WaterMaterials(Planet& planet, bool map);
    void ForEachMaterial(const std::function<void(Material&)>& action) const { action(*material), action(*cloudless); }
    static void ApplyOceanProperties(Material& material, const Planet& planet, bool map);

    std::shared_ptr<Material> material, cloudless;  // the other one for what lies before the first shadows of clouds
    const bool map;
};

class AtmosphereMaterials {
public:
    explicit AtmosphereMaterials(Planet& planet);
    std::shared_ptr<Material> lum;   // the air's own light
    std::shared_ptr<Material> tran;  // what it leaves of the light behind it
};
