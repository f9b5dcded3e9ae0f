// What all components of the interface share: the canvas hears when they come and go.
#pragma once

#include "engine/scene/Component.h"

class CanvasPart : public Component {
public:
    // Whoever overrides these calls them too.
    void OnEnabled() override { ++changes; }
    void OnDisabled() override { ++changes; }

private:
    friend class CanvasTree;
    static inline unsigned changes = 0;
};
