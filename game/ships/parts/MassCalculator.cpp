/*
 * Turns the size of a part into its mass, or into the full mass of its first booster or tank, as
 * outputTarget says. The part pointer must be set before Calculate runs.
 */
#include "game/ships/parts/MassCalculator.h"

#include "game/ships/parts/Part.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/fuel/ResourceModule.h"

COMPONENT(MassCalculator)

// The volume of a cylinder or a cut cone, without its pi.
float MassCalculator::SizeValue() const {
    // Height 3 with radius 1 gives 3 straight up, and 1 when the top radius is 0.
    const float r = widthRadius, top = differentTopWidthRadius ? topWidthRadius : widthRadius;
    return height * (r * top + r * r + top * top) / 3 * massMultiplier;
}

void MassCalculator::Calculate() {
    const float size = SizeValue();
    if (outputTarget == MassTarget::Part_Mass) part->mass = size * partDensity;
    if (BoosterModule* booster = part->GetModule<BoosterModule>();
        booster && outputTarget == MassTarget::BoosterModule_WetMass) {
        booster->fullWetMass = size * 10;
        // Thrust follows from the wet mass, so that has to be written first.
        if (setThrust) booster->thrust = booster->fullWetMass * thrustToWeightRatio;
        booster->ApplyMass();
    }
    if (ResourceModule* tank = part->GetModule<ResourceModule>();
        tank && outputTarget == MassTarget::ResourceModule_WetMass) {
        tank->fullWetMass = size * 5;
        tank->ApplyMass();
    }
}
