// How much of a star's disc is seen past the bodies before it: 1 in full light, 0 in their shadow.
#pragma once

#include "engine/math/Double3.h"

class Planet;
class Planetarium;

struct SunShare {
    static constexpr double grazing = 10;  // metres of a body's edge that hide nothing
    // From a place in the solar system. One body can be left out: its ground has a horizon of its own.
    static double At(const Planetarium& system, const Double3& place, const Planet* except = nullptr);
    // Of a disc, behind another one; radii and the way between their middles as angles.
    static double LeftOf(double disc, double cover, double between);
};
