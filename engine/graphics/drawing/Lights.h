// All light that falls on what a camera sees, as include/Lighting.glsl declares it.
#pragma once

#include <glm/mat4x4.hpp>
#include <glm/vec4.hpp>

class Camera;
class Light;
class SunShadows;

struct LightBlock {
    struct Lamp {
        glm::vec4 position;   // relative to the eye; w: 1 ÷ range, 0 for suns
        glm::vec4 light;      // linear
        glm::vec4 direction;  // it shines to; w: cosine of the edge of a spot, -2 without one
        glm::uvec4 layers;
    };
    static constexpr int most = 16;

    glm::vec4 sunDirection;  // towards it
    glm::vec4 sunLight;
    glm::uvec4 sunLayers;
    glm::vec4 ambient[9];
    glm::vec4 reflectionStrength;
    glm::vec4 shadowEnds, shadowReach, shadowDepth;
    glm::mat4 shadowMaps[4];
    glm::ivec4 counts;  // lamps, shadow maps, soft edges
    Lamp lamps[most];

    static const Light* MainSun(const Camera& camera);  // the strongest one that the camera sees
    // Tells the shaders what kinds of light there are: those that are missing cost nothing.
    static void SetKeywords(const Camera& camera, const Light* sun);
    static void Send(const Camera& camera, const Light* sun, const SunShadows& shadows);
};
