/*
 * Fills two textures of half size in turn: the first pass writes the rough shade, the second
 * smooths it into the texture that Bind hands to lit surfaces. After Clear, and before the first
 * Draw, Bind gives a plain white texture instead, so that shaders need no case for missing shade.
 */
#include "engine/graphics/effects/Shade.h"

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/drawing/SunShadows.h"
#include "engine/graphics/textures/TextureUnits.h"

namespace {
std::unique_ptr<RenderTexture> MakeTarget(glm::ivec2 size) {
    auto target =
        std::make_unique<RenderTexture>(size.x, size.y, PixelFormat::Rgba16F, RenderTexture::Options{false, 1});
    target->filter = Texture::Filter::Nearest;
    return target;
}
}

void Shade::Draw(glm::ivec2 size, const SunShadows& shadows) {
    static Material material("Shade");
    // Rounds up, so that an odd last row or column is covered too: 1081 becomes 541.
    const glm::ivec2 half = (size + 1) / 2;
    if (!rough || rough->width() != half.x || rough->height() != half.y) {
        rough = MakeTarget(half);
        smooth = MakeTarget(half);
    }
    material.SetKeyword("CONTACT", Quality::contactShade);
    // Without shadows the keyword is off and nothing is bound for them, so both must follow the
    // same condition.
    material.SetKeyword("SHADOWS", shadows.count() > 0);
    material.SetKeyword("SOFT", Quality::shadows == Shadows::Soft);
    if (shadows.count() > 0) shadows.Bind();
    FullScreen::Draw(*smooth, *rough, material, 0);
    FullScreen::Draw(*rough, *smooth, material, 1);
    isEmpty = false;
}

void Shade::Bind() const {
    static const Texture light(TextureLayout{}, std::vector<std::byte>(4, std::byte(255)));
    TextureUnits::ThingFor(isEmpty ? light : *smooth, TextureUnits::shade).Bind();
}

void Shade::Clear() { isEmpty = true; }
