// A number by which texts are told apart without keeping them: the same on every machine.
#pragma once

#include <cstdint>
#include <string_view>

inline std::uint64_t FingerprintOf(std::string_view text, std::uint64_t start = 0xcbf29ce484222325) {
    std::uint64_t print = start;
    for (const char letter : text) print = (print ^ std::uint8_t(letter)) * 0x100000001b3;
    return print;
}
