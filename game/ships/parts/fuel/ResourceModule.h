// A fuel tank. Its part weighs what is in it. Tonnes.
#pragma once

#include <limits>

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/fuel/ResourceType.h"

class ResourceModule final : public Component,
                             public I_PartVariables,
                             public IInitializePartModule,
                             public I_HasPart,
                             public I_PartMenu_Multiples<ResourceModule> {
public:
    ResourceType resourceType = ResourceType::Liquid_Fuel;
    // NaN carries on into every mass worked out from it, so a tank without a set mass can't pass
    // for one of some real weight.
    float fullWetMass = std::numeric_limits<float>::quiet_NaN();
    float dryMassPercent = 0.1f;  // share of fullWetMass that is the empty tank
    // To be changed through SetResourcePercent: a bare write leaves the part's mass and density as
    // they were until the next ApplyMass.
    double resourcePercent = 1;   // 0 empty, 1 full

    // The fuel alone: 10 t full with a dry share of 0.1 holds 9 t.
    double MaxResourceAmount() const { return double(fullWetMass) * (1 - dryMassPercent); }
    void SetResourcePercent(double percent);
    void ApplyMass();

    // Only the fill is saved, so mass and density have to be worked out from it here.
    void Initialize() override { ApplyMass(); }
    int InitializePriority() const override { return 9; }

    SavedValues Saved() override;

    int MenuPriority() const override { return -40; }
    void Draw(const std::vector<ResourceModule*>& tanks, PartMenu& menu) override;

    FIELDS(ResourceModule, resourceType, fullWetMass, dryMassPercent, resourcePercent)
};
