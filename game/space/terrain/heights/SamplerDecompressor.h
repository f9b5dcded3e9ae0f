// How maps for the processor lie on disk: width, height and number of values (32 bits each), then all high bytes and
// all low bytes, deflated together.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct SamplerData {
    static std::uint16_t ValueOf(double share) {  // 0 to 1
        return std::uint16_t(std::lround(std::clamp(share, 0.0, 1.0) * 65535));
    }
    std::vector<std::uint16_t> values;
    int width = 0, height = 0;  // of one face
};

struct SamplerDecompressor {
    static SamplerData Decompress(std::string_view blob);  // throws when it is damaged or cut off
    static std::string Compress(const SamplerData& data);
};
