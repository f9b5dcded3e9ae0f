// The ground materials of a planet as its shaders want them: two slots for each ground layer, near and far.
#pragma once

#include <functional>
#include <vector>

#include <glm/vec4.hpp>

class Material;
struct GroundTexData;
struct TerrainGlobalData;

class GroundRuntime {
public:
    static constexpr int MaxUniqueGroundLayers = 8, LayerCount = 16;
    static const std::vector<float>& LodScales();  // tiles for each metre, level after level

    explicit GroundRuntime(const TerrainGlobalData& definition) : definition(definition) {}

    using ForEachMaterial = std::function<void(const std::function<void(Material&)>&)>;
    void SetGroundProperties(const ForEachMaterial& materials) const;

private:
    glm::vec4 Slot(const GroundTexData& textures, float lodSwitch) const;
    const TerrainGlobalData& definition;
};
