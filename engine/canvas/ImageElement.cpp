/*
 * Turns an image's fields into one call of the Painter: an icon, a round shape or an arc.
 * TakeChanges compares the fields with a stored copy to tell whether painting is due.
 */
#include "engine/canvas/ImageElement.h"

#include <algorithm>

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/drawing/Painter.h"

DEFINE_FIELDS(Sprite, shape, radius, line, icon)
DEFINE_FIELDS(ImageElement, colour, sprite, texture, material, fillDirection, fillAmount, fillStart, fillRange,
              showsBlur)
COMPONENT(ImageElement)

bool ImageElement::TakeChanges() {
    // std::tie only refers to the fields, so nothing is copied unless something changed. The
    // static blurs is among them: switching it shows up as a change in the elements.
    const auto now =
        std::tie(colour, sprite, texture, material, fillDirection, fillAmount, fillStart, fillRange, showsBlur, blurs);
    if (painted == now) return false;
    painted = now;
    return true;
}

void ImageElement::Paint(Painter& painter) const {
    const Rect place = rect().rect();
    const float amount = std::clamp(fillAmount, 0.0f, 1.0f);
    if (place.width <= 0 || place.height <= 0 || amount == 0) return;

    ShownPart part;
    // An amount of 0.25 shows x from 0 to 0.25 for Right, and from 0.75 to 1 for Left.
    if (fillDirection == Fill::Right) part.to.x = amount;
    if (fillDirection == Fill::Left) part.from.x = 1 - amount;
    if (fillDirection == Fill::Up) part.to.y = amount;
    if (fillDirection == Fill::Down) part.from.y = 1 - amount;
    if (sprite.shape == Sprite::Shape::Icon) return painter.DrawIcon(sprite.icon, place, colour, part);
    Colour seen = colour;
    // Without blur the colour becomes denser: an alpha of 0.4 turns into 1 - 0.6 * 0.45 = 0.73.
    if (showsBlur && !blurs) seen.a = 1 - (1 - seen.a) * 0.45f;

    using Surface = RoundShape::Surface;
    const Surface surface = texture ? Surface::Textured : WantsBlur() ? Surface::Blurred : Surface::Plain;
    const RoundShape shape{place, sprite.radius, sprite.shape == Sprite::Shape::Ring ? sprite.line : 0, surface};
    // The comparison relies on the four straight directions standing before Clockwise in the enum.
    if (fillDirection < Fill::Clockwise || amount == 1) return painter.DrawShape(shape, seen, part);
    const float range = fillRange * amount;
    // Anticlockwise, the arc ends at fillStart: with a start of 90 and a range of 90 it is drawn
    // from 0 to 90.
    painter.DrawArc(shape, seen, fillDirection == Fill::Clockwise ? fillStart : fillStart - range, range);
}
