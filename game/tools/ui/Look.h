// The designed look, in one place. Lengths are canvas units.
#pragma once

#include "engine/graphics/Colour.h"

namespace Look {
constexpr Colour Rgb(unsigned hex, float alpha = 1) {
    return {float(hex >> 16) / 255, float(hex >> 8 & 255) / 255, float(hex & 255) / 255, alpha};
}
constexpr Colour White(float alpha) { return {1, 1, 1, alpha}; }

// Colours with a meaning
constexpr Colour ink = Rgb(0x0B1118);                              // text on fills
constexpr Colour paper = Rgb(0xF4EFE4);                            // text, and the main choice: once per screen
constexpr Colour mist = Rgb(0xAEB7C0);                             // second text
constexpr Colour amber = Rgb(0xFFB545);                            // lit, burning, prograde, the own vessel
constexpr Colour coral = Rgb(0xFF7A66);                            // heat, warnings, destroying
constexpr Colour sky = Rgb(0x8CCBFF);                              // information
constexpr Colour violet = Rgb(0xC9ADFF), mint = Rgb(0x86E3C3);     // normal and radial axis
constexpr Colour porcelain = Rgb(0xE9E6DF), deep = Rgb(0x243140);  // navball above and below the horizon
constexpr Colour slate = Rgb(0x5D6A76);                            // behind every part icon

// Surfaces
constexpr Colour glass = Rgb(0x0B1118, 0.78f), sheet = Rgb(0x0B1118, 0.86f);  // panels; menus and dialogs
constexpr Colour well = {0, 0, 0, 0.38f};                                     // tracks, fields
constexpr Colour lift = White(0.09f), row = White(0.06f);                     // buttons, rows of lists
constexpr Colour line = White(0.12f);                                         // dividers, edges of panels

// States of buttons
constexpr float hovered = 0.1f, pressed = 0.26f;  // opacity of what then lies over a button
constexpr float faded = 0.34f;                    // of what can't be used now
constexpr Colour dark = White(0.16f);             // a lamp that is off
constexpr Colour darkForNow = White(0.05f);       // one that can't be lit now

// Type
constexpr const char *textFont = "Manrope SemiBold", *titleFont = "Manrope Bold", *figureFont = "B612";
constexpr float tiny = 24, small = 26, second = 30, body = 35, name = 40, title = 50, big = 72;

// Space
constexpr float gap = 8, panelGap = 12, margin = 20;
constexpr float panelRadius = 20, sheetRadius = 28, buttonRadius = 16, tileRadius = 12;
constexpr float touch = 96;  // side of a key, height of a button
constexpr float edge = 1.5f;
}
