/*
 * Sets a text into lines and letters and paints them. Shape makes the block from text, font and
 * size, and Break then fits it to a width. Both run on demand from const methods and compare with
 * made, so asking again without a change costs little. The counter changes goes up with each
 * renewal of the block, which tells TakeChanges that the element has to be painted again.
 */
#include "engine/canvas/TextElement.h"

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/drawing/Painter.h"
#include "engine/text/Fonts.h"

DEFINE_FIELDS(TextElement, colour, text, hasTags, font, size, align, lines, wrap, endInDots, shrinks)
COMPONENT(TextElement)

void TextElement::Shape() const {
    if (made.text == text && made.font == font && made.fittings == Fonts::fittings && made.size == size &&
        made.tags == hasTags)
        return;
    // The members not listed fall back to their defaults, width 0 and no wrap, dots or shrinking,
    // so Break sees that a new block has not been fitted yet.
    made = {text, font, Fonts::fittings, size, hasTags};
    block.Set(hasTags ? MarkedText::Parse(text, size) : MarkedText::WithoutTags(text, size), Fonts::Find(font));
    ++changes;
}

void TextElement::Break(float width) const {
    Shape();
    // A text that may neither wrap, shrink nor end in dots is the same at any width; with 0 here,
    // resizing the rectangle does not renew the block.
    if (!CanShrink()) width = 0;
    if (made.width == width && made.wrap == wrap && made.dots == endInDots && made.shrinks == shrinks) return;
    made.width = width;
    made.wrap = wrap;
    made.dots = endInDots;
    made.shrinks = shrinks;
    block.Break(width, {wrap, endInDots, shrinks});
    ++changes;
}

float TextElement::PreferredWidth() const {
    Shape();
    return block.naturalWidth();
}

float TextElement::PreferredHeight(float width) const {
    Break(width);
    return block.height();
}

std::optional<float> TextElement::PreferredSize(int axis) const {
    return axis == 0 ? PreferredWidth() : PreferredHeight(rect().width());
}

std::string TextElement::PlainText() const {
    Shape();
    return block.text().plain;
}

const TextBlock& TextElement::Block() const {
    // Breaks again at the rectangle's width, since PreferredHeight may have left the shared block
    // broken at another.
    Break(rect().width());
    return block;
}

Vector2 TextElement::CornerOfBlock() const {
    const Rect frame = rect().rect();
    // Negative when the block is taller than the frame. Height 40 and a block of 60 give -20; in
    // the middle the text then starts 10 above the top.
    const float spare = frame.height - Block().height();
    const float above = lines == Lines::Top ? 0 : lines == Lines::Middle ? spare / 2 : spare;
    return {frame.x, frame.top() - above};
}

bool TextElement::TakeChanges() {
    Break(rect().width());
    const auto now = std::tie(changes, colour, align, lines);
    if (painted == now) return false;
    painted = now;
    return true;
}

namespace {
const Colour ink = Colour::FromHex("#0B1118");  // on the white caps of keys

Colour ColourOf(const Letter& letter, const TextBlock& block, const Colour& own) {
    // The label takes just the opacity of the element, not its colour.
    if (letter.kind == Letter::Kind::KeyLabel) return ink.WithAlpha(own.a);
    const auto& marked = block.text().stretches[letter.stretch].style.colour;
    return marked ? marked->WithAlpha(marked->a * own.a) : own;
}

// Sprites of a sheet like "Xbox-Filled" are icons in the folder "gamepad".
std::string IconOf(const std::string& sprite) { return "gamepad/" + sprite.substr(sprite.find('/') + 1); }
}

void TextElement::Paint(Painter& painter) const {
    // Comes before the loop because it also breaks the block, whose lines and letters are read
    // directly below.
    const Vector2 corner = CornerOfBlock();
    const float width = rect().width();
    for (const TextLine& line : block.lines) {
        const float spare = width - line.width;
        const float start = align == Align::Left ? 0 : align == Align::Centre ? spare / 2 : spare;
        for (int i = line.first; i < line.end; ++i) {
            const Letter& letter = block.letters[i];
            const Vector2 place = corner + letter.place + Vector2(start, 0);
            const Colour tint = ColourOf(letter, block, colour);
            const Rect box{place.x, place.y - letter.size * 0.2f, letter.advance, letter.size};
            using Kind = Letter::Kind;
            if (letter.kind == Kind::Icon)
                painter.DrawIcon(IconOf(block.text().stretches[letter.stretch].sprite), box, tint);
            else if (letter.kind == Kind::KeyCap) painter.DrawShape({box, letter.size * 0.2f}, tint);
            else if (letter.face) painter.DrawGlyph(*letter.face, letter.glyph, letter.size, place, tint);
        }
    }
}
