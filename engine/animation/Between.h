// Between two turns, at an even pace: thousands of them make a frame.
#pragma once

#include <algorithm>
#include <cmath>

#include "engine/math/Rotation.h"

// Along the arc on which the two numbers lie: -b is the same turn as b, the other way round.
inline Rotation Between(const Rotation& a, const Rotation& b, double part) {
    const double cosine = glm::dot(a, b);
    double first = 1 - part, second = part;
    if (cosine > 0) {  // a straight line, and a polynomial for its pace: at most 0.02° off
        const double bend = 1.0904 + cosine * (-3.2452 + cosine * (3.55645 - cosine * 1.43519)),
                     pace = 0.848013 + cosine * (-1.06021 + cosine * 0.215638), half = part - 0.5;
        second = part + part * half * (part - 1) * (bend * half * half + pace);
        first = 1 - second;
    } else {
        const double angle = std::acos(std::max(cosine, -0.9995));
        first = std::sin(first * angle);
        second = std::sin(second * angle);
    }
    const Rotation between = a * first + b * second;
    return between * (1 / std::sqrt(glm::dot(between, between)));
}

// Of the two numbers for one turn, the one on the side of the other turn
inline Rotation OnSideOf(const Rotation& other, const Rotation& turn) {
    return glm::dot(other, turn) < 0 ? -turn : turn;
}
