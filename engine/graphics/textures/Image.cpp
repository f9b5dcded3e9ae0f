/*
 * Turns picture files into pixels and back with the stb libraries. Those count rows from the top
 * and Image counts them from the bottom, so both ways pass through Flipped. Decode also halves
 * large pictures before it flips them, so that the smaller result is all that has to be turned.
 */
#include "engine/graphics/textures/Image.h"

#include <stb_image.h>
#include <stb_image_write.h>

#include <algorithm>
#include <stdexcept>

#include "engine/files/Files.h"

namespace {
std::vector<glm::u8vec4> Flipped(const glm::u8vec4* pixels, int width, int height) {
    std::vector<glm::u8vec4> rows;
    rows.reserve(std::size_t(width) * height);
    for (int y = height - 1; y >= 0; --y) {
        const glm::u8vec4* row = pixels + std::size_t(y) * width;
        rows.insert(rows.end(), row, row + width);
    }
    return rows;
}
std::vector<glm::u8vec4> Flipped(const Image& image) { return Flipped(image.pixels.data(), image.width, image.height); }

// Light adds up, not the numbers that stand for it: a star among dark pixels must not fade. Between the mean and the
// brighter one lies nearly what exact sums give, and many bytes are done at once.
[[gnu::optimize("O3")]] std::vector<glm::u8vec4> Halved(const glm::u8vec4* pixels, int width, int height) {
    // Three quarters of the brighter value and one of the darker, rounded: 0 and 255 give 767 / 4
    // = 191, where the mean would be 127. Equal values stay as they are.
    const auto mix = [](int a, int b) { return std::uint8_t((2 * std::max(a, b) + a + b + 2) / 4); };
    // An odd last row or column is left out: 5 by 3 becomes 2 by 1.
    std::vector<glm::u8vec4> half(std::size_t(width / 2) * (height / 2));
    glm::u8vec4* to = half.data();
    for (int y = 0; y + 1 < height; y += 2)
        for (int x = 0; x + 1 < width; x += 2, ++to) {
            const glm::u8vec4 *upper = pixels + std::size_t(y) * width + x, *lower = upper + width;
            for (int i = 0; i < 4; ++i) (*to)[i] = mix(mix(upper[0][i], lower[0][i]), mix(upper[1][i], lower[1][i]));
        }
    return half;
}

// stb hands over the file in pieces, and the string given as context collects them.
void Append(void* text, void* data, int size) {
    static_cast<std::string*>(text)->append(static_cast<const char*>(data), std::size_t(size));
}
}

Image::Image(int width, int height, glm::u8vec4 colour)
    : width(width), height(height), pixels(std::size_t(width) * height, colour) {}

Image Image::Decode(std::string_view file, int side) {
    Image image;
    int channels;
    // The 4 asks for RGBA whatever the file holds, so that the rows can be read as u8vec4.
    stbi_uc* rows = stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(file.data()), int(file.size()), &image.width,
                                          &image.height, &channels, 4);
    if (!rows) throw std::runtime_error(std::string("no readable picture: ") + stbi_failure_reason());
    const auto* pixels = reinterpret_cast<const glm::u8vec4*>(rows);
    std::vector<glm::u8vec4> half;
    // The shorter side counts. For a side of 256, a square of 1024 is halved twice, as 682 and 341
    // are too many, and stays at 256; one of 384 is kept, since 384 / 1.5 is just 256. The default
    // side never halves.
    while (std::min(image.width, image.height) / 1.5 > side) {  // as far as its nearest mipmap
        // From the second round on, the pixels lie in the old half: it is replaced only when the
        // new one is complete.
        half = Halved(pixels, image.width, image.height);
        pixels = half.data();
        image.width /= 2;
        image.height /= 2;
    }
    // Without halving, the pixels still are those of stb, so they are copied before they are
    // freed.
    image.pixels = Flipped(pixels, image.width, image.height);
    stbi_image_free(rows);
    return image;
}

Image Image::Read(const std::filesystem::path& file) {
    const std::string data = Files::ReadText(file);
    try {
        return Decode(data);
    } catch (const std::exception& error) { throw std::runtime_error(file.string() + ": " + error.what()); }
}

std::string Image::ToPng() const {
    std::string file;
    // The flipped copy lives until the end of this statement, which is as long as stb reads it.
    stbi_write_png_to_func(Append, &file, width, height, 4, Flipped(*this).data(), width * 4);
    return file;
}

std::string Image::ToJpeg(int quality) const {
    std::string file;
    stbi_write_jpg_to_func(Append, &file, width, height, 4, Flipped(*this).data(), quality);
    return file;
}
