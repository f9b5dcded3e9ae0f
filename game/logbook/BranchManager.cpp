#include "game/logbook/BranchManager.h"

#include "game/logbook/FlightLogs.h"
#include "game/rockets/Rocket.h"
#include "game/world/WorldSimulation.h"

COMPONENT(BranchManager)

BranchManager& BranchManager::OfFlight() {
    SceneObject& world = WorldSimulation::main->object();
    BranchManager* manager = world.Get<BranchManager>();
    return manager ? *manager : world.Add<BranchManager>();
}

// Astronauts outside join here.
void BranchManager::ClearBranches() {
    std::vector<int> living;
    for (const Rocket* rocket : WorldSimulation::main->rockets())
        if (const auto* logs = rocket->object().Get<FlightLogs>()) living.push_back(logs->branch);
    branches.KeepOnly(living);
}
