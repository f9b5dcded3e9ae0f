/*
 * Lays out a marked text: Set shapes it once at full size, and Break makes lines from a copy of
 * those letters, so it can be called again with another width. Break first settles whether the
 * letters shrink, then lets EndOfLine and AddLine take turns until the letters run out, and last
 * shortens lines with EndInDots. EndOfLine and AddLine move the same kind of Pen, so measuring and
 * placing agree. PlaceOf and ByteAt read the finished letters to set a caret.
 */
#include "engine/text/TextBlock.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/text/Fonts.h"
#include "engine/text/LineStarts.h"
#include "engine/text/Shaping.h"

namespace {
// Font sizes
constexpr float lineHeight = 1.2f;  // in all fonts alike, so that nothing jumps when figures change theirs
constexpr float tabStops = 1.5f;    // as far apart
constexpr float smallest = 0.7f;    // that letters get so that a word or line stays whole
constexpr float small = 0.85f;      // that letters get so that a line needs no dots

// Where the pen stands before and after each letter of a line.
class Pen {
public:
    explicit Pen(const MarkedText& text) : text(text) {}
    float x = 0;

    // Call this before Pass. Each line has a fresh Pen whose stretch is -1, so its first letter
    // starts at the indent; further on, a new stretch can only push the pen forward, never back.
    void Reach(const Letter& letter) {
        const float indent = text.stretches[letter.stretch].style.indent;
        if (indent > 0 && (letter.stretch != stretch)) x = std::max(x, indent);
        stretch = letter.stretch;
    }
    void Pass(const Letter& letter) {
        if (letter.kind == Letter::Kind::Tab) {
            const float stop = letter.size * tabStops;
            // At size 40 the stops are 60 apart: from 70 the pen goes to 120. The 0.01 counts a
            // pen that rounding left at 59.9 as being on its stop, so it also moves on to 120.
            x = (std::floor(x / stop + 0.01f) + 1) * stop;
        } else x += letter.advance;
    }

private:
    const MarkedText& text;
    int stretch = -1;
};
}

namespace {
// Adds up advances between the places where a line may be cut. A letter that may begin a line
// starts the new sum with its own width, while a blank counts for nothing.
float WidestWord(const std::vector<Letter>& letters, const MarkedText& text) {
    float widest = 0, width = 0;
    for (const Letter& letter : letters) {
        const bool isBlank = text.plain[letter.byte] == ' ';
        if (letter.kind == Letter::Kind::LineEnd || isBlank || letter.mayBeginLine) width = 0;
        if (!isBlank) width += letter.advance;
        widest = std::max(widest, width);
    }
    return widest;
}

// Leaves `place` alone, so this has to come before AddLine, which works places out from the new
// advances and offsets.
void Resize(std::vector<Letter>& letters, float factor) {
    for (Letter& letter : letters) {
        letter.size *= factor;
        letter.advance *= factor;
        letter.offset *= factor;
    }
}
}

void TextBlock::Set(MarkedText text, const Font& newFont) {
    marked = std::move(text);
    font = &newFont;
    shaped.clear();
    for (int i = 0; i < int(marked.stretches.size()); ++i) ShapeStretch(marked, i, newFont, shaped);
    FindLineStarts(shaped, marked.plain);
    // Without options lines end only at line ends, which gives the natural widths. The old
    // `widest` does no harm: at width 0 nothing can be resized.
    Break(0);
    widest = 0;
    for (const TextLine& line : lines) widest = std::max(widest, line.width);
}

void TextBlock::Break(float width, LineBreaks how) {
    const auto [wrap, dots, shrinks] = how;
    letters = shaped;
    lines.clear();
    // For a width of 100 and a widest line of 120: with `shrinks`, 120 * 0.7 = 84 fits, and all
    // letters shrink by 100 / 120. With only `dots`, 120 * 0.85 = 102 is too wide, so they keep
    // their size and the line gets dots. With `wrap`, a text that can't fit whole shrinks only for
    // its widest word.
    const bool fitsWhole = widest * (shrinks ? smallest : dots && !wrap ? small : 1) <= width;
    const float longest = fitsWhole ? widest : wrap ? WidestWord(letters, marked) : 0;
    if (longest > width && longest * smallest <= width) Resize(letters, width / longest);
    const float room = wrap ? width : std::numeric_limits<float>::max();
    for (int at = 0; at < int(letters.size());) {
        // The end is always past `at`, even if a single letter is wider than the room, so this
        // loop comes to its end.
        const int end = EndOfLine(at, room);
        AddLine(at, end);
        at = end;
    }
    // A line end as the last letter opens one more, empty line. This comes before the dots, since
    // EndInDots may remove that very letter.
    if (!letters.empty() && letters.back().kind == Letter::Kind::LineEnd)
        AddLine(int(letters.size()), int(letters.size()));
    if (dots && !wrap)
        for (int i = 0; i < int(lines.size()); ++i)
            if (lines[i].width > width + 0.01f) EndInDots(i, width);
}

