// Works out the mass of a tank, a booster or a plain part from its size, so that a family scales alike.
// Its result always wins over the template's value.
#pragma once

#include <limits>

#include "engine/fields/Names.h"
#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

enum class MassTarget { ResourceModule_WetMass, BoosterModule_WetMass, Part_Mass };
NAMED_VALUES(MassTarget, ResourceModule_WetMass, BoosterModule_WetMass, Part_Mass)

class MassCalculator final : public Component, public IInitializePartModule, public I_HasPart {
public:
    static constexpr float notSet = std::numeric_limits<float>::quiet_NaN();

    float widthRadius = notSet, height = notSet;
    bool differentTopWidthRadius = false;
    float topWidthRadius = notSet;
    float massMultiplier = 1;
    MassTarget outputTarget = MassTarget::ResourceModule_WetMass;
    bool setThrust = false;         // of a booster, too
    float thrustToWeightRatio = 1;  // tonnes-force for each tonne
    float partDensity = 0.1f;       // for Part_Mass

    void Calculate();
    void Initialize() override { Calculate(); }
    int InitializePriority() const override { return 10; }  // before what it measures

    FIELDS(MassCalculator, widthRadius, height, differentTopWidthRadius, topWidthRadius, massMultiplier, outputTarget,
           setThrust, thrustToWeightRatio, partDensity)

private:
    float SizeValue() const;
};
