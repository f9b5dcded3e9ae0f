// A colour as designers write it and screens show it (sRGB). Values above 1 glow.
// Shaders get the linear light: plain vectors are passed on as they are, colours are converted.
#pragma once

#include <string_view>

#include <glm/vec4.hpp>

#include "engine/fields/Fields.h"

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Colour() = default;
    constexpr Colour(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    static Colour FromHex(std::string_view text);  // "#FFB545" or "#FFB545C8"; throws on anything else

    glm::vec4 Linear() const;
    static Colour FromLinear(const glm::vec4& light);
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    constexpr bool operator==(const Colour&) const = default;
    FIELDS(Colour, r, g, b, a)
};
