// Size and colour tags for the text renderer: large values with small dim captions around them.
#pragma once

#include <string>

#include "engine/graphics/Colour.h"

class RichText {
public:
    static std::string WithColor(const std::string& text, const std::string& hexColor);  // "FFFFFF80"
    static std::string WithColor(const std::string& text, const Colour& color);          // without its alpha
    static std::string WithSize(const std::string& text, float size);

    static std::string ToDimText(const std::string& text);
    static std::string ToDimSmallText(const std::string& text);

    // prefix, in a line of its own or not, then the text, then the suffix
    static std::string ComposeLabel(const std::string& prefix, const std::string& mainText, const std::string& suffix,
                                    float size, bool newline);
    static std::string ComposeValue(const std::string& mainText, const std::string& suffix, float size);
};
