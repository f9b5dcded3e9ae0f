// A named surface of a palette, as recipes write it:
//
//   material glass #8FB0C4 smooth .85 glow #FFC07A night 1.5
//   material leaf #44704A to #7F9F55 smooth 0
#pragma once

#include <string>

#include <glm/vec3.hpp>

struct ShapeMaterial {
    std::string name;
    glm::vec3 colour{1};            // linear, like all colours here
    glm::vec3 colourAtTop{1};       // of each body; mostly the same
    std::string surface = "Shape";  // the shader that draws it
    double smoothness = 0.5, metal = 0;
    int paint = 0;  // 1 or 2: takes the paint colour of that number instead

    glm::vec3 glow{0};
    double glowByDay = 0, glowByNight = 0;
};
