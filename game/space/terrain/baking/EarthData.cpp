/*
 * Reads a grid of heights and a picture of the Earth, and tells height, land and climate at a
 * latitude and longitude in degrees. Read keeps the steps in order, as FindLand works on the
 * heights. Land is what does not belong to a sizeable sea, not simply what lies above zero.
 * Climate is judged by the colours of the picture, after those of the land have been spread out
 * over the sea. The lookups wrap around in longitude, stop at the poles and blend between
 * neighbouring places.
 */
#include "game/space/terrain/baking/EarthData.h"

#include <array>
#include <cstring>
#include <stdexcept>

#include <glm/vec3.hpp>

#include "engine/files/Files.h"
#include "engine/graphics/textures/Image.h"
#include "engine/tasks/Task.h"
#include "game/space/terrain/baking/Noise.h"

const std::filesystem::path EarthData::heightFile = "/usr/share/ferret-vis/data/etopo5.cdf";
const std::filesystem::path EarthData::pictureFile = "/usr/share/openuniverse/textures/earth.jpg";

namespace {
// 180 times 12 plus one, as both poles have a row; 360 times 12 without one, as the last column is
// followed by the first.
constexpr int rows = 2161, columns = 4320;  // one for each 12th of a degree
constexpr std::size_t heightsBegin = 52552;
constexpr int coastSteps = 12;  // pixels that land reaches into the sea

// Between the middle two of four neighbours. A smooth curve through them all would swing out beyond plains and dig
// moats around them.
double Between(const std::array<double, 4>& v, double t) {
    const double curve =
        v[1] +
        t / 2 * (v[2] - v[0] + t * (2 * v[0] - 5 * v[1] + 4 * v[2] - v[3] + t * (3 * (v[1] - v[2]) + v[3] - v[0])));
    // Halfway between the middle two of 100, 0, 0, 0 the curve is at -6.25; this makes it 0.
    return std::clamp(curve, std::min(v[1], v[2]), std::max(v[1], v[2]));
}

// A soft mean of the four: corners become round.
double Blurred(const std::array<double, 4>& v, double t) {
    // The weights add up to 6. At t = 0 they are 1, 4, 1 and 0, so even right on a place its
    // neighbours count.
    const double s = 1 - t;
    return (s * s * s * v[0] + (4 + 3 * t * t * (t - 2)) * v[1] + (4 + 3 * s * s * (s - 2)) * v[2] + t * t * t * v[3]) /
           6;
}

// Rows from the south pole, from longitude 0.
int PlaceOf(int x, int y) { return std::clamp(y, 0, rows - 1) * columns + (x + columns) % columns; }

template <class Values, class Blend>
double ValueAt(const Values& values, double latitude, double longitude, Blend blend) {
    // Two whole turns keep x from being negative for longitudes down to -720. Longitude 13.4 gives
    // 8800.8, which is column 160 after wrapping, 0.8 of the way to the next.
    const double x = (longitude + 720) * 12, y = (latitude + 90) * 12;
    const int x0 = int(std::floor(x)), y0 = int(std::floor(y));
    std::array<double, 4> lines, line;
    for (int j = 0; j < 4; ++j) {
        // Starts one place early, so that x0 and x0 + 1 are the middle two that the blends expect.
        for (int i = 0; i < 4; ++i) line[i] = values[PlaceOf((x0 + i - 1) % columns, y0 + j - 1)];
        lines[j] = blend(line, x - x0);
    }
    return blend(lines, y - y0);
}

bool IsSea(const Vector3& colour) {
    return std::abs(colour.x - 0.18f) < 0.035f && std::abs(colour.y - 0.22f) < 0.035f &&
           std::abs(colour.z - 0.27f) < 0.05f;
}

EarthData::Climate ClimateOf(const Vector3& c) {
    const double r = c.x, g = c.y, b = c.z, mean = (r + g + b) / 3;
    EarthData::Climate climate;
    // Snow is bright in its darkest channel too, so a strong colour doesn't pass for it.
    climate.snow = float(SmoothStep(0.62, 0.78, std::min({r, g, b})));
    climate.dry = float(std::max(SmoothStep(0.02, 0.06, r - g - 0.4 * (g - b - 0.05)), SmoothStep(0.55, 0.65, mean)) *
                        (1 - climate.snow));
    // The limits run downwards: wood grows as green exceeds red, and brighter ground needs more
    // green for it.
    climate.wood = float(SmoothStep(0, -0.04, r - g + 0.15 * (mean - 0.33)));
    return climate;
}

// A picture that goes round the Earth.
struct Map {
    int width, height;
    std::vector<Vector3> colours;
    const Vector3& At(int x, int y) const {
        return colours[std::clamp(y, 0, height - 1) * width + (x + width) % width];
    }
    template <class F> void Replace(F colour) {
        // A second buffer, so that the function can read neighbours in the old picture while other
        // threads write.
        std::vector<Vector3> replaced(colours.size());
        Tasks::InParallel(height, [&](std::size_t first, std::size_t end) {
            for (int y = int(first); y < int(end); ++y)
                for (int x = 0; x < width; ++x) replaced[y * width + x] = colour(x, y);
        });
        colours = std::move(replaced);
    }
};

// Below the range of real colours, 0 to 1, so none can be equal to it.
const Vector3 unknown(-1);

// The colour of the land goes on into the sea.
Vector3 MeanOfKnown(const Map& map, int x, int y) {
    if (map.At(x, y) != unknown) return map.At(x, y);
    Vector3 sum(0);
    int count = 0;
    for (int dy = -1; dy <= 1; ++dy)
        for (int dx = -1; dx <= 1; ++dx)
            if (const Vector3& beside = map.At(x + dx, y + dy); beside != unknown) sum += beside, ++count;
    return count ? sum / float(count) : unknown;
}

Vector3 MeanAround(const Map& map, int x, int y) {
    Vector3 sum(0);
    float all = 0;
    for (int dy = -2; dy <= 2; ++dy)
        for (int dx = -2; dx <= 2; ++dx) {
            // Weights 1, 2, 3, 2, 1 each way: the middle has 9 of 81.
            const float weight = float(3 - std::abs(dx)) * float(3 - std::abs(dy));
            sum += map.At(x + dx, y + dy) * weight;
            all += weight;
        }
    return sum / all;
}
}

