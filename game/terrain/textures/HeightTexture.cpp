/*
 * Turns a packed height map into a texture for the card. The values are unpacked and counted: one
 * per texel means heights, for which AddFace works out the slopes face by face, and two mean a
 * mask, which is copied as it is.
 */
#include "game/terrain/textures/HeightTexture.h"

#include <algorithm>
#include <cstring>

#include "game/terrain/heights/SamplerDecompressor.h"

namespace {
using Pixel = glm::u16vec4;

std::uint16_t SlopeValue(int change) {
    // Level ground lies in the middle, at 32767, and a change of 100 gives 32767.5 + 4 * 100, cut
    // to 33167. Changes beyond about 8191 either way are held at the ends instead of wrapping
    // round.
    return std::uint16_t(std::clamp(32767.5 + 0.5 * HeightTexture::slopeScale * change, 0.0, 65535.0));
}

// Halfway from the texel before to the one after. Tiles go on at their other end, faces of a cube end.
void AddFace(const std::uint16_t* heights, int width, int height, bool isCube, Pixel* to) {
    const auto next = [isCube](int i, int step, int size) {
        // In a tile 256 wide, the texel before 0 is 255; adding the size first keeps the remainder
        // from being negative. On a cube it is 0 itself.
        return isCube ? std::clamp(i + step, 0, size - 1) : (i + step + size) % size;
    };
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const auto at = [&](int dx, int dy) {
                return int(heights[next(y, dy, height) * width + next(x, dx, width)]);
            };
            to[y * width + x] = {at(0, 0), SlopeValue((at(1, 0) - at(-1, 0)) / 2),
                                 SlopeValue((at(0, 1) - at(0, -1)) / 2), 65535};
        }
}
}

std::shared_ptr<Texture> HeightTexture::FromSampler(std::string_view blob, bool isCube) {
    const SamplerData data = SamplerDecompressor::Decompress(blob);
    const std::size_t face = std::size_t(data.width) * data.height, faces = isCube ? 6 : 1;
    // A cube of 256 by 256 has 393216 texels: as many values are heights, 786432 are a mask, and
    // any other number throws.
    const bool isMask = data.values.size() == 2 * faces * face;
    if (!isMask && data.values.size() != faces * face)
        throw std::runtime_error("the map's size doesn't fit its values");
    const TextureLayout layout{.format = isMask ? PixelFormat::Rg16 : PixelFormat::Rgba16,
                               .width = data.width,
                               .height = data.height,
                               .shape = isCube ? TextureShape::Cube : TextureShape::Flat,
                               .mipmaps = true};
    std::vector<std::byte> bytes(faces * face * (isMask ? sizeof(glm::u16vec2) : sizeof(Pixel)));
    if (isMask) std::memcpy(bytes.data(), data.values.data(), bytes.size());
    else
        for (std::size_t i = 0; i < faces; ++i)
            AddFace(data.values.data() + i * face, data.width, data.height, isCube,
                    reinterpret_cast<Pixel*>(bytes.data()) + i * face);
    auto texture = std::make_shared<Texture>(layout, std::move(bytes));
    texture->group = Texture::Group::Heightmaps;
    if (isCube) texture->edge = Texture::Edge::Clamp;
    return texture;
}
