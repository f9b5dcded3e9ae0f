/*
 * Converts a paint's hue, saturation and brightness to a plain colour, and writes and reads the
 * whole paint as five numbers with commas. Smoothness and metal are saved but don't affect the
 * plain colour.
 */
#include "game/paint/ColorExtended.h"

#include <cmath>

#include "engine/math/NumberText.h"

// One of six ramps between neighbouring pure colours
Colour ColorExtended::ToColour() const {
    // Hue goes round, so 1.25 counts as 0.25. That gives place 1.5 and part 0.5; at full
    // saturation and brightness, low is 0, falling 0.5, and case 1 returns {0.5, 1, 0}.
    const float place = (h - std::floor(h)) * 6, part = place - std::floor(place);
    const float low = v * (1 - s), falling = v * (1 - s * part), rising = v * (1 - s * (1 - part));
    switch (int(place)) {
        case 0: return {v, rising, low};
        case 1: return {falling, v, low};
        case 2: return {low, v, rising};
        case 3: return {low, falling, v};
        case 4: return {rising, low, v};
        default: return {v, low, falling};
    }
}

std::string TextForm<ColorExtended>::Write(const ColorExtended& colour) {
    return WithCommas({DecimalText(colour.h, 4), DecimalText(colour.s, 4), DecimalText(colour.v, 4),
                       DecimalText(colour.smoothness, 4), DecimalText(colour.metal, 4)});
}

// Braces evaluate from left to right, so the numbers are taken in the order in which Write put
// them. Blank text gives the default paint.
ColorExtended TextForm<ColorExtended>::Read(std::string_view text) {
    CommaTexts texts(text);
    if (texts.IsBlank()) return {};
    return {texts.Next<float>(), texts.Next<float>(), texts.Next<float>(), texts.Next<float>(), texts.Next<float>()};
}
