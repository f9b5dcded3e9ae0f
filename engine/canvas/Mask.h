// Clips what is below it to its own rectangle, with round corners if it has a radius. Disabled, it clips nothing.
#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/math/Double3.h"

class Mask : public CanvasPart {
public:
    static const FieldList& Fields();
    // Canvas units
    float radius = 0;
    float sides = 0;  // that still show at its left and right, for what stands beside a list
    bool Contains(Vector2 screenPoint) const;

    // Whether a mask on the element or above it clips the point away.
    static bool Hides(const SceneObject& element, Vector2 screenPoint);
};
