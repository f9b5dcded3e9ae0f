// A text with tags, taken apart: the letters that are seen, and how each stretch of them looks.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Colour.h"

struct TextStyle {
    float size = 35;               // canvas units
    std::optional<Colour> colour;  // none: the element's own
    bool bold = false;
    float letterSpacing = 0;
    float indent = 0;  // where lines begin
    bool operator==(const TextStyle&) const = default;
};

struct MarkedText {
    struct Stretch {
        int start;  // byte in `plain`
        TextStyle style;
        std::string sprite;  // "sheet/glyph": the stretch is one picture, a blank in `plain`
    };
    std::string plain;
    std::vector<Stretch> stretches;  // the first begins at 0

    // What is no known tag is text. Percentages count from `size`.
    static MarkedText Parse(std::string_view text, float size);
    static MarkedText WithoutTags(std::string_view text, float size);
};
