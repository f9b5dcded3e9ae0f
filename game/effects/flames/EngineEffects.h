// What an engine shows of its fire: its flames, and the glow that its nozzle keeps.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/effects/flames/FlameModule.h"

class EngineEffects {
public:
    std::vector<Ref<FlameModule>> flames;
    float heatGlow = 0;  // 0 cold, 1 after 50 s at full throttle; saved by the engine

    void Initialize() { ResetEffects(); }
    void ResetEffects();  // cold and out
    void UpdateEffects(const WorldLocation* location, float throttle, float vacuum, double seconds);

    FIELDS(EngineEffects, flames)
};
