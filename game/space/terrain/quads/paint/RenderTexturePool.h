// Lends textures that are drawn into. They come back by themselves when nobody holds them any more, and are lent again.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/textures/RenderTexture.h"

class RenderTexturePool {
public:
    static constexpr std::size_t MaxFree = 40;  // more of them aren't kept

    std::shared_ptr<RenderTexture> Get(const TextureLayout& layout);  // shows what it showed last

private:
    using Free = std::vector<std::unique_ptr<RenderTexture>>;
    std::shared_ptr<Free> free = std::make_shared<Free>();
};
