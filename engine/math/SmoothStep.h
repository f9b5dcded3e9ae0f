// From 0 to 1 without a corner at either end.
#pragma once

#include <algorithm>

inline double SmoothStep(double part) {
    part = std::clamp(part, 0.0, 1.0);
    return part * part * (3 - 2 * part);
}
// 0 at `from`, 1 at `to`, which may lie below it
inline double SmoothStep(double from, double to, double value) { return SmoothStep((value - from) / (to - from)); }
