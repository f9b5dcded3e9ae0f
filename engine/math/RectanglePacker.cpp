/*
 * Packs greedily in several orders and keeps the best outcome. PackRectangles sorts the indices by
 * area, height, width and longer side, largest first, and has PackInOrder place them one at a time
 * for each order. Cost decides both where a rectangle goes and which packing wins.
 */
#include "engine/math/RectanglePacker.h"

#include <algorithm>
#include <cstdint>
#include <numeric>

#include <glm/common.hpp>

namespace {
struct Placed {
    glm::ivec2 low, high;
};

// The comparisons are strict, so rectangles may touch: one from 0 to 2 and one from 2 to 4 do not
// overlap.
bool IsFree(const std::vector<Placed>& placed, const Placed& wanted) {
    return std::ranges::none_of(placed, [&](const Placed& one) {
        return wanted.low.x < one.high.x && one.low.x < wanted.high.x && wanted.low.y < one.high.y &&
               one.low.y < wanted.high.y;
    });
}

// In 64 bits, since even the INT32_MAX square that stands for "nothing yet" has to fit.
std::int64_t Area(glm::ivec2 size) { return std::int64_t(size.x) * size.y; }

// Small comes first, then square.
std::pair<std::int64_t, int> Cost(glm::ivec2 size) { return {Area(size), std::max(size.x, size.y)}; }

// Each in turn where it makes the whole grow least: beside or above one that lies already, or at an edge.
PackedRectangles PackInOrder(const std::vector<glm::ivec2>& sizes, const std::vector<int>& order) {
    PackedRectangles packed{{0, 0}, std::vector<glm::ivec2>(sizes.size())};
    std::vector<Placed> placed;
    std::vector<glm::ivec2> places = {{0, 0}};
    for (const int index : order) {
        const glm::ivec2 size = sizes[index];
        // A free place always turns up: 0, 0 at first, later the foot of the right edge of the
        // whole.
        glm::ivec2 best{0}, grown{INT32_MAX};
        for (const glm::ivec2 place : places) {
            const glm::ivec2 around = glm::max(packed.size, place + size);
            // A second 4 by 2 beside the first gives 8 by 2, above it 4 by 4. Both have area 16,
            // so the shorter longest side wins and it goes above.
            if (Cost(around) < Cost(grown) && IsFree(placed, {place, place + size})) best = place, grown = around;
        }
        const glm::ivec2 end = best + size;
        placed.push_back({best, end});
        // Beside and above this one, then the same two moved to the bottom and left edges. Used
        // places stay in the list; IsFree turns them down.
        places.insert(places.end(), {{end.x, best.y}, {best.x, end.y}, {end.x, 0}, {0, end.y}});
        packed.corners[index] = best;
        packed.size = grown;
    }
    return packed;
}
}

PackedRectangles PackRectangles(const std::vector<glm::ivec2>& sizes) {
    if (sizes.empty()) return {};
    std::int64_t (*const measures[])(glm::ivec2) = {
        Area, [](glm::ivec2 size) { return std::int64_t(size.y); },
        [](glm::ivec2 size) { return std::int64_t(size.x); },
        [](glm::ivec2 size) { return std::int64_t(std::max(size.x, size.y)); }};
    PackedRectangles best{glm::ivec2(INT32_MAX), {}};
    std::vector<int> order(sizes.size());
    for (const auto measure : measures) {
        std::iota(order.begin(), order.end(), 0);
        // Stable, so rectangles of equal measure keep the caller's order and the same input packs
        // the same way.
        std::ranges::stable_sort(order, std::greater(), [&](int index) { return measure(sizes[index]); });
        if (PackedRectangles packed = PackInOrder(sizes, order); Cost(packed.size) < Cost(best.size))
            best = std::move(packed);
    }
    return best;
}
