/*
 * Turns recipes for ground into square tiles that repeat without a seam. GroundTileList::Read
 * fills the recipes from JSON through their field lists. GroundTile::Bake then builds a Layer for
 * each recipe in turn, asks it for a Value at the middle of each pixel and adds that to two sums,
 * height and shade. Pixels are made only when both sums are complete, because their scaling
 * depends on the whole tile. Layers take x and y from 0 to 1 across the tile, and their noise and
 * marks wrap around at its edges.
 */
#include "game/space/terrain/baking/GroundTiles.h"

#include <cmath>
#include <numeric>
#include <stdexcept>

#include <nlohmann/json.hpp>

#include "engine/math/Rotation.h"
#include "game/space/terrain/baking/Noise.h"

// "long" is a word of the language.
const FieldList& GroundTileLayer::Fields() {
    static const FieldList list = [] {
        const std::vector<Field> named = {FIELDS_EACH(FIELDS_ENTRY, GroundTileLayer, kind, cells, octaves, height,
                                                      shade, tone, warp, from, to, wide, form, long_, share, sizes,
                                                      heading, spread)};
        std::vector<Field> fields = named;
        for (Field& field : fields)
            if (field.name == "long_") field.name = "long";
        return FieldList::Make(std::move(fields));
    }();
    return list;
}
DEFINE_FIELDS(GroundTile, tintA, tintB, smoothness, contrast, relief, seed, far, layers)
DEFINE_FIELDS(GroundTileList, size, grounds, tiles)

GroundTileList GroundTileList::Read(const std::string& text) {
    GroundTileList list;
    Fields().Read(ParseJson(text), &list);
    return list;
}

namespace {
// Weighted mean of the octaves around 0.5; each has half the weight of the one before, so two
// count 2/3 and 1/3. Doubling keeps the cells whole, and so the seam closed. Needs at least one
// octave, or it divides 0 by 0.
double Soft(double x, double y, int cells, int octaves, int seed) {
    double sum = 0, strength = 1, all = 0;
    for (int i = 0; i < octaves; ++i, cells *= 2, strength /= 2) {
        sum += strength * (0.5 + 0.8 * TileNoise(x, y, cells, seed + i));
        all += strength;
    }
    return sum / all;
}

struct Value {
    double height = 0, own = 0;
};

// One thing in each cell of a layer
struct Mark {
    Double2 place;  // in cells
    double long_, wide, cosine, sine, size, tone;
    bool isThere;
};

class Layer {
public:
    // Keeps a reference to the recipe, which must outlive the layer.
    Layer(const GroundTileLayer& recipe, int seed) : recipe(recipe), seed(seed) {
        static const std::map<std::string, Value (Layer::*)(double, double) const> kinds = {
            {"soft", &Layer::SoftAt},
            {"ridges", &Layer::RidgesAt},
            {"ripples", &Layer::RipplesAt},
            {"plates", &Layer::PlatesAt},
            {"dabs", &Layer::DabsAt}};
        const auto kind = kinds.find(recipe.kind);
        if (kind == kinds.end()) throw std::runtime_error("kind: there is no layer called " + recipe.kind);
        at = kind->second;
        if (recipe.kind == "plates" || recipe.kind == "dabs") PlaceMarks();
    }

    Value At(double x, double y) const {
        if (recipe.warp > 0) {
            // Both shifts are read at the unbent place before either is applied. They count in
            // tile widths, like x and y.
            const double dx = recipe.warp * (Soft(x, y, 4, 3, seed + 400) - 0.5);
            const double dy = recipe.warp * (Soft(x, y, 4, 3, seed + 450) - 0.5);
            x += dx, y += dy;
        }
        Value value = (this->*at)(x, y);
        // From 0.4 to 0.6, a height of 0.45 becomes 0.25 before smoothing. A "from" above "to"
        // turns the layer upside down; equal ones would divide by zero.
        if (recipe.from && recipe.to)
            value.height = SmoothStep((value.height - *recipe.from) / (*recipe.to - *recipe.from));
        return value;
    }

private:
    double Chance(int x, int y, int what) const { return Hash01(x, y, what, seed); }