int TextBlock::EndOfLine(int first, float width) const {
    Pen pen(marked);
    int lastBreak = first;
    for (int i = first; i < int(letters.size()); ++i) {
        const Letter& letter = letters[i];
        if (letter.kind == Letter::Kind::LineEnd) return i + 1;
        if (letter.mayBeginLine) lastBreak = i;
        pen.Reach(letter);
        pen.Pass(letter);
        // The 0.01 forgives rounding, above all after letters were shrunk to fit exactly. Blanks
        // may hang over the edge.
        if (pen.x <= width + 0.01f || marked.plain[letter.byte] == ' ') continue;
        if (lastBreak > first) return lastBreak;
        // No break was found, so the word itself is cut, but not between letters of the same byte:
        // these belong together, like a key cap and its label.
        if (i > first && letter.byte != letters[i - 1].byte) return i;
    }
    return int(letters.size());
}

void TextBlock::AddLine(int first, int end) {
    TextLine line{first, end, 0, lines.empty() ? 0 : lines.back().bottom, 0, 0};
    Pen pen(marked);
    float size = 0;
    for (int i = first; i < end; ++i) {
        Letter& letter = letters[i];
        pen.Reach(letter);
        letter.place.x = pen.x + letter.offset.x;
        pen.Pass(letter);
        const bool isBlank = letter.kind == Letter::Kind::LineEnd || letter.kind == Letter::Kind::Tab ||
                             (letter.kind == Letter::Kind::Glyph && marked.plain[letter.byte] == ' ');
        if (!isBlank) line.width = pen.x;
        if (letter.kind != Letter::Kind::KeyLabel) size = std::max(size, letter.size);
    }
    if (size == 0) size = letters.back().size;  // nothing after the last line end
    const FontFace& face = font->face();
    line.bottom = line.top - lineHeight * size;
    // Centres the font's height in the line: at size 40 from top 0 the bottom is -48, and with an
    // ascent of 0.8 and a descent of 0.2 the base is (-48 - 24) / 2 = -36, leaving 4 free above
    // and below. The block's own font decides, even where letters come from another face.
    line.base = (line.top + line.bottom - (face.ascent() - face.descent()) * size) / 2;
    for (int i = first; i < end; ++i) letters[i].place.y = line.base + letters[i].offset.y;
    lines.push_back(line);
}

void TextBlock::EndInDots(int number, float width) {
    TextLine& line = lines[number];
    const Letter like = letters[line.first];
    MarkedText ending{"…", {{0, marked.stretches[like.stretch].style, ""}}};
    std::vector<Letter> dots;
    ShapeStretch(ending, 0, *font, dots);
    float dotsWidth = 0;
    for (const Letter& dot : dots) dotsWidth += dot.advance;
    int end = line.first;
    while (end < line.end && letters[end].place.x + letters[end].advance + dotsWidth <= width) ++end;
    while (end > line.first && marked.plain[letters[end - 1].byte] == ' ') --end;
    float x = end > line.first ? letters[end - 1].place.x + letters[end - 1].advance : 0;
    for (Letter& dot : dots) {
        // The dots take the byte of the first letter they replace, so bytes keep rising for
        // PlaceOf, and the stretch of the last letter kept, so its colour.
        dot.byte = end < line.end ? letters[end].byte : int(marked.plain.size()) - 1;
        dot.stretch = end > line.first ? letters[end - 1].stretch : like.stretch;
        dot.place = {x + dot.offset.x, line.base + dot.offset.y};
        x += dot.advance;
    }
    // If letters 10 to 20 are cut at 16 and one dot follows, 3 are gone: this line ends at 17, and
    // all later lines move down by 3.
    const int removed = line.end - end - int(dots.size());
    letters.erase(letters.begin() + end, letters.begin() + line.end);
    letters.insert(letters.begin() + end, dots.begin(), dots.end());
    line.end -= removed;
    line.width = x;
    for (std::size_t i = number + 1; i < lines.size(); ++i) lines[i].first -= removed, lines[i].end -= removed;
}

float TextBlock::PlaceOf(int byte) const {
    float place = 0;
    for (std::size_t i = 0; i < letters.size(); ++i) {
        const Letter& letter = letters[i];
        const int next = i + 1 < letters.size() ? letters[i + 1].byte : int(marked.plain.size());
        place = letter.place.x - letter.offset.x;
        // Several letters may share one glyph.
        if (byte < next) return place + letter.advance * float(byte - letter.byte) / float(next - letter.byte);
        place += letter.advance;
    }
    return place;
}

int TextBlock::ByteAt(float place) const {
    int best = 0;
    for (int at = 0; at < int(marked.plain.size());) {
        // Steps by whole letters, so the caret can't land inside a UTF-8 sequence. Of two places
        // equally near, the earlier wins.
        NextLetter(marked.plain, at);
        if (std::abs(PlaceOf(at) - place) < std::abs(PlaceOf(best) - place)) best = at;
    }
    return best;
}
