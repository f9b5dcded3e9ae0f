// A half line: where it starts and which way it goes.
#pragma once

#include "engine/math/Double3.h"

struct Ray {
    Double3 origin, direction;  // of length 1
    Double3 At(double distance) const { return origin + direction * distance; }
};
