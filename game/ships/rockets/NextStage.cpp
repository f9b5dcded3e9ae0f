// What the next stages do, before any of them is fired: which engines a burn can reckon with, and which stay behind.
#include <algorithm>

#include "game/ships/parts/Part.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/Thrust.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketStaging.h"

namespace {
std::vector<Part*> PartsOf(const Stage& stage) {
    std::vector<Part*> parts;
    for (const auto& group : stage.groups) parts.insert(parts.end(), group->parts.begin(), group->parts.end());
    return parts;
}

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
}

double Rocket::NextStageAcceleration() const {
    JointGroup left;
    left.parts = jointGroup.parts;
    left.joints = jointGroup.joints;
    const auto& stages = staging->data.stages;
    for (auto stage = stages.rbegin(); stage != stages.rend(); ++stage) {
        const std::vector<Part*> used = PartsOf(**stage);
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

bool RocketStaging::WouldLeaveAllEngines() const {
    const Rocket& rocket = *object().Get<Rocket>();
    if (data.stages.empty() || ThrustOf(rocket.jointGroup.parts) <= 0) return false;
    JointGroup left;
    left.parts = rocket.jointGroup.parts;
    left.joints = rocket.jointGroup.joints;
    for (const Part* part : PartsOf(*data.stages.back())) Separate(left, *part);
    const Part* pilots = rocket.GetControlTransform()->GetAbove<Part>(true);
    const auto groups = left.GetConnectedGroups();
    const auto own = std::ranges::find_if(
        groups, [&](const JointGroup& group) { return std::ranges::find(group.parts, pilots) != group.parts.end(); });
    return own != groups.end() && ThrustOf(own->parts) <= 0;
}
