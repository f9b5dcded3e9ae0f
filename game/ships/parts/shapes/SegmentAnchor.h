// Where an interstage below this part shall reach, when its attachment points don't tell: round an engine's cover.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"

class SegmentAnchor : public Component {
public:
    float width = 0;                           // radius there
    float fullWidthSegmentVerticalSize = 0;    // height of the straight wall that ends there
    Vector3 position{0}, direction{0, -1, 0};  // in its own frame; it serves what lies on that side

    FIELDS(SegmentAnchor, width, fullWidthSegmentVerticalSize, position, direction)
};
