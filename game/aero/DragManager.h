// How much the air holds a rocket back, for a flow from any side. First form: not at all.
#pragma once

#include "engine/math/Double3.h"

class Rocket;

struct DragManager {
    struct Drag {
        float area = 0;
        Double3 centreOfPressure;
    };
    static void OnSetParts(Rocket&) {}
    static Drag GetDrag(const Rocket&, const Vector3& /*flow*/) { return {}; }
};
