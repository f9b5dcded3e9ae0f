// A text of the interface. Lengths are canvas units. It may hold tags:
//   <b> <size=35> <size=130%> <color=#RRGGBB> <color=#RRGGBBAA> <cspace=5> <indent=98>, closed by </b> and so on,
//   and <sprite="sheet" name="glyph">. Each kind closes by itself, so tags may cross.
#pragma once

#include <string>
#include <tuple>

#include "engine/canvas/Graphic.h"
#include "engine/text/TextBlock.h"

class TextElement : public Graphic {
public:
    static const FieldList& Fields();
    std::string text;
    bool hasTags = true;                    // off: shows them as they are written
    std::string font = "Manrope SemiBold";  // one of content/fonts
    float size = 35;

    enum class Align { Left, Centre, Right };
    enum class Lines { Top, Middle, Bottom };
    Align align = Align::Left;
    Lines lines = Lines::Middle;
    bool wrap = false;       // breaks lines at the right edge
    bool endInDots = false;  // a line that is too long ends in "..."
    bool shrinks = false;    // before either, it tries smaller letters

    // All of these are right at once after any change.
    float PreferredWidth() const;
    float PreferredHeight(float width) const;
    std::string PlainText() const;   // without tags
    const TextBlock& Block() const;  // as it is set in the rectangle
    Vector2 CornerOfBlock() const;   // its upper left corner, seen from the pivot

    std::optional<float> PreferredSize(int axis) const override;
    bool CanShrink() const override { return wrap || endInDots || shrinks; }
    bool TakeChanges() override;
    void Paint(Painter& painter) const override;

private:
    void Shape() const;
    void Break(float width) const;

    // What the block was made from
    struct Setting {
        std::string text, font;
        int fittings = 0;  // of the fonts to the language
        float size = 0;
        bool tags = false;
        float width = 0;
        bool wrap = false, dots = false, shrinks = false;
    };
    mutable Setting made;
    mutable TextBlock block;
    mutable unsigned changes = 0;  // of the block
    std::tuple<unsigned, Colour, Align, Lines> painted;
};
