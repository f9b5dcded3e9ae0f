/*
 * Unpacks a compressed sampler blob into a mipmapped height texture, flat or cube, choosing the
 * pixel format by how many values the blob holds for each pixel.
 */
#include "game/space/terrain/textures/HeightTexture.h"

#include <cstring>

#include "game/space/terrain/heights/SamplerDecompressor.h"

std::shared_ptr<Texture> HeightTexture::FromSampler(std::string_view blob, bool isCube) {
    const SamplerData data = SamplerDecompressor::Decompress(blob);
    const std::size_t pixels = std::size_t(data.width) * data.height * (isCube ? 6 : 1);
    // A cube of 512 by 512 has 1,572,864 pixels: as many values make a map of one channel, twice
    // as many a mask of two, and another count throws before anything is copied.
    const bool isMask = data.values.size() == 2 * pixels;
    if (!isMask && data.values.size() != pixels) throw std::runtime_error("the map's size doesn't fit its values");
    std::vector<std::byte> bytes(data.values.size() * sizeof(data.values[0]));
    std::memcpy(bytes.data(), data.values.data(), bytes.size());
    const TextureLayout layout{.format = isMask ? PixelFormat::Rg16 : PixelFormat::R16,
                               .width = data.width,
                               .height = data.height,
                               .shape = isCube ? TextureShape::Cube : TextureShape::Flat,
                               .mipmaps = true};
    auto texture = std::make_shared<Texture>(layout, std::move(bytes));
    texture->group = Texture::Group::Heightmaps;
    // Without clamping, filtering at the border of a face would wrap round to its opposite border.
    if (isCube) texture->edge = Texture::Edge::Clamp;
    return texture;
}
