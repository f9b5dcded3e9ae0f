// What an element looked like when it was last painted.
#pragma once

#include <vector>

#include "engine/canvas/Graphic.h"
#include "engine/graphics/effects/Overlay.h"

struct Graphic::Painted {
    std::vector<OverlayVertex> corners;
    std::uint32_t place = 0;  // version of its transform
    Vector2 size{-1};
    float opacity = -1;
    int clip = -1;
    Picture picture;
};
