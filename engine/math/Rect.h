// An upright rectangle: its lower left corner and its size. In local units or pixels, y up.
#pragma once

#include "engine/math/Double3.h"

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    float right() const { return x + width; }
    float top() const { return y + height; }
    Vector2 size() const { return {width, height}; }
    Vector2 centre() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vector2 point) const { return x <= point.x && point.x < right() && y <= point.y && point.y < top(); }
    bool Encloses(const Rect& other) const {
        return x <= other.x && other.right() <= right() && y <= other.y && other.top() <= top();
    }
    bool operator==(const Rect&) const = default;
};
