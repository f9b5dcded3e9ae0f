// The map, as navigation draws into it.
#pragma once

#include <string>

#include "engine/graphics/Colour.h"

class Orbit;

class WindowDrawer {
public:
    enum class Line { Dashed, Dotted };
    struct Look {
        Line line;
        Colour colour;
        bool startLabel = false, endLabel = false;  // "Escape" or "Encounter" at that end
    };
    virtual ~WindowDrawer() = default;
    virtual void DrawOrbit(const Orbit& orbit, const Look& look) = 0;
    // An arc of the orbit, from where it is at a time over an angle that may be negative
    virtual void DrawTransferWindow(const Orbit& orbit, double start, double span, const std::string& label) = 0;
};
