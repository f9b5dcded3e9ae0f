/*
 * Parses marked text and compares the stretches of equal style that come out. Describe turns them
 * into short strings, so that a failing case shows letters and style side by side.
 */
#include "engine/text/MarkedText.h"

#include <gmock/gmock.h>

namespace {
// Each stretch as "letters size colour b spacing indent sprite", with what is plain left out.
std::vector<std::string> Describe(const MarkedText& text) {
    std::vector<std::string> lines;
    for (std::size_t i = 0; i < text.stretches.size(); ++i) {
        const auto& [start, style, sprite] = text.stretches[i];
        // A stretch stores only its start; it ends where the next begins, or with the plain text.
        const int end = i + 1 < text.stretches.size() ? text.stretches[i + 1].start : int(text.plain.size());
        std::string line = text.plain.substr(start, end - start) + "|" + std::to_string(int(style.size));
        // Adding a half rounds to the nearest step, so 80 in hexadecimal comes back as 128 and not
        // 127.
        if (style.colour) line += " blue " + std::to_string(int(style.colour->b * 255 + 0.5f));
        if (style.colour && style.colour->a < 1) line += " alpha " + std::to_string(int(style.colour->a * 255 + 0.5f));
        if (style.bold) line += " bold";
        if (style.letterSpacing != 0) line += " spaced " + std::to_string(int(style.letterSpacing));
        if (style.indent != 0) line += " indented " + std::to_string(int(style.indent));
        if (!sprite.empty()) line += " " + sprite;
        lines.push_back(line);
    }
    return lines;
}

// Closing a tag brings back the size that held before: 50% of 40 is 20, and after the inner 10 it
// is 20 again. Tags may overlap, a sprite takes the place of one space, and unknown tags or sizes
// stay as letters.
TEST(MarkedText, TakesTagsApart) {
    const struct {
        const char* text;
        std::vector<std::string> stretches;
    } cases[] = {
        {"plain", {"plain|40"}},
        {"<size=35><color=#FFFFFF80>km</color></size> up", {"km|35 blue 255 alpha 128", " up|40"}},
        {"<b>a<color=#0000ff>b</b>c</color>d", {"a|40 bold", "b|40 blue 255 bold", "c|40 blue 255", "d|40"}},
        {"a<size=50%>b<size=10>c</size>d</size>e", {"a|40", "b|20", "c|10", "d|20", "e|40"}},
        {"<cspace=5>a</cspace><indent=98>b", {"a|40 spaced 5", "b|40 indented 98"}},
        {"<size=150%><sprite=\"Pad\" name=\"Stick-L\"></size>x", {" |60 Pad/Stick-L", "x|40"}},
        {"1 < 2 <unknown> <size=big>", {"1 < 2 <unknown> <size=big>|40"}},
        {"", {"|40"}},
    };
    for (const auto& [text, stretches] : cases) EXPECT_EQ(Describe(MarkedText::Parse(text, 40)), stretches) << text;
}
}
