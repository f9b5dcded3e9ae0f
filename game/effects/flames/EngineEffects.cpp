/*
 * Passes throttle and vacuum on to the flames and lets the glow follow the throttle slowly.
 */
#include "game/effects/flames/EngineEffects.h"

#include "engine/math/Motion.h"

void EngineEffects::ResetEffects() {
    heatGlow = 0;
    for (const Ref<FlameModule>& flame : flames)
        if (flame) flame->Clear();
}

void EngineEffects::UpdateEffects(const WorldLocation* location, float throttle, float vacuum, double seconds) {
    // From cold, throttle 0.5 is reached after 25 s; a full glow takes 200 s to fade at throttle
    // 0.
    heatGlow = float(MoveTowards(heatGlow, throttle, seconds / (throttle > 0 ? 50 : 200)));
    for (const Ref<FlameModule>& flame : flames)
        if (flame) flame->RunUpdate(location, throttle, vacuum);
}
