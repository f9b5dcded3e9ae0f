// The shape of craters, wherever there are any.
#pragma once

#include <cmath>

#include "game/space/terrain/baking/Noise.h"

inline constexpr double craterReach = 2.6;  // radii, up to where its rim runs out

// Height in depths, at a distance in radii. The width in km counts: wide ones have a flat floor, some also a peak.
// Age from 0 to 1 wears them down.
inline double CraterShape(double t, double width, double age) {
    double shape = 0;
    if (t >= craterReach) return 0;
    if (t > 1) shape = 0.22 * std::pow((craterReach - t) / 1.6, 3);
    else if (width > 0.9) shape = -1 + 1.22 * SmoothStep(0.6, 1, t);
    else shape = -1 + 1.22 * t * t * (0.55 + 0.45 * t * t);
    if (width > 1.2 && width < 9) shape += 0.28 * std::exp(-40 * t * t);
    const double worn = std::clamp(1.3 * age - 0.35, 0.0, 0.9);
    return worn > 0 ? Mix(shape, -0.85 * std::exp(-2.6 * t * t), worn) : shape;
}
