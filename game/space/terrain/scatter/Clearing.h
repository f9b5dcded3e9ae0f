// What plants don't hide: those that stand between it and the eye fade.
#pragma once

#include "engine/math/Double3.h"

struct Clearing {
    Double3 middle;     // in the scene
    double radius = 0;  // metres
    float open = 0;     // 1: nothing is left of them

    static Clearing now;
};
inline Clearing Clearing::now;
