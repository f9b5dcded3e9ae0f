#include "engine/canvas/TextElement.h"

#include "engine/canvas/RectTransform.h"
#include "engine/text/Fonts.h"

DEFINE_FIELDS(TextElement, colour, text, font, size, align, lines, wrap, endInDots)
COMPONENT(TextElement)

void TextElement::Shape() const {
    if (made.text == text && made.font == font && made.size == size) return;
    made = {text, font, size, 0, false, false};
    block.Set(text, Fonts::Find(font), size);
}

void TextElement::Break(float width) const {
    Shape();
    if (!wrap && !endInDots) width = 0;
    if (made.width == width && made.wrap == wrap && made.dots == endInDots) return;
    made.width = width;
    made.wrap = wrap;
    made.dots = endInDots;
    block.Break(width, wrap, endInDots);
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
    Break(rect().width());
    return block;
}

Vector2 TextElement::CornerOfBlock() const {
    const Rect frame = rect().rect();
    const float spare = frame.height - Block().height();
    const float above = lines == Lines::Top ? 0 : lines == Lines::Middle ? spare / 2 : spare;
    return {frame.x, frame.top() - above};
}
