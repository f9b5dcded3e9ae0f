/*
 * Wraps text in nested colour and size tags. The compose functions put dim, small captions around
 * a value whose size the caller picks.
 */
#include "game/tools/core/RichText.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/math/NumberText.h"

std::string RichText::WithColor(const std::string& text, const std::string& hexColor) {
    return "<color=#" + hexColor + ">" + text + "</color>";
}
std::string RichText::WithColor(const std::string& text, const Colour& color) {
    // Clamping keeps each part within two hex digits: 0.5 gives 127.5, rounded to 128, written
    // "80"; 1.7 gives "FF".
    const auto level = [](float part) { return unsigned(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    char hex[16];
    std::snprintf(hex, sizeof hex, "%02X%02X%02X", level(color.r), level(color.g), level(color.b));
    return WithColor(text, hex);
}
std::string RichText::WithSize(const std::string& text, float size) {
    return "<size=" + DecimalText(size, 7) + ">" + text + "</size>";
}

// The last two digits are the alpha: 80 is 128 of 255, about half.
std::string RichText::ToDimText(const std::string& text) { return WithColor(text, "FFFFFF80"); }
std::string RichText::ToDimSmallText(const std::string& text) { return WithSize(ToDimText(text), 35); }

std::string RichText::ComposeLabel(const std::string& prefix, const std::string& mainText, const std::string& suffix,
                                   float size, bool newline) {
    // An empty prefix still leaves its tags and the separator, so ComposeValue's text starts with
    // a space.
    return ToDimSmallText(prefix) + (newline ? "\n" : " ") + WithSize(mainText, size) + ToDimSmallText(suffix);
}
std::string RichText::ComposeValue(const std::string& mainText, const std::string& suffix, float size) {
    return ComposeLabel("", mainText, suffix, size, false);
}
