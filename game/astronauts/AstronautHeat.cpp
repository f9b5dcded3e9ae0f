/*
 * Gives astronauts the low heat tolerance and passes one that overheats to EVASpawner as died, if
 * there is one.
 */
#include "game/astronauts/AstronautHeat.h"

#include "game/astronauts/Astronaut_EVA.h"
#include "game/astronauts/EVASpawner.h"
#include "game/parts/heat/HeatManager.h"

COMPONENT(AstronautHeat)

float AstronautHeat::HeatTolerance() const { return HeatManager::GetHeatTolerance(::HeatTolerance::Low); }

void AstronautHeat::OnOverheat(bool) {
    if (astronaut) EVASpawner::DestroyAstronaut(*astronaut, true);
}
