// A text of the interface. Lengths are canvas units. It may hold tags:
//   <b> <size=35> <size=130%> <color=#RRGGBB> <color=#RRGGBBAA> <cspace=5> <indent=98>, closed by </b> and so on,
//   and <sprite="sheet" name="glyph">. Each kind closes by itself, so tags may cross.
#pragma once

#include <string>

#include "engine/canvas/Graphic.h"

class TextElement : public Graphic {
public:
    static const FieldList& Fields();
    std::string text;
    std::string font = "Manrope SemiBold";
    float size = 35;

    enum class Align { Left, Centre, Right };
    enum class Lines { Top, Middle, Bottom };
    Align align = Align::Left;
    Lines lines = Lines::Middle;
    bool wrap = false;       // breaks lines at the right edge
    bool endInDots = false;  // a line that is too long ends in "..."

    std::string PlainText() const;  // without tags
};
