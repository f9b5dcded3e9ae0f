// One step of a spring that never swings past its goal.
#pragma once

#include <algorithm>

inline float Damp(float at, float goal, float& velocity, float time, float seconds) {
    const float omega = 2 / std::max(time, 0.0001f), x = omega * seconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float away = at - goal, push = (velocity + omega * away) * seconds;
    velocity = (velocity - omega * push) * decay;
    const float next = goal + (away + push) * decay;
    if ((next - goal) * away > 0) return next;
    velocity = 0;
    return goal;
}
