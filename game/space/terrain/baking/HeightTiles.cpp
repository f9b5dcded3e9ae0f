/*
 * Draws the named height maps, each from fixed seeds, so a name and size give the same tile again.
 * MakeHeightTile picks the generator by name and stretches its result to 0 to 1, so generators may
 * leave their heights in whatever range they come out. Some fill each texel from noise, others
 * stamp round shapes one after another onto a tile. Both work in tile widths and wrap at the
 * edges, which keeps the tiles free of seams. Finished tiles can be halved or turned into 16-bit
 * samples.
 */
#include "game/space/terrain/baking/HeightTiles.h"

#include <numeric>
#include <stdexcept>

#include "engine/math/Rotation.h"
#include "game/space/terrain/baking/Craters.h"

// Rounds to the nearest of 65536 steps: 0.5 becomes 32768. Heights outside 0 to 1 are cut off, so
// stretch the tile first.
SamplerData HeightTile::ToSampler() const {
    SamplerData data{{}, size, size};
    for (const float height : heights)
        data.values.push_back(std::uint16_t(std::lround(std::clamp(height, 0.0f, 1.0f) * 65535)));
    return data;
}

// Averages blocks of two by two texels. The size must be even, or the last blocks would reach past
// the end of the rows.
HeightTile HeightTile::Half() const {
    HeightTile half{size / 2, {}};
    for (int y = 0; y < size; y += 2)
        for (int x = 0; x < size; x += 2) {
            const float* const at = &heights[y * size + x];
            half.heights.push_back((at[0] + at[1] + at[size] + at[size + 1]) / 4);
        }
    return half;
}

// Weights 1, 2, 1 along the rows and then along the columns: the texel itself counts 4/16, its
// direct neighbours 2/16 and the diagonal ones 1/16. The first pass writes to a second buffer, so
// that no texel reads a neighbour that is already blurred.
void BlurTile(HeightTile& tile) {
    const int size = tile.size;
    std::vector<float> across(tile.heights.size());
    for (int y = 0; y < size; ++y) {
        const float* const row = &tile.heights[y * size];
        for (int x = 0; x < size; ++x)
            across[y * size + x] = (row[x ? x - 1 : size - 1] + 2 * row[x] + row[x + 1 < size ? x + 1 : 0]) / 4;
    }
    for (int y = 0; y < size; ++y) {
        const float *before = &across[(y ? y - 1 : size - 1) * size], *here = &across[y * size],
                    *after = &across[(y + 1 < size ? y + 1 : 0) * size];
        for (int x = 0; x < size; ++x) tile.heights[y * size + x] = (before[x] + 2 * here[x] + after[x]) / 4;
    }
}

void StretchTile(HeightTile& tile) {
    const auto [lowest, highest] = std::minmax_element(tile.heights.begin(), tile.heights.end());
    // Copied before the loop, because both iterators point into the heights that it overwrites.
    // The tile must not be empty; a flat one becomes 0 throughout.
    const float low = *lowest, range = *highest - low;
    for (float& height : tile.heights) height = range > 0 ? (height - low) / range : 0;
}

namespace {
template <class F> HeightTile Fill(int size, F height) {
    HeightTile tile{size, std::vector<float>(std::size_t(size) * size)};
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) tile.heights[y * size + x] = float(height((x + 0.5) / size, (y + 0.5) / size));
    return tile;
}

// Coordinates that wander, so that nothing runs straight.
template <class Noise> Double2 Bent(double x, double y, double strength, int seed, Noise noise) {
    // The second shift has a seed of its own, or both would be equal and move places only along
    // the diagonal.
    return {x + strength * noise(x, y, seed), y + strength * noise(x, y, seed + 50)};
}

HeightTile Hills(int size) {
    return Fill(size, [](double x0, double y0) {
        const auto [x, y] =
            Bent(x0, y0, 0.025, 1, [](double u, double v, int seed) { return TileNoise(u, v, 3, seed); });
        // n makes ridges where it crosses zero; the 0.004 under the root rounds off their crease.
        // The factor 0.6 + f lets them fade in low places.
        const double n = TileNoise(x, y, 5, 11), f = TileFractal(x, y, 4, 4, 0.42, 21);
        const double height = 0.75 * f + 0.22 * (1 - 1.6 * std::sqrt(n * n + 0.004)) * (0.6 + f);
        // Without the max, a negative base with a broken exponent would give no number.
        return std::pow(std::max(0.0, height + 0.45), 1.25);
    });
}

