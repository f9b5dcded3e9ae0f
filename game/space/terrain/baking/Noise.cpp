/*
 * Gradient noise that depends only on place and seed, on a flat tile that repeats or in open
 * space. HashOf picks a slope for each corner of a cell, and the noise blends what these slopes
 * give at the place, so it is 0 at the corners themselves. The fractals and ridges add up octaves
 * of it, each with the next seed.
 */
#include "game/space/terrain/baking/Noise.h"

#include <array>

#include "engine/math/Rotation.h"

namespace {
// Its first and second derivatives are 0 at both ends, so cells join without a visible crease.
double Ease(double t) { return t * t * t * (t * (t * 6 - 15) + 10); }

// Matches the eight bits that TileNoise takes from the hash; change both together.
constexpr int directions = 256;
using Directions = std::array<Double2, directions>;
const Directions& AroundCircle() {
    static const Directions list = [] {
        Directions made;
        for (int i = 0; i < directions; ++i) made[i] = Double2(1, 0).Rotate(2 * pi * i / directions);
        return made;
    }();
    return list;
}

// Towards the middles of a cube's edges: no direction is preferred, and nothing needs to be multiplied.
double Slope(std::uint32_t hash, double x, double y, double z) {
    // Sixteen ways for twelve edges, so four come twice. Way 5, for example, gives -x + z.
    const std::uint32_t way = hash >> 28;
    const double u = way < 8 ? x : y, v = way < 4 ? y : way == 12 || way == 14 ? x : z;
    return (way & 1 ? -u : u) + (way & 2 ? -v : v);
}
}

std::uint32_t HashOf(int x, int y, int z, int seed) {
    // Unsigned, so that overflow wraps and negative cells are allowed.
    std::uint32_t h = std::uint32_t(x) * 0x8da6b343u ^ std::uint32_t(y) * 0xd8163841u ^ std::uint32_t(z) * 0xcb1ab31fu ^
                      std::uint32_t(seed) * 0x9e3779b9u;
    // The shifts bring high bits down, since multiplying only carries upwards. Callers use the top
    // bits.
    h = (h ^ h >> 16) * 0x7feb352du;
    h = (h ^ h >> 15) * 0x846ca68bu;
    return h ^ h >> 16;
}

double TileNoise(double x, double y, int cells, int seed) {
    x *= cells, y *= cells;
    const double left = std::floor(x), low = std::floor(y);
    const double fx = x - left, fy = y - low;
    const auto wrap = [cells](double cell) { return ((int(cell) % cells) + cells) % cells; };
    // Only the hashed cells wrap; the distances below keep fx - 1. So x = 1 meets the same corners
    // as x = 0.
    const int x0 = wrap(left), x1 = wrap(left + 1), y0 = wrap(low), y1 = wrap(low + 1);
    const Directions& ways = AroundCircle();
    const auto corner = [&](int cx, int cy, double dx, double dy) {
        const Double2& way = ways[HashOf(cx, cy, cells, seed) >> 24];
        return way.x * dx + way.y * dy;
    };
    const double sx = Ease(fx), sy = Ease(fy);
    return Mix(Mix(corner(x0, y0, fx, fy), corner(x1, y0, fx - 1, fy), sx),
               Mix(corner(x0, y1, fx, fy - 1), corner(x1, y1, fx - 1, fy - 1), sx), sy);
}

// Not divided by the strengths: four octaves with gain 0.5 can add up to 1.875 times a single one.
double TileFractal(double x, double y, int cells, int octaves, double gain, int seed) {
    double sum = 0, strength = 1;
    for (int i = 0; i < octaves; ++i, cells *= 2, strength *= gain) sum += strength * TileNoise(x, y, cells, seed + i);
    return sum;
}

double SpaceNoise(const Double3& place, int seed) {
    const double x0 = std::floor(place.x), y0 = std::floor(place.y), z0 = std::floor(place.z);
    const double x = place.x - x0, y = place.y - y0, z = place.z - z0;
    const int cx = int(x0), cy = int(y0), cz = int(z0);
    const auto corner = [&](int dx, int dy, int dz) {
        return Slope(HashOf(cx + dx, cy + dy, cz + dz, seed), x - dx, y - dy, z - dz);
    };
    const double sx = Ease(x), sy = Ease(y), sz = Ease(z);
    const auto layer = [&](int dz) {
        return Mix(Mix(corner(0, 0, dz), corner(1, 0, dz), sx), Mix(corner(0, 1, dz), corner(1, 1, dz), sx), sy);
    };
    return Mix(layer(0), layer(1), sz);
}

double SpaceFractal(const Double3& place, int octaves, int seed) {
    constexpr double stretch = 0.87;  // so that it fills its range
    double sum = 0, strength = 1;
    Double3 at = place;
    for (int i = 0; i < octaves; ++i, strength /= 2, at *= 2) sum += strength * SpaceNoise(at, seed + i);
    return std::clamp(sum * stretch, -1.0, 1.0);
}

double SpaceRidges(const Double3& place, int octaves, int seed) {
    double sum = 0, strength = 1, last = 1, all = 0;
    Double3 at = place;
    for (int i = 0; i < octaves; ++i, strength /= 2, at *= 2) {
        const double crest = std::max(0.0, 1 - 1.5 * std::abs(SpaceNoise(at, seed + i)));
        const double m = crest * crest * last;
        // Finer ridges grow only on coarser ones: a noise of 0.2 gives crest 0.7 and m 0.49, and
        // the next octave is scaled by 0.78.
        last = std::min(1.0, 1.6 * m);
        sum += strength * m;
        all += strength;
    }
    return sum / all;
}
