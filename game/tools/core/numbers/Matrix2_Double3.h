// The plane of an orbit: two axes in space, at right angles and of length 1.
#pragma once

#include "engine/math/Double3.h"

struct Matrix2_Double3 {
    Double3 x, z;

    Double3 Up() const { return Double3::Cross(x, z); }
    Double3 LocalToWorld(double a, double b) const { return x * a + z * b; }
};
