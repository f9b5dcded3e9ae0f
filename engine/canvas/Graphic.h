// Anything drawn in a rectangle of the interface. Set the fields whenever you like: equal values cost nothing.
#pragma once

#include <optional>

#include "engine/canvas/CanvasPart.h"
#include "engine/graphics/Colour.h"

class RectTransform;

class Graphic : public CanvasPart {
public:
    static const FieldList& Fields();
    Colour colour;  // tints the picture

    RectTransform& rect() const;

    // What it would like to measure, in canvas units: across is 0, up is 1. None: any size will do.
    virtual std::optional<float> PreferredSize(int) const { return {}; }
    virtual bool CanShrink() const { return false; }
};
