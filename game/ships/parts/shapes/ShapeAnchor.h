// A handle by which the player pulls a part into shape. Places and directions count in the scene.
#pragma once

#include <functional>
#include <vector>

#include "engine/math/Double3.h"

class Part;

struct ShapeAnchor {
    std::function<Double3()> getPosition;
    std::function<Double3()> getDirection;     // the way that makes the part larger
    std::function<bool()> isEnabled;           // whether the handle shows
    std::function<void(Part&, float)> onDrag;  // one step, also for each symmetric twin
};

class I_ShapeAnchors {
public:
    virtual std::vector<ShapeAnchor> GetShapeAnchors() = 0;

protected:
    ~I_ShapeAnchors() = default;
};
