// How hot an astronaut's suit is. It bears little: whoever overheats dies.
#pragma once

#include "game/ships/parts/heat/HeatHolder.h"

class Astronaut_EVA;

class AstronautHeat final : public HeatHolder {
public:
    Ref<Astronaut_EVA> astronaut;

    bool IsHeatShield() const override { return false; }
    float HeatTolerance() const override;
    void OnOverheat(bool detachFirst) override;
};
