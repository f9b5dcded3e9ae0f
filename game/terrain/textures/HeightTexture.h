// Height maps for the card, made from those of the processor, so that drawn and solid ground agree.
#pragma once

#include <memory>
#include <string_view>

#include "engine/graphics/textures/Texture.h"

struct HeightTexture {
    // Heights: red 0 to 1; green and blue the slopes along u and v, 0.5 + 0.5 * slopeScale * change from texel to
    // texel. So one look-up gives both. Masks of two values become red and green.
    static constexpr double slopeScale = 8;
    static std::shared_ptr<Texture> FromSampler(std::string_view blob, bool isCube);
};
