// Hides some renderers from the camera on its object. All others see them as usual.
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"

class Renderer;

class RendererExcluder : public Component {
public:
    std::vector<Ref<Renderer>> excludeRenderers;
    void Toggle(bool shown) const;

    void OnCreated() override;
};