HeightTile Patches(int size) {
    HeightTile tile = Fill(size, [](double x0, double y0) {
        const auto [x, y] =
            Bent(x0, y0, 0.015, 31, [](double u, double v, int seed) { return TileNoise(u, v, 4, seed); });
        return TileFractal(x, y, 5, 3, 0.36, 41);
    });
    // Each value as often as any other
    std::vector<int> order(tile.heights.size());
    // Sorts indices and not heights, so each texel can be given its rank: four texels get 0, 1/3,
    // 2/3 and 1. The heights change only after sorting, since the comparison reads them. Needs
    // more than one texel.
    std::iota(order.begin(), order.end(), 0);
    std::sort(order.begin(), order.end(), [&](int a, int b) { return tile.heights[a] < tile.heights[b]; });
    for (std::size_t rank = 0; rank < order.size(); ++rank)
        tile.heights[order[rank]] = float(rank) / float(order.size() - 1);
    return tile;
}

// Rises gently, falls steeply.
double Dune(double phase) {
    // Only the fraction counts, so the shape repeats with each whole phase, for negative ones too.
    // It is 0 at 0, 1 at 0.72 and back at 0 at 1.
    phase -= std::floor(phase);
    return phase < 0.72 ? 0.5 - 0.5 * std::cos(pi * phase / 0.72) : 0.5 + 0.5 * std::cos(pi * (phase - 0.72) / 0.28);
}

HeightTile Dunes(int size) {
    return Fill(size, [](double x, double y) {
        const double bend = TileFractal(x, y, 3, 2, 0.5, 51), fine = TileNoise(x, y, 11, 55);
        // The factors of x and y must be whole numbers: crossing the tile then adds whole phases,
        // here 2 and 7, and opposite edges meet.
        const double first = std::pow(Dune(2 * x + 7 * y + 0.75 * bend + 0.12 * fine), 1.35) *
                             (0.25 + 0.75 * SmoothStep(-0.45, 0.5, TileNoise(x, y, 4, 57)));
        const double second = std::pow(Dune(-3 * x + 16 * y + 0.6 * bend + 0.68), 1.35);
        // The smaller dunes fade on the big ones: from 0.22 at their foot to 0.088 on a full
        // crest.
        return first + 0.22 * second * (1 - 0.6 * first) + 0.25 * TileNoise(x, y, 2, 59);
    });
}

HeightTile Wrinkles(int size) {
    return Fill(size, [](double x0, double y0) {
        const auto [x, y] =
            Bent(x0, y0, 0.08, 61, [](double u, double v, int seed) { return TileFractal(u, v, 3, 3, 0.5, seed); });
        const auto crest = [&](int cells, double width, int seed) {
            // Narrow crests along the zero lines of the noise. With width 2.4, a noise of 0.1
            // leaves 0.76, and its fourth power is 0.33.
            return std::pow(std::max(0.0, 1 - width * std::abs(TileNoise(x, y, cells, seed))), 4);
        };
        return (crest(3, 2.4, 71) + 0.5 * crest(5, 1.8, 72)) * (0.5 + SmoothStep(-0.3, 0.4, TileNoise(x, y, 2, 73))) +
               0.5 * TileFractal(x, y, 3, 4, 0.45, 74);
    });
}

HeightTile Mesas(int size) {
    HeightTile tile = Fill(size, [](double x0, double y0) {
        const auto [x, y] =
            Bent(x0, y0, 0.05, 81, [](double u, double v, int seed) { return TileFractal(u, v, 5, 3, 0.5, seed); });
        const double level = 4 * std::clamp(0.5 + 0.62 * TileFractal(x, y, 3, 5, 0.5, 91), 0.0, 1.0);
        // Level 4 counts as the end of step 3, not as a fifth step. Level 2.3 gives step 2 and
        // part 0.3, still before the cliff: (2 + 0.14 * 0.3) / 4 = 0.51.
        const double step = std::min(3.0, std::floor(level)), part = level - step;
        return (step + 0.86 * SmoothStep(0.42, 0.78, part) + 0.14 * part) / 4;
    });
    BlurTile(tile);
    return tile;
}

// Something round on a tile: calls use(index, distance in radii) for what lies within reach of it.
template <class F> void Around(const HeightTile& tile, const Double2& middle, double radius, double reach, F use) {
    const int size = tile.size;
    const double width = radius * reach * size;
    const int x0 = int(std::floor(middle.x * size - width)), x1 = int(std::ceil(middle.x * size + width));
    const int y0 = int(std::floor(middle.y * size - width)), y1 = int(std::ceil(middle.y * size + width));
    for (int y = y0; y <= y1; ++y)
        for (int x = x0; x <= x1; ++x) {
            const double away = std::hypot((x + 0.5) / size - middle.x, (y + 0.5) / size - middle.y) / radius;
            // Two sizes are added so that texels before the edge don't give a negative remainder;
            // the box may start at most that far outside.
            if (away < reach) use((y + 2 * size) % size * size + (x + 2 * size) % size, away);
        }
}

