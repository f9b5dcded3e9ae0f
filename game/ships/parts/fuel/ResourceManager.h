// The fuel side of a rocket.
#pragma once

#include <memory>

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/fuel/FlowModel.h"

class ResourceManager : public Component {
public:
    // For all kinds of fuel, whatever its name says. Empty until the rocket has its first parts.
    std::unique_ptr<FlowModel> liquidFuelFlowModel = std::make_unique<FlowModel>();

    void BuildFlowModel(Rocket& rocket);  // a fuel transfer ends with the old model
    void RunFlow(const std::vector<EngineModule*>& engines, const std::vector<JetEngineModule*>& jetEngines,
                 const std::vector<RcsModule*>& thrusters) {
        liquidFuelFlowModel->RunFlow(engines, jetEngines, thrusters);
    }
};
