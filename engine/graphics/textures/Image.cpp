#include "engine/graphics/textures/Image.h"

#include <stb_image.h>
#include <stb_image_write.h>

#include <cstring>
#include <stdexcept>

#include "engine/files/Files.h"

namespace {
std::vector<glm::u8vec4> Flipped(const Image& image) {
    std::vector<glm::u8vec4> rows;
    rows.reserve(image.pixels.size());
    for (int y = image.height - 1; y >= 0; --y) rows.insert(rows.end(), &image.At(0, y), &image.At(0, y) + image.width);
    return rows;
}
void Append(void* text, void* data, int size) {
    static_cast<std::string*>(text)->append(static_cast<const char*>(data), std::size_t(size));
}
}

Image::Image(int width, int height, glm::u8vec4 colour)
    : width(width), height(height), pixels(std::size_t(width) * height, colour) {}

Image Image::Decode(std::string_view file) {
    Image image;
    int channels;
    stbi_uc* rows = stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(file.data()), int(file.size()), &image.width,
                                          &image.height, &channels, 4);
    if (!rows) throw std::runtime_error(std::string("no readable picture: ") + stbi_failure_reason());
    image.pixels.resize(std::size_t(image.width) * image.height);
    std::memcpy(image.pixels.data(), rows, image.pixels.size() * 4);
    stbi_image_free(rows);
    image.pixels = Flipped(image);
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
    stbi_write_png_to_func(Append, &file, width, height, 4, Flipped(*this).data(), width * 4);
    return file;
}

std::string Image::ToJpeg(int quality) const {
    std::string file;
    stbi_write_jpg_to_func(Append, &file, width, height, 4, Flipped(*this).data(), quality);
    return file;
}
