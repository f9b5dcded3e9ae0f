// Clips what is below it to its own rectangle, with round corners if it has a radius. Disabled, it clips nothing.
#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/math/Double3.h"

class Mask : public CanvasPart {
public:
    static const FieldList& Fields();
    float radius = 0;  // canvas units
    bool Contains(Vector2 screenPoint) const;

    // Whether a mask on the element or above it clips the point away.
    static bool Hides(const SceneObject& element, Vector2 screenPoint);
};
