/*
 * Turns the share of a resource that is left into the part's mass and density, and saves that
 * share.
 */
#include "game/parts/fuel/ResourceModule.h"

#include <algorithm>

#include "game/parts/Part.h"
#include "game/parts/SavedNumber.h"

COMPONENT(ResourceModule)

void ResourceModule::SetResourcePercent(double percent) {
    resourcePercent = percent;
    ApplyMass();
}

void ResourceModule::ApplyMass() {
    // With fullWetMass 10, dryMassPercent 0.1 and half the resource left, dry is 1 and the mass 1
    // + 9 * 0.5 = 5.5.
    const double dry = double(fullWetMass) * dryMassPercent;
    part->mass = float(dry + (fullWetMass - dry) * std::clamp(resourcePercent, 0.0, 1.0));
    part->density = float(resourcePercent * 0.75 + 0.2);
}

std::vector<std::string> ResourceModule::Values() const { return {SavedNumber(resourcePercent)}; }
void ResourceModule::SetValues(const std::vector<std::string>& values) { ReadSavedShare(values, 0, resourcePercent); }
