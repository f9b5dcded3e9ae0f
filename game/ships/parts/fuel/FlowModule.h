// Burns fuel from tanks elsewhere in the rocket, for the engine or the thrusters on its part. Tonnes per second.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/fuel/ResourceType.h"

enum class ConsumptionType {
    ConnectedGroup,  // only from the groups of tanks that touch the part
    Global,          // from all tanks of the kind in the rocket
};
NAMED_VALUES(ConsumptionType, ConnectedGroup, Global)

class FlowModule final : public Component, public I_HasPart {
public:
    ResourceType resourceType = ResourceType::Liquid_Fuel;
    ConsumptionType consumptionType = ConsumptionType::ConnectedGroup;

    float maxConsumptionRate = 0;  // at full throttle
    double consumptionRate = 0;    // wanted now

    // What the last physics step brought
    bool hasResource = false;
    double flowPercentage = 0;  // share of the demand that was met, 0 to 1

    FIELDS(FlowModule, resourceType, consumptionType)
};
