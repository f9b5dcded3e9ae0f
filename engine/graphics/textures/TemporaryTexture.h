// A render texture for a moment. Goes back to a pool, where the next one who wants the same finds it.
//
//   const TemporaryTexture half(width / 2, height / 2, PixelFormat::Rgba16F);
//   FullScreen::Draw(picture, *half, blur);
#pragma once

#include <memory>

#include "engine/graphics/textures/RenderTexture.h"

class TemporaryTexture {
public:
    TemporaryTexture(int width, int height, PixelFormat format = PixelFormat::Rgba16F);
    explicit TemporaryTexture(const RenderTexture& like)
        : TemporaryTexture(like.width(), like.height(), like.layout().format) {}
    TemporaryTexture(TemporaryTexture&&) noexcept = default;
    ~TemporaryTexture();
    RenderTexture& operator*() const { return *texture; }
    RenderTexture* operator->() const { return texture.get(); }

    static void ForgetUnused();  // those that nobody wanted for a while; once a frame

private:
    std::unique_ptr<RenderTexture> texture;
};
