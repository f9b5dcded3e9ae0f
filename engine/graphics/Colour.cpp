/*
 * Converts colours between sRGB and linear light and reads them from hex text. Alpha is no light,
 * so it passes through both conversions unchanged.
 */
#include "engine/graphics/Colour.h"

#include <cmath>
#include <stdexcept>

namespace {
// Straight near black, a power curve above: 0.5 becomes about 0.214. Values above 1 follow the
// same curve.
float ToLinear(float value) { return value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f); }
float ToScreen(float light) {
    return light <= 0.0031308f ? light * 12.92f : 1.055f * std::pow(light, 1 / 2.4f) - 0.055f;
}
int Digit(char letter) {
    const std::size_t value = std::string_view("0123456789abcdef").find(char(std::tolower(letter)));
    return value == std::string_view::npos ? -1 : int(value);
}
}

glm::vec4 Colour::Linear() const { return {ToLinear(r), ToLinear(g), ToLinear(b), a}; }

Colour Colour::FromLinear(const glm::vec4& light) {
    return {ToScreen(light.x), ToScreen(light.y), ToScreen(light.z), light.w};
}

Colour Colour::FromHex(std::string_view text) {
    float parts[4] = {0, 0, 0, 1};
    bool good = (text.size() == 7 || text.size() == 9) && text[0] == '#';
    // Digits go in pairs: i = 1, 3, 5 fill parts 0, 1, 2, and i = 7 fills alpha, which otherwise
    // stays 1. "B5" is 11 * 16 + 5 = 181, so about 0.71. The checked lengths are odd, so i + 1
    // stays inside the text.
    for (std::size_t i = 1; good && i < text.size(); i += 2) {
        const int high = Digit(text[i]), low = Digit(text[i + 1]);
        good = high >= 0 && low >= 0;
        parts[i / 2] = float(high * 16 + low) / 255;
    }
    if (!good) throw std::runtime_error("\"" + std::string(text) + "\" is no colour like #FFB545 or #FFB545C8");
    return {parts[0], parts[1], parts[2], parts[3]};
}
