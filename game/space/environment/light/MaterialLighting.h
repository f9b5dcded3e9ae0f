// Tells materials of scenes without a planet where one lamp stands and how it shines.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Colour.h"
#include "engine/scene/ComponentType.h"

class Light;
class Material;

class MaterialLighting : public Component {
public:
    Ref<Light> mainLight;
    Colour ambientLight, overlayFade;
    std::vector<std::shared_ptr<Material>> materials;

    void OnStart() override { ApplyLighting(); }
    void OnFrame() override { ApplyLighting(); }
    void ApplyLighting() const;
};
