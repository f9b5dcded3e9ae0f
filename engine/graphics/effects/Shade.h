// Where the sun doesn't reach and where things stand close: worked out for the whole picture before it is lit,
// at half its size, then smoothed. Lit surfaces read it back through include/Lighting.glsl.
#pragma once

#include "engine/graphics/textures/RenderTexture.h"

class SunShadows;

class Shade {
public:
    // Of a picture of this size, whose depth is bound.
    void Draw(glm::ivec2 size, const SunShadows& shadows);
    void Bind() const;
    void Clear();  // everything is in the light

private:
    std::unique_ptr<RenderTexture> rough, smooth;
    bool isEmpty = true;
};
