// Joined tanks of one kind that share their fuel as one pool. Tonnes.
#pragma once

#include <vector>

#include "game/ships/parts/fuel/ResourceType.h"

class ResourceModule;

class ResourceGroup {
public:
    std::vector<ResourceModule*> tanks;
    ResourceType resourceType = ResourceType::Liquid_Fuel;

    // As of the last Refresh
    double capacity = 0, amount = 0;
    // Within one physics step: wanted by all consumers, and what the group can give
    double demand = 0, supply = 0;

    void Refresh();
    void TakeResource(double wanted);  // each tank gives by its contents
    void PutResource(double offered);  // each tank takes by its free space
};
