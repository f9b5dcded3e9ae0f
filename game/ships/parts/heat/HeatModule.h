// A piece of a part that heats up on its own, such as the face of a shield. When it gives way, the part does.
#pragma once

#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/heat/HeatHolder.h"

class HeatModule final : public HeatHolder, public I_PartVariables, public I_HasPart {
public:
    ::HeatTolerance heatTolerance = ::HeatTolerance::Mid;
    bool isHeatShield = false;

    bool IsHeatShield() const override { return isHeatShield; }
    float HeatTolerance() const override;
    void OnOverheat(bool detachFirst) override;

    SavedValues Saved() override;
    void SetValues(const Texts& texts) override;

    FIELDS(HeatModule, heatTolerance, isHeatShield)
};