    // One mark for each cell, row after row, as ForEachNear indexes them. Each property draws a
    // number of its own, so changing the share removes or adds marks without moving the others.
    void PlaceMarks() {
        const int cells = recipe.cells;
        for (int y = 0; y < cells; ++y)
            for (int x = 0; x < cells; ++x) {
                const bool plate = recipe.kind == "plates";
                // Points of plates keep 0.1 away from the edges of their cell, so two neighbours
                // are at least 0.2 apart.
                const auto along = [&](int what) {
                    return plate ? 0.1 + 0.8 * Chance(x, y, what) : Chance(x, y, what);
                };
                const double size = 1 + recipe.sizes * (2 * Chance(x, y, 3) - 1);
                const double turn = (recipe.heading + recipe.spread * (2 * Chance(x, y, 4) - 1)) * degrees;
                marks.push_back({{x + along(0), y + along(1)},
                                 recipe.long_ * size,
                                 recipe.wide * size,
                                 std::cos(turn),
                                 std::sin(turn),
                                 size,
                                 Chance(x, y, 5),
                                 Chance(x, y, 6) <= recipe.share});
            }
        // In cells, for the largest mark; craters have a rim that runs out at twice their radius.
        // A dome 1.2 long with sizes 0.25 reaches 1.5, so two cells are searched on each side.
        const double reach =
            std::max(recipe.long_, recipe.wide) * (1 + recipe.sizes) * (recipe.form == "crater" ? 2 : 1);
        around = recipe.kind == "plates" ? 2 : int(std::ceil(reach));
    }

    // Every mark that may reach a place, with the way from it, in cells
    template <class F> void ForEachNear(double x, double y, F use) const {
        const int cells = recipe.cells, cx = int(std::floor(x * cells)), cy = int(std::floor(y * cells));
        for (int dy = -around; dy <= around; ++dy)
            for (int dx = -around; dx <= around; ++dx) {
                // The second remainder is for cells left of or below the tile, where % gives a
                // negative number.
                const int mx = ((cx + dx) % cells + cells) % cells, my = ((cy + dy) % cells + cells) % cells;
                const Mark& mark = marks[my * cells + mx];
                // Moves a wrapped mark back beside the place. With 4 cells, place 0.3 and dx -1,
                // the mark comes from cell 3, say at 3.6; the shift is -4 and the way from it 0.3
                // + 4 - 3.6 = 0.7.
                use(mark, x * cells - (cx + dx - mx) - mark.place.x, y * cells - (cy + dy - my) - mark.place.y);
            }
    }

