/*
 * Keeps one holder of branches on the world's own object, added when first asked for, and prunes
 * it to what the bodies in the world still need.
 */
#include "game/ships/logbook/BranchManager.h"

#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/space/world/ObjectPhysics.h"

COMPONENT(BranchManager)

BranchManager& BranchManager::OfFlight() {
    SceneObject& world = WorldSimulation::main->object();
    BranchManager* manager = world.Get<BranchManager>();
    return manager ? *manager : world.Add<BranchManager>();
}

void BranchManager::ClearBranches() {
    std::vector<int> living;
    // Bodies without logs keep no branch alive.
    for (const ObjectPhysics* body : WorldSimulation::main->physicsObjects())
        if (const auto* logs = body->object().Get<FlightLogs>()) living.push_back(logs->branch);
    branches.KeepOnly(living);
}
