// Names the quads of a planet by numbers that tell which one lies next to another, also over the edges of the cube.
// Sides of a quad: 0 is u = 1, 1 is u = 0, 2 is v = 0, 3 is v = 1.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

// By how many levels the neighbour on each side is coarser.
struct EdgeLods {
    std::array<int, 4> levels{};
    int& operator[](std::size_t side) { return levels.at(side); }
    int operator[](std::size_t side) const { return levels.at(side); }
    bool operator==(const EdgeLods&) const = default;
};

// A path of digits leads from the whole planet to a quad: two for its face, then one for the quarter at each level.
// The number keeps their count in its lowest six bits, and the digits above, the coarsest first.
struct CubeFaceAdjacency {
    using Path = std::vector<int>;
    static std::uint64_t PathToId(const Path& path);
    static Path IdToPath(std::uint64_t id);
    static std::uint64_t ChildId(std::uint64_t id, int quarter);
    static std::uint64_t ParentId(std::uint64_t id);
    static std::uint64_t NeighbourId(std::uint64_t id, int side);  // of the same size
};
