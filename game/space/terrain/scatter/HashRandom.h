// Chance that depends on a place alone: whatever stands there, stands there again when the player comes back.
#pragma once

#include <cmath>
#include <cstdint>

#include "engine/math/Rotation.h"

// Derives numbers from a cell or a seed by hashing alone and keeps no state between calls, so they
// do not depend on the order of asking. HashCell makes the seed of a cell, and the salt picks one
// of many numbers for it.
struct HashRandom {
    struct Cell {
        int x = 0, y = 0;
    };
    static std::int32_t HashCell(Cell cell) {
        return std::int32_t(std::uint32_t(cell.x) * 73856093u ^ std::uint32_t(cell.y) * 19349663u);
    }

    static float Value01(std::int32_t seed, int salt) {  // 0 to 1
        return Mixed(std::uint32_t(seed) * 374761393u + std::uint32_t(salt) * 668265263u);
    }
    static float Value01(Cell cell, int salt) { return Value01(HashCell(cell), salt); }

    static int RangeInt(std::int32_t seed, int min, int max) {  // max itself hardly ever
        // The same draw as Value01 with salt 0, so the two are not independent. From 2 to 5, a
        // draw of 0.5 gives 2 + floor(1.5) = 3.
        return min + int(std::floor(Mixed(std::uint32_t(seed) * 374761393u) * float(max - min)));
    }
    static int RangeInt(Cell cell, int min, int max) { return RangeInt(HashCell(cell), min, max); }

    static Double3 RandomDirection(Cell cell) {
        std::uint32_t state = std::uint32_t(HashCell(cell));
        // The shifts below would leave 0 at 0 for ever, and cell (0, 0) hashes to 0.
        if (state == 0) state = 1;
        const auto next = [&state] {
            state ^= state << 13, state ^= state >> 17, state ^= state << 5;
            return float(state >> 9) * 0x1p-23f;
        };
        // An even z with an even angle spreads the directions evenly over the sphere.
        const float z = next() * 2 - 1, angle = next() * float(pi) * 2, r = std::sqrt(std::max(1 - z * z, 0.0f));
        return {std::cos(angle) * r, std::sin(angle) * r, z};
    }

private:
    static float Mixed(std::uint32_t a) {
        const std::uint32_t n = a ^ a << 13;
        // The highest 31-bit numbers round up to 2^31 as floats, so 1 itself can come out.
        return float((n * (n * n * 15731u + 789221u) + 1376312589u) & 0x7fffffffu) * 0x1p-31f;
    }
};
