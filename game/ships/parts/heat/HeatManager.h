// Keeps a rocket's warm parts and modules: the air heats them, time cools them. Degrees.
#pragma once

#include "game/ships/parts/heat/HeatHolder.h"

class Part;

class HeatManager : public Component {
public:
    static float GetHeatTolerance(HeatTolerance level);

    void OnSetParts(const std::vector<Part*>& parts);  // whenever the rocket's parts change

    // Once in a physics step: first heat what the hot air met, then cool the rest.
    void ApplyHeat(HeatHolder& holder, float outsideTemperature, int stepIndex);
    void DissipateHeat(int stepIndex);

    const std::vector<Ref<HeatHolder>>& warm() const { return tracked; }

private:
    std::vector<Ref<HeatHolder>> tracked;
};
