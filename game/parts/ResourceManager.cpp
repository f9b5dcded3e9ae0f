/*
 * Rebuilds the liquid fuel flow from the rocket's joints and flow modules, overwriting the
 * existing model in place.
 */
#include "game/parts/ResourceManager.h"

#include "game/world/Rocket.h"

COMPONENT(ResourceManager)

void ResourceManager::BuildFlowModel(Rocket& rocket) {
    *liquidFuelFlowModel = FlowModel::Build(rocket.jointGroup, rocket.GetModules<FlowModule>());
}
