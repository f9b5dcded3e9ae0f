// Textures in files: their layout, then the pixels of the largest size, deflated byte by byte: all first bytes of the
// pixels, all second ones and so on. Smaller sizes are made on the card.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/graphics/textures/Texture.h"

struct TextureFile {
    static std::string Write(const TextureLayout& layout, std::span<const std::byte> pixels);
    // Any thread. Throws when the data are damaged.
    static std::shared_ptr<Texture> Read(std::string_view file);
};
