#include "game/space/terrain/quads/CubeFaceAdjacency.h"

#include <algorithm>

namespace {
constexpr std::uint64_t lengthMask = 63;

// The faces lie in a row of four, +X +Z -X -Z, with +Y above +Z and -Y below it. These sides lead to faces that don't
// lie next to them there: to which one, and which digits change places or turn into one another.
struct Crossing {
    int side, from[2], to[2], a, b;
    bool swaps;
};
constexpr Crossing crossings[] = {
    {3, {1, 2}, {0, 1}, 0, 3, false}, {0, {0, 1}, {1, 2}, 3, 0, false}, {3, {0, 2}, {0, 1}, 1, 2, false},
    {1, {0, 1}, {0, 2}, 2, 1, false}, {3, {1, 3}, {0, 1}, 0, 1, true},  {3, {0, 1}, {1, 3}, 1, 0, true},
    {2, {0, 2}, {2, 1}, 3, 0, false}, {1, {2, 1}, {0, 2}, 0, 3, false}, {2, {1, 2}, {2, 1}, 2, 1, false},
    {0, {2, 1}, {1, 2}, 1, 2, false}, {2, {1, 3}, {2, 1}, 2, 3, true},  {2, {2, 1}, {1, 3}, 2, 3, true},
};

// x is the digit's first bit, y its second.
bool LiesOn(int side, int digit) {
    const int bit = side < 2 ? digit & 1 : digit >> 1;
    return bit == (side % 2 == 0);
}
}

std::uint64_t CubeFaceAdjacency::PathToId(const Path& path) {
    std::uint64_t id = path.size();
    for (std::size_t i = 0; i < path.size(); ++i) id |= std::uint64_t(path[i]) << (6 + 2 * i);
    return id;
}

CubeFaceAdjacency::Path CubeFaceAdjacency::IdToPath(std::uint64_t id) {
    Path path(id & lengthMask);
    for (std::size_t i = 0; i < path.size(); ++i) path[i] = int(id >> (6 + 2 * i) & 3);
    return path;
}

std::uint64_t CubeFaceAdjacency::ChildId(std::uint64_t id, int quarter) {
    return (id | std::uint64_t(quarter) << (6 + 2 * (id & lengthMask))) + 1;
}

std::uint64_t CubeFaceAdjacency::ParentId(std::uint64_t id) {
    return (id & ~(std::uint64_t(3) << (4 + 2 * (id & lengthMask)))) - 1;
}

std::uint64_t CubeFaceAdjacency::NeighbourId(std::uint64_t id, int side) {
    Path path = IdToPath(id);
    if (std::all_of(path.begin() + 2, path.end(), [&](int digit) { return LiesOn(side, digit); }))
        for (const Crossing& crossing : crossings) {
            if (crossing.side != side || crossing.from[0] != path[0] || crossing.from[1] != path[1]) continue;
            for (std::size_t i = 2; i < path.size(); ++i) {
                if (path[i] == crossing.a) path[i] = crossing.b;
                else if (crossing.swaps && path[i] == crossing.b) path[i] = crossing.a;
            }
            path[0] = crossing.to[0], path[1] = crossing.to[1];
            return PathToId(path);
        }
    for (std::size_t i = path.size(); i-- > 0;) {
        const bool leaves = LiesOn(side, path[i]);
        path[i] ^= side < 2 ? 1 : 2;
        if (!leaves) break;
    }
    return PathToId(path);
}
