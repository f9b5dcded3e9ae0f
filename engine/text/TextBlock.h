// A text in its font, broken into lines, every letter at its place.
// Canvas units from the upper left corner of the block; y is up, so lines lie below 0.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/text/MarkedText.h"

class Font;
class FontFace;

struct Letter {
    enum class Kind : std::uint8_t { Glyph, Tab, LineEnd, Icon, KeyCap, KeyLabel };  // the label stands on its cap
    Kind kind = Kind::Glyph;
    const FontFace* face = nullptr;
    std::uint32_t glyph = 0;
    int byte = 0;     // where it stands in the plain text
    int stretch = 0;  // of the marked text: its colour
    bool mayBeginLine = false;
    float size = 0;
    float advance = 0;
    Vector2 offset{0};  // from the pen
    Vector2 place{0};   // of its origin, on the base line
};

struct TextLine {
    int first, end;  // letters
    float width;     // without the blanks at its end
    float top, base, bottom;
};

struct LineBreaks {
    bool wrap = false;     // begins a new line where the width is used up
    bool dots = false;     // else lines that are too long end in "..."
    bool shrinks = false;  // where smaller letters are enough, they come before either
};

class TextBlock {
public:
    // Finds the glyphs. Break the text into lines next.
    void Set(MarkedText text, const Font& font);
    void Break(float width, LineBreaks how = {});

    std::vector<Letter> letters;
    std::vector<TextLine> lines;
    float height() const { return lines.empty() ? 0 : -lines.back().bottom; }
    float naturalWidth() const { return widest; }  // of the longest line when none is wrapped
    const MarkedText& text() const { return marked; }

    // Carets stand between letters: across from the left edge, and the byte of the plain text. In the first line.
    float PlaceOf(int byte) const;
    int ByteAt(float place) const;

private:
    int EndOfLine(int first, float width) const;
    void AddLine(int first, int end);
    void EndInDots(int line, float width);

    MarkedText marked;
    const Font* font = nullptr;
    std::vector<Letter> shaped;
    float widest = 0;
};
