// Makes bright things glow and brings all light into the range of the screen, as film does.
#pragma once

#include "engine/graphics/Colour.h"
#include "engine/graphics/effects/ImageEffect.h"
#include "engine/graphics/textures/TemporaryTexture.h"

class Material;
class Shader;

class BloomColorGrading : public ImageEffect {
public:
    static const FieldList& Fields();

    bool bloomEnabled = true;
    float bloomThreshold = 1;    // brightness from which on things glow
    float bloomSoftKnee = 0.5f;  // how gently that begins, as a part of the threshold
    float bloomIntensity = 0.8f;
    int bloomIterations = 5;  // each reaches twice as far
    float bloomSpread = 1;
    Colour bloomTint;

    bool gradingEnabled = true;
    bool tonemap = true;
    float exposure = 1, contrast = 1, saturation = 1, gamma = 1;
    Colour colorFilter;

    // Sizes of the glowing copies of a picture: 1920 × 1080 gives 960 × 540, 480 × 270 and so on.
    static std::vector<glm::ivec2> LevelsFor(glm::ivec2 size, int iterations);

protected:
    void Apply(const RenderTexture& picture, RenderTexture& result) override;

private:
    TemporaryTexture MakeBloom(const RenderTexture& picture);
    void SetGrading();
    std::shared_ptr<Material> bloom, composite;
};
