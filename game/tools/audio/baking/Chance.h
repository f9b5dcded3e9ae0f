// All chance in recipes of sounds: the same seed gives the same samples on every machine.
#pragma once

#include <cstdint>
#include <string_view>

namespace Chance {
inline std::uint32_t Draw(std::uint32_t seed, std::uint32_t i) {
    std::uint32_t h = i + seed * 0x9E3779B9u;
    h ^= h >> 16;
    h *= 0x7FEB352Du;
    h ^= h >> 15;
    h *= 0x846CA68Bu;
    return h ^ h >> 16;
}
inline double Share(std::uint32_t seed, std::uint32_t i) { return Draw(seed, i) / 4294967296.0; }  // 0 to 1
inline double Swing(std::uint32_t seed, std::uint32_t i) { return 2 * Share(seed, i) - 1; }        // -1 to 1

constexpr std::uint32_t SeedOf(std::string_view name) {
    std::uint32_t seed = 0;
    for (const char letter : name) seed = 31 * seed + std::uint8_t(letter);
    return seed;
}
}
