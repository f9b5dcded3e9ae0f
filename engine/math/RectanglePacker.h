// Places rectangles side by side, none over another, so that the rectangle around them is as small as it finds.
// Whole units; everything lies at or above 0, 0.
#pragma once

#include <vector>

#include <glm/vec2.hpp>

struct PackedRectangles {
    glm::ivec2 size{0};               // around all of them
    std::vector<glm::ivec2> corners;  // the lowest of each, in the order given
};

PackedRectangles PackRectangles(const std::vector<glm::ivec2>& sizes);
