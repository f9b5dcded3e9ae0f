#include "engine/canvas/ImageElement.h"

#include "engine/scene/ComponentType.h"

DEFINE_FIELDS(Sprite, shape, radius, line, icon)
DEFINE_FIELDS(ImageElement, colour, sprite, fillDirection, fillAmount, fillStart, fillRange, showsBlur)
COMPONENT(ImageElement)
