/*
 * Reads baked icons and scales them to the size asked for. DrawIcon takes the full-size cover from
 * Original, which reads each file once through Unpack, and sends it twice through ShrinkRows to
 * get a square of bytes. PackIcon writes the layout that Unpack reads.
 */
#include "engine/canvas/drawing/IconDrawing.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#include <stdexcept>

#include "engine/files/Files.h"
#include "engine/graphics/textures/Image.h"
#include "engine/log/Log.h"

namespace {
struct Cover {
    int width = 0, height = 0;
    std::vector<float> pixels;
};

Cover Unpack(const std::string& file) {
    std::int32_t size[2] = {0, 0};
    if (file.size() >= sizeof size) std::memcpy(size, file.data(), sizeof size);
    const auto pixels = std::size_t(size[0]) * std::size_t(size[1]);
    // Also catches a file too short for its header, as both sizes are then still 0. A 64 by 64
    // icon must have 8 + 4096 bytes.
    if (size[0] < 1 || size[1] < 1 || file.size() != sizeof size + pixels) throw std::runtime_error("broken file");
    Cover cover{size[0], size[1], std::vector<float>(pixels)};
    for (std::size_t i = 0; i < pixels; ++i) cover.pixels[i] = std::uint8_t(file[sizeof size + i]);
    return cover;
}

const Cover& Original(const std::string& name) {
    static std::map<std::string, Cover> read;
    const auto known = read.find(name);
    if (known != read.end()) return known->second;
    // The entry is made before reading, so that a broken file leaves an empty cover and is not
    // tried again.
    Cover& cover = read[name];
    try {
        cover = Unpack(Files::ReadText(Files::Content() / "icons" / (name + ".icon")));
    } catch (const std::exception& error) { Log::Error("Icon \"" + name + "\": " + error.what()); }
    return cover;
}

// Each new pixel is the mean of the old ones below it. Turns the picture, so that two calls do both directions.
Cover ShrinkRows(const Cover& from, int width) {
    Cover to{from.height, width, std::vector<float>(std::size_t(width) * from.height)};
    const float step = float(from.width) / width;
    for (int x = 0; x < width; ++x) {
        const float start = x * step, end = std::min(start + step, float(from.width));
        // With 5 old pixels for 2 new ones, step is 2.5: the first takes 0.4 of pixels 0 and 1 and
        // 0.2 of pixel 2. The small slack keeps a rounding error in `end` from adding one more
        // pixel.
        for (int i = int(start); i < int(std::ceil(end - 1e-4f)); ++i) {
            const float share = (std::min(end, i + 1.0f) - std::max(start, float(i))) / step;
            for (int y = 0; y < from.height; ++y)
                to.pixels[std::size_t(x) * from.height + y] += share * from.pixels[std::size_t(y) * from.width + i];
        }
    }
    return to;
}
}

FontFace::Picture DrawIcon(const std::string& name, int pixels) {
    const Cover& original = Original(name);
    if (!original.width || pixels < 1) return {};
    const Cover shrunk = ShrinkRows(ShrinkRows(original, pixels), pixels);
    FontFace::Picture picture{pixels, pixels, 0, 0, {}};
    for (const float cover : shrunk.pixels) picture.cover.push_back(std::uint8_t(std::lround(std::min(cover, 255.0f))));
    return picture;
}

std::string PackIcon(const Image& picture) {
    const std::int32_t size[] = {picture.width, picture.height};
    std::string file(reinterpret_cast<const char*>(size), sizeof size);
    for (const auto& pixel : picture.pixels) file += char(pixel.w);
    return file;
}
