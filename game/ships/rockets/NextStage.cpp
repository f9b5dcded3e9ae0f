// What the next stages do, before any of them is fired: which engines a burn can reckon with, and which stay behind.
#include <algorithm>

#include "game/ships/parts/Part.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/RcsModule.h"
#include "game/ships/parts/engines/Thrust.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "game/ships/rockets/ControlModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/TimewarpManager.h"

namespace {
void Separate(JointGroup& rocket, const Part& part) {
    for (const DetachModule* separator : part.GetModules<DetachModule>())
        std::erase_if(rocket.joints, [&](const Joint& joint) {
            return (joint.a == &part || joint.b == &part) && joint.GetMagnet(part) == separator->magnetRef;
        });
}

// Tonnes-force; boosters count where no liquid engine does.
double ThrustOf(const std::vector<Part*>& parts) {
    double liquid = 0, solid = 0;
    for (const Part* part : parts) {
        for (const EngineModule* engine : part->GetModules<EngineModule>())
            liquid += engine->thrust * engine->throttleLimit;
        for (const BoosterModule* booster : part->GetModules<BoosterModule>())
            if (booster->fuelPercent > 0) solid += booster->thrust;
    }
    return liquid > 0 ? liquid : solid;
}

bool HasFuel(const std::vector<Part*>& parts, ResourceType type) {
    const auto isFuel = [&](const ResourceModule* tank) {
        return tank->resourceType == type && tank->resourcePercent > 0;
    };
    return std::ranges::any_of(
        parts, [&](const Part* part) { return std::ranges::any_of(part->GetModules<ResourceModule>(), isFuel); });
}

bool HasEngines(const std::vector<Part*>& parts) {
    const bool hasFuel = HasFuel(parts, ResourceType::Liquid_Fuel);
    return std::ranges::any_of(parts, [&](const Part* part) {
        const BoosterModule* booster = part->GetModule<BoosterModule>();
        return (hasFuel && part->GetModule<EngineModule>()) || (booster && booster->fuelPercent > 0);
    });
}

bool HasThrusters(const std::vector<Part*>& parts) {
    return std::ranges::any_of(parts, [](const Part* part) { return part->GetModule<RcsModule>(); }) &&
           HasFuel(parts, ResourceType::RCS_Fuel);
}

// Whoever came over from it may go home in it.
bool HasCabin(const std::vector<Part*>& parts) {
    return std::ranges::any_of(parts, [](const Part* part) { return part->GetModule<CrewModule>(); });
}

// Somebody sits there, or it is what the player flies from, or flew from before he docked.
bool HasPilot(const std::vector<Part*>& parts) {
    return std::ranges::any_of(parts, [](const Part* part) {
        const auto isChosen = [](const ControlModule* one) {
            return one->controlFromHere || one->controlledFromHereBeforeDocking;
        };
        return std::ranges::any_of(part->GetModules<CrewModule>(), &CrewModule::HasCrew) ||
               std::ranges::any_of(part->GetModules<ControlModule>(), isChosen);
    });
}
}

double Rocket::NextStageAcceleration() const {
    JointGroup left;
    left.parts = jointGroup.parts;
    left.joints = jointGroup.joints;
    const auto& stages = staging->data.stages;
    for (auto stage = stages.rbegin(); stage != stages.rend(); ++stage) {
        const std::vector<Part*> used = (*stage)->parts();
        for (const Part* part : used) Separate(left, *part);
        if (ThrustOf(used) <= 0) continue;
        double best = 0;
        for (const JointGroup& group : left.GetConnectedGroups()) {
            double mass = 0;
            std::vector<Part*> lit;
            for (Part* part : group.parts) {
                mass += part->mass;
                if (std::ranges::find(used, part) != used.end()) lit.push_back(part);
            }
            if (mass > 0) best = std::max(best, ThrustOf(lit) * kilonewtonsPerTonneForce / mass);
        }
        return best;
    }
    return 0;
}

// The key that began the flight may leave a capsule on another world, on its way down to one, or on a way that stays
// up. Of docked ships, each needs engines of its own, and has them in its stages.
bool RocketStaging::WouldStrandItsCrew() const {
    Rocket& rocket = *object().Get<Rocket>();
    const Planet* end = rocket.GetTrajectory().ComesDownOn(TimewarpManager::WorldTime());
    if (data.stages.empty() || end == Planetarium::main->originPlanet) return false;
    if (rocket.worth() != Rocket::Worth::Crewed && !(end && rocket.IsTouching())) return false;

    // Thrusters lead home from an orbit, but land nobody.
    const auto canPush = [&](const JointGroup& group) {
        return HasEngines(group.parts) || (!end && HasThrusters(group.parts));
    };
    auto ships = rocket.jointGroup.GetDockedShips();
    const auto isLost = [&, isDocked = ships.size() > 1](const JointGroup& piece) {
        return (HasPilot(piece.parts) || (isDocked && HasCabin(piece.parts))) && !canPush(piece);
    };
    if (ships.size() > 1) ships.push_back(rocket.jointGroup);
    return std::ranges::any_of(ships, [&](JointGroup& ship) {
        if (!canPush(ship)) return false;
        for (const Part* part : data.stages.back()->parts()) Separate(ship, *part);
        return std::ranges::any_of(ship.GetConnectedGroups(), isLost);
    });
}
