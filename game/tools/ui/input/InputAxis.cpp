/*
 * Merges sources at each UpdateValue: an axis adds them up, a key combines each flag by "or".
 */
#include "game/tools/ui/input/InputAxis.h"

#include <algorithm>

void InputAxis::UpdateValue() {
    float sum = 0;
    for (const auto& source : sources) sum += source();
    // Two sources at 0.8 give 1, not 1.6.
    value = std::clamp(sum, -1.0f, 1.0f);
}

void KeyInput::UpdateValue() {
    State any;
    for (const auto& source : sources) {
        const State one = source();
        any = {any.down || one.down, any.up || one.up, any.held || one.held};
    }
    down = any.down;
    up = any.up;
    held = any.held;
}
