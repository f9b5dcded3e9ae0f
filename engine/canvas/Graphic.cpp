#include "engine/canvas/Graphic.h"

#include "engine/canvas/RectTransform.h"

RectTransform& Graphic::rect() const { return *object().Get<RectTransform>(); }