EarthData EarthData::Read() {
    EarthData data;
    data.ReadHeights();
    data.FindLand();
    data.ReadClimate();
    return data;
}

void EarthData::ReadHeights() {
    const std::string file = Files::ReadText(heightFile);
    // An exact match keeps the copying below within the file.
    if (file.size() != heightsBegin + sizeof(float) * rows * columns)
        throw std::runtime_error(heightFile.string() + ": other heights than expected");
    heights.resize(std::size_t(rows) * columns);
    for (std::size_t i = 0; i < heights.size(); ++i) {
        std::uint32_t bits;
        std::memcpy(&bits, file.data() + heightsBegin + 4 * i, 4);
        // The file has the highest byte first.
        bits = __builtin_bswap32(bits);
        std::memcpy(&heights[i], &bits, 4);
    }
}

// Canals as wide as a single place, and puddles, are no more than rough edges of the map.
void EarthData::FindLand() {
    constexpr std::size_t leastSea = 10;
    std::vector<char> isSea(heights.size());
    for (int y = 0; y < rows - 1; ++y)
        for (int x = 0; x < columns; ++x) {
            const int square[] = {PlaceOf(x, y), PlaceOf(x + 1, y), PlaceOf(x, y + 1), PlaceOf(x + 1, y + 1)};
            // Sea needs a whole square of two by two places below zero, so a channel one place
            // wide stays land.
            if (std::ranges::all_of(square, [&](int place) { return heights[place] < 0; }))
                for (const int place : square) isSea[place] = true;
        }
    isLand.assign(heights.size(), true);
    std::vector<int> sea;  // joined places
    for (int first = 0; first < int(isSea.size()); ++first) {
        sea.clear();
        const auto add = [&](int place) {
            // Taking the mark away on the way in keeps a place from being added twice.
            if (std::exchange(isSea[place], false)) sea.push_back(place);
        };
        add(first);
        // The list grows while it is read, hence the index; it ends when no marked neighbour is
        // left.
        for (std::size_t i = 0; i < sea.size(); ++i) {
            const int x = sea[i] % columns, y = sea[i] / columns;
            for (const int beside : {PlaceOf(x - 1, y), PlaceOf(x + 1, y), PlaceOf(x, y - 1), PlaceOf(x, y + 1)})
                add(beside);
        }
        if (sea.size() >= leastSea)
            for (const int place : sea) isLand[place] = false;
    }
}

void EarthData::ReadClimate() {
    const Image picture = Image::Read(pictureFile);
    width = picture.width, height = picture.height;
    Map map{width, height, std::vector<Vector3>(picture.pixels.size())};
    map.Replace([&](int x, int y) {
        const Vector3 colour = Vector3(picture.At(x, y)) / 255.0f;
        return IsSea(colour) ? unknown : colour;
    });
    // Each round carries the colours one pixel further out.
    for (int i = 0; i < coastSteps; ++i) map.Replace([&](int x, int y) { return MeanOfKnown(map, x, y); });
    // Open sea beyond that gets one fixed colour, so that no unknown value enters the mean that
    // follows.
    map.Replace([&](int x, int y) { return map.At(x, y) == unknown ? Vector3(0.2f, 0.27f, 0.17f) : map.At(x, y); });
    map.Replace([&](int x, int y) { return MeanAround(map, x, y); });
    climate.resize(map.colours.size());
    std::transform(map.colours.begin(), map.colours.end(), climate.begin(), ClimateOf);
}

double EarthData::HeightAt(double latitude, double longitude) const {
    return ValueAt(heights, latitude, longitude, Between);
}

double EarthData::LandAt(double latitude, double longitude) const {
    // From 0 at sea to 1 on land, with a soft slope at the coast.
    return ValueAt(isLand, latitude, longitude, Blurred);
}

EarthData::Climate EarthData::ClimateAt(double latitude, double longitude) const {
    // Half a pixel is taken off since colours belong to the middles of pixels. With a width of
    // 360, longitude 0 gives 899.5, halfway between columns 179 and 180.
    const double x = (longitude + 180 + 720) / 360 * width - 0.5, y = (latitude + 90) / 180 * height - 0.5;
    const int x0 = int(std::floor(x)), y0 = int(std::floor(y));
    const float tx = float(x - x0), ty = float(y - y0);
    const auto at = [&](int dx, int dy) -> const Climate& {
        return climate[std::clamp(y0 + dy, 0, height - 1) * width + (x0 + dx + width) % width];
    };
    const auto blend = [&](float Climate::*value) {
        const float low = at(0, 0).*value * (1 - tx) + at(1, 0).*value * tx;
        const float high = at(0, 1).*value * (1 - tx) + at(1, 1).*value * tx;
        return low * (1 - ty) + high * ty;
    };
    return {blend(&Climate::dry), blend(&Climate::wood), blend(&Climate::snow)};
}
