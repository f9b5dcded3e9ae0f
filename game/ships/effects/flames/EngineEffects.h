// What an engine shows of its fire: its flames, and the glow that its nozzle keeps.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/ships/effects/flames/FlameModule.h"

class Renderer;

struct EngineHeatGlow {
    Ref<Renderer> mesh;
    int materialIndex = 0;
    float intensity = 1;

    static const FieldList& Fields();
};

class EngineEffects {
public:
    std::vector<Ref<FlameModule>> flames;
    std::vector<EngineHeatGlow> heatGlows;
    float heatGlow = 0;  // 0 cold, 1 after 50 s at full throttle; saved by the engine

    void Initialize();    // out, and as hot as it was saved
    void ResetEffects();  // cold and out
    void UpdateEffects(const WorldLocation* location, float throttle, float vacuum, double seconds);

    static const FieldList& Fields();

private:
    void PutOut();
    void ApplyHeatGlows(float throttle);
    bool burns = false;
    float shownHeat = 0, shownThrottle = 0;
};
