// Land that rises while rivers cut into it.
#include <cmath>
#include <numeric>

#include "game/space/terrain/baking/HeightTiles.h"
#include "game/space/terrain/baking/Noise.h"

namespace {
// A square of land that wraps at its edges and is shaped in repeated steps: each place finds its
// way out, water is summed downhill, then the land is lifted and pulled towards its outlet. A
// `rise` of 0 marks a river, which Cut skips and Step sets back to height 0. `size` has to be a
// power of two, because FindWays wraps with a bit mask.
class River {
public:
    River(int size, double strength, int seed) : size(size), strength(strength) {
        land = {size, std::vector<float>(std::size_t(size) * size)};
        rise.resize(land.heights.size());
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) Begin(x, y, seed);
        next.resize(rise.size());
        drained.resize(rise.size());
        order.resize(rise.size());
        std::iota(order.begin(), order.end(), 0);
    }

    void Step(int blurs) {
        // Ways and sorting have to come from the same heights: an outlet is strictly lower than
        // the places that drain into it, so it stands before them in `order`. Drain and Cut both
        // rely on that.
        FindWays();
        std::sort(order.begin(), order.end(), [this](int a, int b) { return land.heights[a] < land.heights[b]; });
        Drain();
        Cut();
        for (int i = 0; i < blurs; ++i) BlurTile(land);
        // Whatever the blurring made of the rivers, they enter the next step at exactly 0.
        for (std::size_t i = 0; i < rise.size(); ++i)
            if (rise[i] == 0) land.heights[i] = 0;
    }

    HeightTile land;

private:
    void Begin(int x, int y, int seed) {
        const double u = (x + 0.5) / size, v = (y + 0.5) / size;
        const double bu = u + 0.07 * TileNoise(u, v, 4, seed + 1), bv = v + 0.07 * TileNoise(u, v, 4, seed + 2);
        const int at = y * size + x;
        // Only a thin band where the noise is almost 0 becomes river, and the bent coordinates
        // make it wind. Returning early leaves both `rise` and height at the 0 they were created
        // with.
        if (std::abs(TileNoise(bu, bv, 2, seed + 3)) < 0.012) return;  // a river: stays at 0
        const double lift = TileFractal(u, v, 2, 3, 0.45, seed + 4) + 0.25 * TileNoise(u, v, 5, seed + 8);
        rise[at] = float(0.35 + 0.65 * SmoothStep(-0.55, 0.55, lift));
        land.heights[at] = float(0.02 * rise[at] + 0.01 * (0.7 + TileFractal(u, v, 16, 4, 0.5, seed + 9)));
    }

    // To the steepest of eight neighbours; itself in a pit
    void FindWays() {
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) {
                const int at = y * size + x;
                float steepest = 0;
                next[at] = at;
                for (int dy = -1; dy <= 1; ++dy)
                    for (int dx = -1; dx <= 1; ++dx) {
                        // With a size of 512, -1 & 511 is 511 and 512 & 511 is 0, so the edges
                        // meet and the tile repeats without a seam.
                        const int other = ((y + dy) & (size - 1)) * size + ((x + dx) & (size - 1));
                        // Diagonal neighbours are √2 times as far away, so their drop counts for
                        // less: 0.012 across a corner becomes 0.0085 and loses to a straight drop
                        // of 0.010.
                        const float slope = (land.heights[at] - land.heights[other]) * (dx && dy ? 0.70710678f : 1);
                        if (slope > steepest) steepest = slope, next[at] = other;
                    }
            }
    }

    void Drain() {
        std::fill(drained.begin(), drained.end(), 1.0f / float(size) / float(size));
        // From the highest down, so that a place has received all its water before it passes it
        // on. In a chain of three places the last one ends with three shares. A pit keeps what
        // reaches it.
        for (auto at = order.rbegin(); at != order.rend(); ++at)
            if (next[*at] != *at) drained[next[*at]] += drained[*at];
    }

    // From the rivers upwards, so that each place already knows how low its way out has become.
    void Cut() {
        const double cell = 1.0 / size;
        for (const int at : order) {
            if (rise[at] == 0) continue;
            float& height = land.heights[at];
            const double lifted = height + 0.02 * rise[at];
            const int out = next[at];
            const int apart = std::abs(out - at);
            const bool slanting = apart != 1 && apart != size && apart != size - 1 && apart != size * (size - 1);
            const double cut =
                out == at ? 0 : 0.016 * strength * std::pow(drained[at], 0.45f) / (slanting ? cell * 1.41421356 : cell);
            // An average of the lifted height and the outlet's new one, weighted by `cut`, so even
            // a strong cut can't overshoot the outlet. Lifted to 0.5 above an outlet at 0.1, a cut
            // of 3 gives (0.5 + 0.3) / 4 = 0.2. In a pit the cut is 0 and only the lift remains.
            height = float((lifted + cut * land.heights[out]) / (1 + cut));
        }
    }

    const int size;
    const double strength;
    std::vector<float> rise, drained;
    std::vector<int> next, order;
};
}

HeightTile MakeRunningWater(int size, double strength, int steps, int blurs, int seed) {
    River river(size, strength, seed);
    for (int i = 0; i < steps; ++i) river.Step(blurs);
    // A plain return would copy a member, heights and all; the river is done with, so its land can
    // be moved out.
    return std::move(river.land);
}
