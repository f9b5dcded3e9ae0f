/*
 * Keeps only those log branches of a flight that something in the world still uses. OfFlight finds
 * the manager on the object of the simulation, or adds it there on first use, so it needs a
 * running world.
 */
#include "game/logbook/BranchManager.h"

#include "game/astronauts/Astronaut_EVA.h"
#include "game/logbook/FlightLogs.h"
#include "game/rockets/Rocket.h"
#include "game/world/WorldSimulation.h"

COMPONENT(BranchManager)

BranchManager& BranchManager::OfFlight() {
    SceneObject& world = WorldSimulation::main->object();
    BranchManager* manager = world.Get<BranchManager>();
    return manager ? *manager : world.Add<BranchManager>();
}

void BranchManager::ClearBranches() {
    std::vector<int> living;
    for (const Rocket* rocket : WorldSimulation::main->rockets())
        if (const auto* logs = rocket->object().Get<FlightLogs>()) living.push_back(logs->branch);
    // Rockets without logs are passed over above, but an astronaut must have its logs by now.
    for (const Astronaut_EVA* astronaut : WorldSimulation::main->astronauts())
        living.push_back(astronaut->flightLogs->branch);
    branches.KeepOnly(living);
}
