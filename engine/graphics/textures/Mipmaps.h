// Makes the smaller sizes of a texture on any thread, so that the card needn't: where the processor draws by itself,
// that takes longer than all else that happens to a new texture. Each pixel is the average of four.
#pragma once

#include "engine/graphics/textures/Texture.h"

struct Mipmaps {
    static std::size_t BytesOf(const TextureLayout& layout, int mip);  // all slices in that size
    static std::size_t BytesOfAll(const TextureLayout& layout);

    // The largest size is there, and room for the others behind it. Only for plain numbers of 16 bits.
    static void Fill(const TextureLayout& layout, std::span<std::byte> pixels);
};
