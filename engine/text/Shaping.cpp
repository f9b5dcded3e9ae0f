/*
 * Turns one stretch of marked text into letters and adds them to the caller's list. ShapeStretch
 * finds the bounds and the font, then hands words to ShapeText and pictures to ShapeSprite.
 * ShapeText cuts the bytes into runs of one face, and ShapeRun has HarfBuzz turn each run into
 * glyphs. A pattern letter travels down this path by value and carries the stretch and kind that
 * the finished letters share. The label of a key cap goes through ShapeText as well and is then
 * moved onto its cap.
 */
#include "engine/text/Shaping.h"

#include <hb.h>

#include <map>
#include <utility>

#include "engine/text/Fonts.h"

namespace {
// Marks and joiners belong to the letter before them, whatever other fonts may hold.
bool ClingsToLast(char32_t letter) {
    const auto kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), letter);
    return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK ||
           kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_FORMAT;
}

struct Run {
    std::string_view text;
    int start, end;
    const FontFace& face;
    float size, letterSpacing;
};

void ShapeRun(const Run& run, Letter pattern, std::vector<Letter>& letters) {
    // One buffer serves every call, so it is emptied first, and two threads must not shape at the
    // same time.
    static hb_buffer_t* const buffer = hb_buffer_create();
    static constexpr hb_feature_t evenFigures{HB_TAG('t', 'n', 'u', 'm'), 1, 0, unsigned(-1)};
    hb_buffer_clear_contents(buffer);
    // The whole text goes in with the bounds of the run, so HarfBuzz sees the run's neighbours,
    // and its clusters count bytes from the start of the text, not of the run.
    hb_buffer_add_utf8(buffer, run.text.data(), int(run.text.size()), run.start, run.end - run.start);
    hb_buffer_guess_segment_properties(buffer);
    // Set after the guess, which may choose another direction. Left to right keeps the clusters
    // rising, and TextBlock::PlaceOf needs bytes that rise along the line.
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_shape(run.face.shaper(), buffer, &evenFigures, run.face.evenFigures ? 1 : 0);

    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    const float unit = run.size / FontFace::shaperUnits;
    for (unsigned i = 0; i < count; ++i) {
        pattern.face = &run.face;
        pattern.glyph = glyphs[i].codepoint;
        pattern.byte = int(glyphs[i].cluster);
        pattern.size = run.size;
        pattern.advance = places[i].x_advance * unit + run.letterSpacing;
        pattern.offset = {places[i].x_offset * unit, places[i].y_offset * unit};
        letters.push_back(pattern);
    }
}

// Cuts the text where another font has to help out.
void ShapeText(std::string_view text, int start, int end, const Font& font, const TextStyle& style, Letter pattern,
               std::vector<Letter>& letters) {
    const FontFace* face = nullptr;
    int runStart = start;
    // Shapes what has gathered since runStart. An empty run, or one before any face was chosen,
    // adds nothing.
    const auto finish = [&](int runEnd) {
        if (face && runEnd > runStart)
            ShapeRun({text, runStart, runEnd, *face, style.size, style.letterSpacing}, pattern, letters);
        runStart = runEnd;
    };
    for (int byte = start; byte < end;) {
        const int at = byte;
        const char32_t letter = NextLetter(text, byte);
        if (letter == '\n' || letter == '\t') {
            // The run ends before the control letter, which HarfBuzz never gets to see. It becomes
            // a letter without a face, and TextBlock gives it its effect.
            finish(at);
            pattern.byte = at;
            pattern.size = style.size;
            letters.push_back(pattern);
            letters.back().kind = letter == '\n' ? Letter::Kind::LineEnd : Letter::Kind::Tab;
            runStart = byte;
        } else if (!face || !ClingsToLast(letter)) {
            // A clinging letter skips this lookup, so an accent stays in the run of its base and
            // can be placed on it. Only when no face is chosen yet does it look up its own.
            const FontFace* const next = &font.FaceFor(letter);
            if (next != face) finish(at);
            face = next;
        }
    }
    finish(end);
}

