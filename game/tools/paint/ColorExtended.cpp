/*
 * Converts paint between hue, saturation and value, the screen's red, green and blue, and the
 * comma-separated text in files. SetPair hands two paints to a property block, with colours
 * converted and smoothness narrowed first. Rounded goes through Write and Read, so it always
 * agrees with what a file gives back.
 */
#include "game/tools/paint/ColorExtended.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/shaders/PropertyBlock.h"
#include "engine/math/NumberText.h"

// One of six ramps between neighbouring pure colours
Colour ColorExtended::ToColour() const {
    // Whole turns of the hue drop out, so 1.25 is the same as 0.25. For 0.5833, 0.7, 0.9 place is
    // about 3.5, so case 3 gives 0.27, 0.585, 0.9.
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

ColorExtended ColorExtended::FromColour(const Colour& colour, float smoothness, float metal) {
    const float highest = std::max({colour.r, colour.g, colour.b}), lowest = std::min({colour.r, colour.g, colour.b});
    const float range = highest - lowest;
    // Greys and black end here, as the divisions below need a range, and a highest, above 0.
    if (range <= 0) return {0, 0, highest, smoothness, metal};
    float sixths = (colour.g - colour.b) / range;
    if (highest == colour.g) sixths = 2 + (colour.b - colour.r) / range;
    else if (highest == colour.b) sixths = 4 + (colour.r - colour.g) / range;
    // Between red and blue sixths is negative, and 6 brings it back onto the wheel: -0.5 becomes
    // 5.5, a hue of about 0.917.
    return {(sixths < 0 ? sixths + 6 : sixths) / 6, range / highest, highest, smoothness, metal};
}

float ColorExtended::GetEffectiveSmoothness() const {
    // Smoothness from 0 to 1 comes out as 0.15 to 0.4 for metal and 0.05 to 0.55 for the rest.
    return IsMetal() ? std::lerp(smoothness, 0.2f, 0.75f) : std::lerp(smoothness, 0.1f, 0.5f);
}

ColorExtended ColorExtended::Rounded() const {
    return TextForm<ColorExtended>::Read(TextForm<ColorExtended>::Write(*this));
}

void ColorExtended::SetPair(PropertyBlock& block, const ColorExtended& first, const ColorExtended& second) {
    static const PropertyName colours[] = {"_Color_1", "_Color_2"},
                              smoothness[] = {"_Color_1_Smoothness", "_Color_2_Smoothness"},
                              metallic[] = {"_Color_1_Metallic", "_Color_2_Metallic"};
    int place = 0;
    for (const ColorExtended* colour : {&first, &second}) {
        block.Set(colours[place], colour->ToColour());
        block.Set(smoothness[place], double(colour->GetEffectiveSmoothness()));
        block.Set(metallic[place], double(colour->metal));
        ++place;
    }
}

std::string TextForm<ColorExtended>::Write(const ColorExtended& colour) {
    return WithCommas({DecimalText(colour.h, 4), DecimalText(colour.s, 4), DecimalText(colour.v, 4),
                       DecimalText(colour.smoothness, 4), DecimalText(colour.metal, 4)});
}

ColorExtended TextForm<ColorExtended>::Read(std::string_view text) {
    CommaTexts texts(text);
    if (texts.IsBlank()) return {};
    // Braces evaluate from left to right, so the calls of Next meet the numbers in the order in
    // which Write put them.
    return {texts.Next<float>(), texts.Next<float>(), texts.Next<float>(), texts.Next<float>(), texts.Next<float>()};
}
