/*
 * Fires, divides and joins the stages of a flying ship. Firing works from the end of the list, so
 * merged stages, which are appended, go first. partToGroup leads from a part to its group and has
 * to change together with the list, whichever method does it.
 */
#include "game/ships/rockets/RocketStaging.h"

#include "game/ships/parts/Part.h"
#include "game/ships/staging/StagingOps.h"

COMPONENT(RocketStaging)

void RocketStaging::TriggerStage() {
    if (data.stages.empty()) return;
    // A copy, as the element itself dies with pop_back.
    const auto stage = data.stages.back();
    data.stages.pop_back();
    std::vector<std::vector<Ref<Part>>> groups;  // firing one may destroy others
    for (const auto& group : stage->groups) {
        groups.emplace_back(group->parts.begin(), group->parts.end());
        for (Part* part : group->parts) data.partToGroup.erase(part);  // its stage goes
    }
    for (const auto& group : groups) {
        std::vector<Part*> present;
        for (const Ref<Part>& part : group)
            if (part && !part->IsMarked()) present.push_back(part.get());
        Part::ActivateParts(present);
    }
}

StagingData RocketStaging::Split(const std::vector<Part*>& parts) {
    StagingData separated;
    for (const auto& stage : data.stages) {
        std::vector<std::vector<Part*>> groups;
        for (const auto& group : stage->groups) {
            std::vector<Part*> members;
            for (Part* part : group->parts)
                if (std::find(parts.begin(), parts.end(), part) != parts.end()) members.push_back(part);
            if (!members.empty()) groups.push_back(std::move(members));
        }
        // With stages {A, B} and {C}, splitting off B and C gives {B} and {C}; a stage that sends
        // nobody is dropped.
        if (groups.empty()) continue;
        Stage& made = StagingOps::InsertStage(separated, int(separated.stages.size()));
        for (auto& group : groups) StagingOps::AddPartGroup(separated, made, nullptr, std::move(group));
    }
    // Goes over the new map, as RemovePart changes data.
    for (const auto& [part, group] : separated.partToGroup) StagingOps::RemovePart(data, *part, true);
    return separated;
}

void RocketStaging::Merge(const StagingData& other) {
    for (const auto& stage : other.stages) {
        // The argument must not be this ship's own data, or the loop would run over a vector that
        // grows.
        data.stages.push_back(stage);
        for (const auto& group : stage->groups)
            for (Part* part : group->parts) data.partToGroup[part] = group;
    }
}

void RocketStaging::RemovePart(Part& part) { StagingOps::RemovePart(data, part, true); }