HeightTile Craters(int size) {
    constexpr double least = 0.006, greatest = 0.12;
    HeightTile tile{size, std::vector<float>(std::size_t(size) * size)};
    struct Crater {
        Double2 middle;
        double radius, age;
    };
    std::vector<Crater> craters;
    // 0.1 / (pi * 0.006 * 0.006) makes 884 craters. Their radius goes with one over the root of an
    // even chance: a quarter are wider than 0.012, and one in 400 reaches the greatest.
    for (int i = 0; i < int(0.1 / (pi * least * least)); ++i)
        craters.push_back({{Hash01(i, 0, 0, 101), Hash01(i, 1, 0, 101)},
                           std::min(greatest, least / std::sqrt(std::max(1e-9, Hash01(i, 2, 0, 101)))),
                           Hash01(i, 3, 0, 101)});
    // Large ones first, so that small craters stay visible on top of them.
    std::sort(craters.begin(), craters.end(), [](const Crater& a, const Crater& b) { return a.radius > b.radius; });
    for (const Crater& crater : craters) {
        const double depth = 0.34 * crater.radius * (1 - 0.65 * crater.age);
        // A copy, since the stamp changes the texel in the middle too.
        const float before = tile.heights[int(crater.middle.y * size) * size + int(crater.middle.x * size)];
        Around(tile, crater.middle, crater.radius, craterReach, [&](int at, double t) {
            float& height = tile.heights[at];
            // Old relief is mostly wiped out inside: up to 0.55 radii a quarter of it remains, and
            // from 1.05 on all of it. With 0.2 before and an old height of 0.28, the floor starts
            // from 0.22.
            const double levelled = Mix(Mix(before, height, 0.25), height, SmoothStep(0.55, 1.05, t));
            height = float(levelled + depth * CraterShape(t, 0, crater.age));
        });
    }
    return tile;
}

HeightTile Rocks(int size) {
    HeightTile tile = Fill(size, [](double x, double y) { return 0.012 * TileFractal(x, y, 6, 4, 0.5, 111); });
    // The second limit ends the loop even if too few places pass the test below.
    for (int i = 0, placed = 0; placed < 900 && i < 100000; ++i) {
        const double x = Hash01(i, 0, 0, 121), y = Hash01(i, 1, 0, 121), u = Hash01(i, 2, 0, 121);
        // A small u means a large rock and an easier test: the noise must reach -0.1 for the
        // largest but 0.2 for the smallest, so small rocks gather in patches.
        if (TileNoise(x, y, 4, 125) < -0.1 + 0.3 * u) continue;
        ++placed;
        const double radius = std::min(0.039, 0.0055 / std::sqrt(std::max(1e-9, u)));
        const double flat = 0.6 + 0.4 * Hash01(i, 3, 0, 121), turn = 2 * pi * Hash01(i, 4, 0, 121);
        const int size2 = size;
        const double width = radius * size;
        // The extra texel makes up for int cutting towards zero: -2.7 becomes -2, and then -3.
        for (int py = int(y * size - width) - 1; py <= int(y * size + width) + 1; ++py)
            for (int px = int(x * size - width) - 1; px <= int(x * size + width) + 1; ++px) {
                const Double2 away = Double2((px + 0.5) / size - x, (py + 0.5) / size - y).Rotate(turn);
                const double t = std::hypot(away.x, away.y / flat) / radius;
                if (t >= 1) continue;
                float& height = tile.heights[(py + size2) % size2 * size2 + (px + size2) % size2];
                // Height grows with the radius and runs out without a crease at t = 1. Rocks that
                // overlap add up.
                height += float(radius * (1 - t * t) * (1 - t * t));
            }
    }
    return tile;
}
}

HeightTile MakeHeightTile(const std::string& name, int size) {
    const struct {
        const char* name;
        HeightTile (*make)(int);
    } kinds[] = {
        {"hills", Hills},
        {"patches", Patches},
        {"dunes", Dunes},
        {"wrinkles", Wrinkles},
        {"mesas", Mesas},
        {"craters", Craters},
        {"rocks", Rocks},
        {"ridges", [](int across) { return MakeRunningWater(across, 20, 90, 5, 131); }},
        {"valleys", [](int across) { return MakeRunningWater(across, 2.5, 60, 1, 141); }},
    };
    for (const auto& kind : kinds) {
        if (name != kind.name) continue;
        HeightTile tile = kind.make(size);
        // Done here for every kind, so the factors inside a generator set only proportions, not
        // final heights.
        StretchTile(tile);
        return tile;
    }
    throw std::runtime_error("there is no height map called " + name);
}
