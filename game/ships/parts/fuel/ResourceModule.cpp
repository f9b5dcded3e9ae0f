/*
 * Turns a tank's fill into its part's mass and density, and saves the fill.
 */
#include "game/ships/parts/fuel/ResourceModule.h"

#include <algorithm>

#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"

COMPONENT(ResourceModule)

void ResourceModule::SetResourcePercent(double percent) {
    resourcePercent = percent;
    ApplyMass();
}

void ResourceModule::ApplyMass() {
    // With 10 t full and a dry share of 0.1, a half filled tank weighs 1 + 9 * 0.5 = 5.5 t.
    const double dry = double(fullWetMass) * dryMassPercent;
    part->mass = float(dry + (fullWetMass - dry) * std::clamp(resourcePercent, 0.0, 1.0));
    part->density = float(resourcePercent * 0.75 + 0.2);
}

SavedValues ResourceModule::Saved() { return {SavedShare("resource_percent", resourcePercent)}; }
