// Height maps for the card, made from those of the processor, so that drawn and solid ground agree.
#pragma once

#include <memory>
#include <string_view>

#include "engine/graphics/textures/Texture.h"

struct HeightTexture {
    // Red: from 0 to 1. Masks of two values become red and green.
    static std::shared_ptr<Texture> FromSampler(std::string_view blob, bool isCube);
};
