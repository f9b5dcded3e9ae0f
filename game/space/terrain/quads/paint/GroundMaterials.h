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
    const std::shared_ptr<Material>& Get(bool far, bool includeWater) const;  // throws where there is no such one
    void ForEachMaterial(const std::function<void(Material&)>& action) const;
    void SetDebugView(ViewMode mode);  // shows one of the things that the picture is made of

private:
    struct Variant {
        bool far, includeWater;
        std::shared_ptr<Material> material;
    };
    std::vector<Variant> variants;
};
