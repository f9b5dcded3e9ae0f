#include "engine/canvas/TextElement.h"

#include "engine/canvas/MarkedText.h"
#include "engine/scene/ComponentType.h"

DEFINE_FIELDS(TextElement, colour, text, font, size, align, lines, wrap, endInDots)
COMPONENT(TextElement)

std::string TextElement::PlainText() const { return MarkedText::Parse(text, size).plain; }
