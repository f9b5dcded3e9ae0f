#include "game/terrain/quads/meshes/QuadTriangulation.h"

#include <algorithm>

namespace {
constexpr int last = int(QuadTriangulation::width) - 1;
constexpr int coarsest = 3;  // that neighbour has only the two ends of the side

struct Place {
    int x, y;
};

// A place on a strip, seen from the middle of the square: so far along the side, and so far in from it.
Place Turned(int side, int along, int in) {
    switch (side) {
        case 0: return {last - in, along};
        case 1: return {in, last - along};
        case 2: return {along, in};
        default: return {last - along, last - in};
    }
}

// Between a side, with a corner every `step`, and the first row within: whichever lags behind goes on.
void AddStrip(std::vector<std::uint32_t>& triangles, int side, int step) {
    const auto add = [&](int along, int in) {
        const Place place = Turned(side, along, in);
        triangles.push_back(std::uint32_t(place.x) + std::uint32_t(place.y) * QuadTriangulation::width);
    };
    for (int outer = 0, inner = 1; outer < last || inner < last - 1;) {
        add(outer, 0);
        add(inner, 1);
        if (inner == last - 1 || outer + step / 2 <= inner) add(outer += step, 0);
        else add(++inner, 1);
    }
}

std::vector<std::uint32_t> MakePattern(int number) {
    std::vector<std::uint32_t> triangles;
    for (std::uint32_t y = 1; y + 2 < QuadTriangulation::width; ++y)
        for (std::uint32_t x = 1; x + 2 < QuadTriangulation::width; ++x) {
            const std::uint32_t here = x + y * QuadTriangulation::width, above = here + QuadTriangulation::width;
            triangles.insert(triangles.end(), {here, above, here + 1, here + 1, above, above + 1});
        }
    for (int side = 0; side < 4; ++side) AddStrip(triangles, side, 1 << (number >> (2 * side) & 3));
    return triangles;
}
}

const std::vector<std::uint32_t>& QuadTriangulation::GetTriangles(const EdgeLods& lods) {
    static const auto patterns = [] {
        std::array<std::vector<std::uint32_t>, 256> all;
        for (std::size_t i = 0; i < all.size(); ++i) all[i] = MakePattern(int(i));
        return all;
    }();
    std::size_t number = 0;
    for (std::size_t side = 0; side < 4; ++side) number |= std::size_t(std::min(lods[side], coarsest)) << (2 * side);
    return patterns[number];
}
