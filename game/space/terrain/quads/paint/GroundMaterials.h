// What a planet's quads are drawn with, near and far, with the sea in them or without.
#pragma once

#include <functional>
#include <memory>
#include <vector>

class Material;
class Planet;
enum class ViewMode;

class GroundMaterials {
public:
    GroundMaterials(Planet& planet, bool map);
    struct Use {
        bool far = false, includeWater = false;
    };
    const std::shared_ptr<Material>& Get(Use use) const;  // throws where there is no such one
    const std::shared_ptr<Material>& DeepSea(bool far) const { return far ? openSea : floor; }
    const std::shared_ptr<Material>& cloudless() const { return nearest; }  // for what lies before their first shadows
    void ShowDeepFloor(bool shown) const;
    void ForEachMaterial(const std::function<void(Material&)>& action) const;
    void SetDebugView(ViewMode mode);  // shows one of the things that the picture is made of

private:
    struct Variant {
        Use use;
        std::shared_ptr<Material> material;
    };
    std::vector<Variant> variants;
    std::shared_ptr<Material> nearest;
    // Where the sea hides its floor; none without oceans, and on the map
    std::shared_ptr<Material> floor;    // below the water near the eye: only divers see it
    std::shared_ptr<Material> openSea;  // from afar, nothing but the water
};
