#include "engine/graphics/effects/BloomColorGrading.h"

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Material.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(BloomColorGrading, bloomEnabled, bloomThreshold, bloomSoftKnee, bloomIntensity, bloomIterations,
              bloomSpread, bloomTint, gradingEnabled, tonemap, exposure, contrast, saturation, gamma, colorFilter)
COMPONENT(BloomColorGrading)

namespace {
enum BloomPass { Prefilter, Shrink, Grow };
glm::ivec2 Half(glm::ivec2 size) { return {size.x <= 3 ? 1 : size.x / 2, size.y <= 3 ? 1 : size.y / 2}; }
}

std::vector<glm::ivec2> BloomColorGrading::LevelsFor(glm::ivec2 size, int iterations) {
    std::vector<glm::ivec2> levels{Half(size)};
    while (int(levels.size()) < iterations && std::min(levels.back().x, levels.back().y) > 8)
        levels.push_back(Half(levels.back()));
    return levels;
}

void BloomColorGrading::Apply(const RenderTexture& picture, RenderTexture& result) {
    if (!bloom) {
        bloom = std::make_shared<Material>("Hidden/PostProcess/Bloom");
        composite = std::make_shared<Material>("Hidden/PostProcess/Composite");
    }
    const bool glows = bloomEnabled && bloomIntensity > 0;
    if (!glows && !gradingEnabled) return FullScreen::Copy(picture, result);

    std::optional<TemporaryTexture> glow;
    composite->SetKeyword("BLOOM_ON", glows);
    if (glows) {
        glow.emplace(MakeBloom(picture));
        composite->Set("_BloomTex", TexturePointer(TexturePointer(), &**glow));
        composite->Set("_BloomIntensity", bloomIntensity);
        composite->Set("_BloomTint", bloomTint);
    }
    SetGrading();
    FullScreen::Draw(picture, result, *composite);
    composite->Remove("_BloomTex");
}

TemporaryTexture BloomColorGrading::MakeBloom(const RenderTexture& picture) {
    bloom->Set("_Params", glm::vec4(bloomThreshold, bloomThreshold * bloomSoftKnee, bloomSpread, 0));
    std::vector<TemporaryTexture> levels;
    for (const glm::ivec2 size : LevelsFor({picture.width(), picture.height()}, bloomIterations))
        levels.emplace_back(size.x, size.y, PixelFormat::LightF);
    FullScreen::Draw(picture, *levels[0], *bloom, Prefilter);
    for (std::size_t i = 1; i < levels.size(); ++i) FullScreen::Draw(*levels[i - 1], *levels[i], *bloom, Shrink);
    for (std::size_t i = levels.size() - 1; i > 0; --i) FullScreen::Draw(*levels[i], *levels[i - 1], *bloom, Grow);
    return std::move(levels[0]);
}

void BloomColorGrading::SetGrading() {
    composite->SetKeyword("GRADE_ON", gradingEnabled);
    composite->SetKeyword("TONEMAP_ACES", gradingEnabled && tonemap);
    composite->SetKeyword("CONTRAST_ON", contrast != 1);
    composite->SetKeyword("GAMMA_ON", gamma != 1);
    composite->Set("_Exposure", exposure);
    composite->Set("_Contrast", contrast);
    composite->Set("_Saturation", saturation);
    composite->Set("_Gamma", gamma);
    composite->Set("_ColorFilter", colorFilter);
}
