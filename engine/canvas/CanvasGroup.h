// The opacity of a whole group: multiplies that of everything in it.
#pragma once

#include "engine/canvas/CanvasPart.h"

class CanvasGroup : public CanvasPart {
public:
    static const FieldList& Fields();
    float opacity = 1;
};