    Value SoftAt(double x, double y) const { return {Soft(x, y, recipe.cells, recipe.octaves, seed)}; }
    Value RidgesAt(double x, double y) const {
        // Highest where the noise crosses its middle: 0.5 gives 1, while 0 and 1 give 0.
        return {1 - std::abs(2 * Soft(x, y, recipe.cells, recipe.octaves, seed) - 1)};
    }
    Value RipplesAt(double, double y) const {
        // Rises over 65 hundredths of a ripple and falls over the other 35, meeting at 1 on the
        // crest and at 0 between ripples.
        const double part = y * recipe.cells - std::floor(y * recipe.cells);
        return {part < 0.65 ? SmoothStep(part / 0.65) : SmoothStep((1 - part) / 0.35)};
    }
    // On the border of two plates both points are equally far, so the difference is 0 and a gap
    // appears there; "wide" is the difference at which the plate reaches its full height.
    Value PlatesAt(double x, double y) const {
        double nearest = 1e9, second = 1e9, tone = 0;
        ForEachNear(x, y, [&](const Mark& mark, double dx, double dy) {
            const double away = std::hypot(dx, dy);
            if (away < nearest) second = nearest, nearest = away, tone = mark.tone;
            else second = std::min(second, away);
        });
        return {SmoothStep((second - nearest) / recipe.wide) * (0.5 + 0.5 * tone), tone - 0.5};
    }
    Value DabsAt(double x, double y) const {
        // Craters add up, since their bowls lie below 0 and would lose against the starting
        // height. Of other marks the highest wins and brings its tone along.
        Value value;
        ForEachNear(x, y, [&](const Mark& mark, double dx, double dy) {
            if (!mark.isThere) return;
            const double l = (dx * mark.cosine + dy * mark.sine) / mark.long_;
            const double w = (dy * mark.cosine - dx * mark.sine) / mark.wide;
            const double height = HeightOfMark(mark, l, w);
            if (recipe.form == "crater") value.height += height;
            else if (height > value.height) value = {height, mark.tone - 0.5};
        });
        return value;
    }
    double HeightOfMark(const Mark& mark, double l, double w) const {
        const double away = std::hypot(l, w);
        // The bowl goes from -1 in the middle to 0.45 at the rim, where the outer slope takes over
        // at the same 0.45 and sinks to 0 at two radii.
        if (recipe.form == "crater")
            return mark.size * (away < 1 ? 1.45 * away * away - 1 : away < 2 ? 0.45 * (2 - away) * (2 - away) : 0);
        if (std::abs(l) > 1) return 0;
        const double strength = 0.6 + 0.4 * mark.tone;
        if (recipe.form == "dome") return away < 1 ? std::sqrt(1 - away * away) * strength : 0;
        // A blade narrows towards its tip: it ends at w = 1.025 for l = -1 and at 0.025 for l = 1.
        // The 1.05 keeps the divisor above zero.
        return std::max(0.0, std::min(1.0, 2 - 4 * std::abs(w) / (1.05 - l))) * (0.75 + 0.25 * l) * strength;
    }

    const GroundTileLayer& recipe;
    const int seed;
    Value (Layer::*at)(double, double) const;
    std::vector<Mark> marks;
    int around = 0;
};

std::uint8_t To8(double value) { return std::uint8_t(std::lround(std::clamp(value, 0.0, 1.0) * 255)); }
}

std::vector<glm::u8vec4> GroundTile::Bake(int size) const {
    std::vector<double> heights(std::size_t(size) * size), shades(heights.size());
    for (std::size_t i = 0; i < layers.size(); ++i) {
        const GroundTileLayer& recipe = layers[i];
        const Layer layer(recipe, seed * 16 + int(i));
        for (std::size_t at = 0; at < heights.size(); ++at) {
            const std::size_t row = at / size, column = at % size;
            const Value value = layer.At((column + 0.5) / size, (row + 0.5) / size);
            heights[at] += recipe.height * value.height;
            shades[at] += recipe.shade * value.height + recipe.tone * value.own;
        }
    }
    const auto [lowest, highest] = std::minmax_element(heights.begin(), heights.end());
    // The least range lets a flat tile through: its heights all become 0.
    const double low = *lowest, range = std::max(*highest - low, 1e-9);
    for (double& height : heights) height = (height - low) / range;

    // Shades are measured in standard deviations, so contrast means the same for any recipe: at
    // 0.1, a shade one deviation above the mean becomes 0.6.
    const double mean = std::accumulate(shades.begin(), shades.end(), 0.0) / double(shades.size());
    double spread = 0;
    for (const double shade : shades) spread += (shade - mean) * (shade - mean);
    spread = std::max(std::sqrt(spread / double(shades.size())), 1e-9);

    std::vector<glm::u8vec4> pixels;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const auto at = [&](int dx, int dy) {
                return heights[(y + dy + size) % size * size + (x + dx + size) % size];
            };
            // The neighbours are 2 / size of a tile apart, hence size / 2. The slope is then per
            // tile width and doesn't depend on the resolution.
            const double right = relief * (at(1, 0) - at(-1, 0)) * size / 2,
                         up = relief * (at(0, 1) - at(0, -1)) * size / 2;
            const Double3 normal = Double3(-right, -up, 1).normalized();
            const double shade = 0.5 + contrast * (shades[y * size + x] - mean) / spread;
            pixels.emplace_back(To8(shade), To8(0.5 + 0.5 * normal.x), To8(0.5 + 0.5 * normal.y), To8(at(0, 0)));
        }
    return pixels;
}
