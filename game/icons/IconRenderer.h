// Pictures of parts for lists and buttons. First form: each has its name and no picture yet.
#pragma once

#include <memory>
#include <string>

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"

class RenderTexture;

struct Icon {
    std::shared_ptr<RenderTexture> texture;  // none: nothing to show
    std::string name;                        // of the part, for the player
};

class IconRenderer : public Component {
public:
    static inline Ref<IconRenderer> main;
    IconRenderer() { main = this; }

    // Made once for each part; size in pixels. Arrows show which way a separator parts.
    Icon CreateIcon_UseCache(const std::string& part, bool showArrows, Vector2 size);
};
