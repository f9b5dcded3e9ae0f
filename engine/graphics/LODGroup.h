// Draws one of several renderers, by how much of the picture's height the thing fills. Each camera chooses for
// itself, and throws shadows of what it shows.
#pragma once

#include "engine/graphics/Renderer.h"

class LODGroup : public Component {
public:
    static const FieldList& Fields();
    std::vector<Ref<Renderer>> levels;  // the finest first
    std::vector<float> heights;         // the least share of the picture's height that each is drawn for
    double size = 1;                    // of the thing, in metres

    bool Shows(const Renderer& renderer, const Camera& camera) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
