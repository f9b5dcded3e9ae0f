// The colour of a painted surface, as it looks on the screen, and how it shines. Each value from 0 to 1.
#pragma once

#include "engine/fields/Fields.h"
#include "engine/graphics/Colour.h"

class PropertyBlock;

struct ColorExtended {
    float h = 0, s = 0, v = 0;  // hue, saturation, value
    float smoothness = 0, metal = 0;

    Colour ToColour() const;
    static ColorExtended FromColour(const Colour& colour, float smoothness, float metal);
    bool IsMetal() const { return metal > 0.5f; }
    float GetEffectiveSmoothness() const;  // what shaders get: neither glass nor chalk

    ColorExtended Rounded() const;  // as it reads back from a file
    bool operator==(const ColorExtended&) const = default;

    // Surfaces take two paints at once.
    static void SetPair(PropertyBlock& block, const ColorExtended& first, const ColorExtended& second);
};

// "0.5833,0.7,0.9,0.35,0"; an empty text is all zeros
template <> struct TextForm<ColorExtended> {
    static std::string Write(const ColorExtended& colour);
    static ColorExtended Read(std::string_view text);
};
