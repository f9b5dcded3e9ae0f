/*
 * Gives the suit the tolerance of the lowest heat class used here and destroys an overheated
 * astronaut at once, without the slow death of StartDeathAnimation.
 */
#include "game/ships/astronauts/AstronautHeat.h"

#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/parts/heat/HeatManager.h"

COMPONENT(AstronautHeat)

float AstronautHeat::HeatTolerance() const { return HeatManager::GetHeatTolerance(::HeatTolerance::Low); }

void AstronautHeat::OnOverheat(bool) {
    if (astronaut) EVASpawner::DestroyAstronaut(*astronaut, true);
}
