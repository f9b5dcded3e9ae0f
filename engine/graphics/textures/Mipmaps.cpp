/*
 * Computes the chain of smaller sizes in plain memory, where they lie one behind the other, the
 * largest first and each with all its slices. Fill makes each size from the one before it, and
 * BytesOf tells where the next begins.
 */
#include "engine/graphics/textures/Mipmaps.h"

#include "engine/graphics/textures/Formats.h"

namespace {
int SlicesOf(const TextureLayout& layout) { return layout.shape == TextureShape::Cube ? 6 : layout.depth; }

void Halve(const std::uint16_t* from, int width, int height, int channels, std::uint16_t* to) {
    // A side of one pixel has no neighbour: the step is 0 then, and the same pixel counts twice.
    const int right = width > 1 ? channels : 0, below = height > 1 ? width * channels : 0;
    for (int y = 0; y < std::max(height / 2, 1); ++y)
        for (int x = 0; x < std::max(width / 2, 1); ++x) {
            // Of an odd width the last column is skipped: 5 pixels give 2, from columns 0 to 3.
            const std::uint16_t* corner = from + (std::size_t(2) * y * width + 2 * x) * channels;
            for (int i = 0; i < channels; ++i, ++corner)
                *to++ = std::uint16_t((corner[0] + corner[right] + corner[below] + corner[right + below] + 2) / 4);
        }
}
}

std::size_t Mipmaps::BytesOf(const TextureLayout& layout, int mip) {
    // Only width and height shrink; the number of slices stays.
    return std::size_t(std::max(layout.width >> mip, 1)) * std::max(layout.height >> mip, 1) * SlicesOf(layout) *
           OnCard(layout.format).bytes;
}

std::size_t Mipmaps::BytesOfAll(const TextureLayout& layout) {
    std::size_t bytes = 0;
    for (int mip = 0; mip < MipCount(layout); ++mip) bytes += BytesOf(layout, mip);
    return bytes;
}

void Mipmaps::Fill(const TextureLayout& layout, std::span<std::byte> pixels) {
    // Two bytes for each number: 8 bytes a pixel make 4 channels.
    const int channels = OnCard(layout.format).bytes / 2, slices = SlicesOf(layout);
    std::byte* from = pixels.data();
    for (int mip = 0; mip + 1 < MipCount(layout); ++mip) {
        std::byte* const to = from + BytesOf(layout, mip);
        const std::size_t slice = BytesOf(layout, mip) / slices, smaller = BytesOf(layout, mip + 1) / slices;
        for (int i = 0; i < slices; ++i)
            Halve(reinterpret_cast<const std::uint16_t*>(from + i * slice), std::max(layout.width >> mip, 1),
                  std::max(layout.height >> mip, 1), channels, reinterpret_cast<std::uint16_t*>(to + i * smaller));
        // The size just written is the source of the next.
        from = to;
    }
}
