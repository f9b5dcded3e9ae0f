/*
 * Builds the fuel model anew inside the same object, so pointers to it stay valid.
 */
#include "game/ships/parts/fuel/ResourceManager.h"

#include "game/ships/rockets/Rocket.h"

COMPONENT(ResourceManager)

void ResourceManager::BuildFlowModel(Rocket& rocket) {
    *liquidFuelFlowModel = FlowModel::Build(rocket.jointGroup, rocket.GetModules<FlowModule>());
}
