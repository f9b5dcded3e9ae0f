/*
 * Makes a small blurred copy of the screen, at most once between two calls of Begin. Begin marks
 * the picture stale, and Get blurs it anew if that hasn't happened since.
 */
#include "engine/graphics/drawing/Backdrop.h"

#include <epoxy/gl.h>

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/textures/TemporaryTexture.h"

void Backdrop::Begin() {
    isFresh = false;
    // Get sets isWanted again, so after the first request each Begin blurs at once.
    if (std::exchange(isWanted, false)) Get();  // who wanted it once will want it again
}

const RenderTexture& Backdrop::Get() {
    isWanted = true;
    if (!std::exchange(isFresh, true)) Blur();
    return *picture;
}

// An eighth of the size, then a soft round blur of 16 pixels.
void Backdrop::Blur() {
    static const Material blur("Blur");
    const RenderTexture& screen = Graphics::Screen();
    // At least one pixel each way, since a tiny screen divides to 0. 1920 × 1080 gives 240 × 135,
    // and `larger` is then 480 × 270.
    const glm::ivec2 size = glm::max(glm::ivec2(screen.width(), screen.height()) / 8, 1);
    if (!picture || picture->width() != size.x || picture->height() != size.y)
        picture = std::make_unique<RenderTexture>(size.x, size.y, PixelFormat::Colour8,
                                                  RenderTexture::Options{.depth = false});
    const TemporaryTexture larger(size.x * 2, size.y * 2, PixelFormat::Colour8), across(*picture);
    glEnable(GL_FRAMEBUFFER_SRGB);
    FullScreen::Draw(screen, *larger, blur, 0);
    FullScreen::Draw(*larger, *picture, blur, 0);
    FullScreen::Draw(*picture, *across, blur, 1);
    FullScreen::Draw(*across, *picture, blur, 2);
}
