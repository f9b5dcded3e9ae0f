#include "engine/canvas/drawing/IconDrawing.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/files/Files.h"
#include "engine/graphics/Image.h"
#include "engine/log/Log.h"

namespace {
struct Cover {
    int width = 0, height = 0;
    std::vector<float> pixels;
};

// As large as it was baked. A missing one is logged once and shows nothing.
const Cover& Original(const std::string& name) {
    static std::map<std::string, Cover> read;
    const auto known = read.find(name);
    if (known != read.end()) return known->second;
    Cover& cover = read[name];
    try {
        const Image image = Image::Read(Files::Content() / "icons" / (name + ".png"));
        cover = {image.width, image.height, {}};
        for (const auto& pixel : image.pixels) cover.pixels.push_back(pixel.w);
    } catch (const std::exception& error) { Log::Error("Icon \"" + name + "\": " + error.what()); }
    return cover;
}

// Each new pixel is the mean of the old ones below it. Turns the picture, so that two calls do both directions.
Cover ShrinkRows(const Cover& from, int width) {
    Cover to{from.height, width, std::vector<float>(std::size_t(width) * from.height)};
    const float step = float(from.width) / width;
    for (int x = 0; x < width; ++x) {
        const float start = x * step, end = std::min(start + step, float(from.width));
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
