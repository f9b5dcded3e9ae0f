// A picture in plain memory. Rows go up, as everywhere in the engine: the first one is the lowest.
#pragma once

#include <filesystem>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include <glm/gtc/type_precision.hpp>

struct Image {
    int width = 0, height = 0;
    std::vector<glm::u8vec4> pixels;

    Image() = default;
    Image(int width, int height, glm::u8vec4 colour = {0, 0, 0, 255});
    glm::u8vec4& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
    const glm::u8vec4& At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }

    // PNG and JPEG. Broken data throws. For a place so wide or high, larger ones are halved: nobody would see more.
    static Image Decode(std::string_view file, int side = std::numeric_limits<int>::max());
    static Image Read(const std::filesystem::path& file);  // the error names the file
    std::string ToPng() const;
    std::string ToJpeg(int quality = 90) const;  // without alpha
};
