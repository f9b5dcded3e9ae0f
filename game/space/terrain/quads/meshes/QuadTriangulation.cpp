#include "game/space/terrain/quads/meshes/QuadTriangulation.h"

#include <algorithm>
#include <bit>

#include "game/space/terrain/grid/FinestGrid.h"

namespace {
constexpr int coarsest = 3;  // that neighbour has only the two ends of the side

struct Place {
    int x, y;
};

class Pattern {
public:
    Pattern(std::uint32_t width, const EdgeLods& lods) : width(width), last(int(width) - 1) {
        for (int y = 1; y < last - 1; ++y)
            for (int x = 1; x < last - 1; ++x) {
                const std::uint32_t here = IndexOf({x, y}), above = here + width;
                if (FinestGrid::Rises(x, y, last)) Add({here, above, above + 1, here, above + 1, here + 1});
                else Add({here, above, here + 1, here + 1, above, above + 1});
            }
        const int most = std::countr_zero(unsigned(last));
        for (int side = 0; side < 4; ++side) AddStrip(side, 1 << std::min(lods[std::size_t(side)], most));
    }
    std::vector<std::uint32_t> triangles;

private:
    std::uint32_t IndexOf(const Place& place) const { return std::uint32_t(place.x) + std::uint32_t(place.y) * width; }
    void Add(std::initializer_list<std::uint32_t> more) { triangles.insert(triangles.end(), more); }

    // A place on a strip, seen from the middle of the square: so far along the side, and so far in from it.
    Place Turned(int side, int along, int in) const {
        switch (side) {
            case 0: return {last - in, along};
            case 1: return {in, last - along};
            case 2: return {along, in};
            default: return {last - along, last - in};
        }
    }

    // Between a side, with a corner every `step`, and the first row within: whichever lags behind goes on, and in the
    // first half the row within goes first.
    void AddStrip(int side, int step) {
        const auto add = [&](int along, int in) { triangles.push_back(IndexOf(Turned(side, along, in))); };
        for (int outer = 0, inner = 1; outer < last || inner < last - 1;) {
            add(outer, 0);
            add(inner, 1);
            const int ahead = outer + step / 2 - inner;
            if (inner == last - 1 || ahead < 0 || (ahead == 0 && inner >= last / 2)) add(outer += step, 0);
            else add(++inner, 1);
        }
    }

    const std::uint32_t width;
    const int last;
};
}

std::vector<std::uint32_t> QuadTriangulation::Make(std::uint32_t width, const EdgeLods& lods) {
    return Pattern(width, lods).triangles;
}

const std::vector<std::uint32_t>& QuadTriangulation::GetTriangles(const EdgeLods& lods) {
    static const auto patterns = [] {
        std::array<std::vector<std::uint32_t>, 256> all;
        for (int i = 0; i < int(all.size()); ++i)
            all[std::size_t(i)] = Make(width, {i & 3, i >> 2 & 3, i >> 4 & 3, i >> 6});
        return all;
    }();
    std::size_t number = 0;
    for (std::size_t side = 0; side < 4; ++side) number |= std::size_t(std::min(lods[side], coarsest)) << (2 * side);
    return patterns[number];
}