// A key is a white cap with its name on it; everything else is an icon: "gamepad/Button-South".
void ShapeSprite(const std::string& sprite, const Font& font, const TextStyle& style, Letter pattern,
                 std::vector<Letter>& letters) {
    pattern.size = style.size;
    pattern.advance = style.size;
    pattern.kind = Letter::Kind::Icon;
    const std::size_t slash = sprite.find('/');
    if (!sprite.starts_with("KeyBoard")) return letters.push_back(pattern);

    static const std::map<std::string, std::string> signs{{"LessThan", "<"},
                                                          {"GreaterThan", ">"},
                                                          {"Up", "↑"},
                                                          {"Down", "↓"},
                                                          {"Left", "←"},
                                                          {"Right", "→"},
                                                          {"LeftControl", "Ctrl"},
                                                          {"RightControl", "Ctrl"},
                                                          {"LeftAlt", "Alt"},
                                                          {"RightAlt", "Alt"}};
    // "KeyBoard/LeftControl" gives "Ctrl". Without a slash, npos + 1 is 0 and the whole name is
    // the label.
    std::string label = sprite.substr(slash + 1);
    if (const auto sign = signs.find(label); sign != signs.end()) label = sign->second;
    TextStyle small = style;
    small.size = style.size * 0.55f;
    small.letterSpacing = 0;
    const std::size_t cap = letters.size();
    pattern.kind = Letter::Kind::KeyCap;
    letters.push_back(pattern);
    pattern.kind = Letter::Kind::KeyLabel;
    ShapeText(label, 0, int(label.size()), font, small, pattern, letters);
    float width = 0;
    for (std::size_t i = cap + 1; i < letters.size(); ++i) width += letters[i].advance;
    // At size 40, a label 30 wide gets a cap of 30 + 20 = 50. The pen stands behind the cap when
    // the label's turn comes, so it starts at (50 - 30) / 2 - 50 = -40, which is 10 from the cap's
    // left edge.
    letters[cap].advance = std::max(style.size, width + style.size * 0.5f);
    float pen = (letters[cap].advance - width) / 2 - letters[cap].advance;
    for (std::size_t i = cap + 1; i < letters.size(); ++i) {
        // ShapeText counted bytes within the label; in the plain text the whole key stands at the
        // byte of its cap.
        letters[i].byte = letters[cap].byte;
        letters[i].offset += Vector2(pen, style.size * 0.16f);
        // The label keeps no advance of its own, so the text goes on right behind the cap.
        pen += std::exchange(letters[i].advance, 0.0f);
    }
}
}

void ShapeStretch(const MarkedText& text, int stretch, const Font& font, std::vector<Letter>& letters) {
    const auto& [start, style, sprite] = text.stretches[stretch];
    const int end =
        stretch + 1 < int(text.stretches.size()) ? text.stretches[stretch + 1].start : int(text.plain.size());
    const Font& used = style.bold && !font.entry.bold.empty() ? Fonts::Find(font.entry.bold) : font;
    Letter pattern;
    pattern.stretch = stretch;
    pattern.byte = start;
    if (sprite.empty()) ShapeText(text.plain, start, end, used, style, pattern, letters);
    else ShapeSprite(sprite, used, style, pattern, letters);
}

char32_t NextLetter(std::string_view text, int& byte) {
    const auto at = [&](int i) { return i < int(text.size()) ? std::uint8_t(text[i]) : 0u; };
    const unsigned first = at(byte);
    // The leading bits tell the length, and the mask below drops them: C3 A9 has length 2, C3 & 1F
    // is 3, and 3 << 6 | 29 gives U+00E9. Length 0 is a byte that can't begin a letter.
    const int length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    char32_t letter = length == 1 ? first : first & (0x7f >> length);
    for (int i = 1; i < length; ++i) {
        // Past the end of the text `at` gives 0, so a letter that is cut off fails here too. Only
        // one byte is skipped, as the next may begin a sound letter.
        if (at(byte + i) >> 6 != 2) return ++byte, U'\uFFFD';
        letter = letter << 6 | (at(byte + i) & 0x3f);
    }
    byte += std::max(length, 1);
    return length ? letter : U'\uFFFD';
}
