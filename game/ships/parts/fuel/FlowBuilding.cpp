// How the structure of a rocket says who burns from which tanks.
#include <algorithm>

#include "game/ships/parts/Part.h"
#include "game/ships/parts/fuel/FlowModel.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/rockets/JointGroup.h"

// Tanks are grouped first, because Link looks them up in the finished groups. A tank that an
// earlier search already took starts no group of its own. The last Refresh gives the groups their
// amounts before any step has run.
FlowModel FlowModel::Build(const JointGroup& jointGroup, const std::vector<FlowModule*>& consumers) {
    FlowModel model;
    for (Part* part : jointGroup.parts)
        for (const ResourceModule* tank : part->GetModules<ResourceModule>())
            if (!model.GroupOf(*tank)) model.AddGroup(*part, tank->resourceType, jointGroup);
    for (FlowModule* consumer : consumers) model.Link(*consumer, jointGroup);
    model.Refresh();
    return model;
}

// Goes on through every joint for as long as the next part holds the same fuel.
void FlowModel::AddGroup(Part& first, ResourceType fuel, const JointGroup& jointGroup) {
    // A deque keeps its elements in place as it grows at the end, so the pointers in groupOfTank
    // and sources stay valid; a vector would break them.
    ResourceGroup& group = all.emplace_back();
    group.resourceType = fuel;
    std::vector<Part*> open = {&first};
    while (!open.empty()) {
        Part& part = *open.back();
        open.pop_back();
        const std::size_t before = group.tanks.size();
        for (ResourceModule* tank : part.GetModules<ResourceModule>())
            if (tank->resourceType == fuel && groupOfTank.emplace(tank, &group).second) group.tanks.push_back(tank);
        // A part that adds no tank either lacks this fuel or was visited before. Stopping here
        // bounds the group and ends the search where joints form a loop.
        if (group.tanks.size() == before) continue;
        for (const Joint& joint : jointGroup.GetJoints(part)) open.push_back(&joint.GetOtherPart(part));
    }
}

void FlowModel::Link(FlowModule& consumer, const JointGroup& jointGroup) {
    std::vector<ResourceGroup*> groups;
    const auto add = [&](ResourceGroup* group) {
        // A group reached through several joints counts once, or it would carry more than its even
        // share of the demand.
        if (std::ranges::find(groups, group) == groups.end()) groups.push_back(group);
    };
    if (consumer.consumptionType == ConsumptionType::Global) {
        for (ResourceGroup& group : all)
            if (group.resourceType == consumer.resourceType) add(&group);
    } else {
        for (const Joint& joint : jointGroup.GetJoints(*consumer.part))
            for (const ResourceModule* tank : joint.GetOtherPart(*consumer.part).GetModules<ResourceModule>())
                if (tank->resourceType == consumer.resourceType) add(GroupOf(*tank));
    }
    // A consumer without any group is listed too, so that RunConsumption still resets its
    // hasResource and flowPercentage.
    sources.push_back({&consumer, std::move(groups)});
}

ResourceGroup* FlowModel::GroupOf(const ResourceModule& tank) const {
    const auto found = groupOfTank.find(&tank);
    return found == groupOfTank.end() ? nullptr : found->second;
}
