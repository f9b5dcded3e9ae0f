/*
 * Turns live stages, which point at parts, into records that name parts by their index in a list,
 * and back. FromStagingData and FromRocket write the records; ToStagingData rebuilds everything,
 * while ForLaunch picks out one rocket's share. Both readers fill their groups through AddGroup,
 * which keeps the groups and partToGroup in step. Reading needs a list in the same order as the
 * one used for writing.
 */
#include "game/ships/staging/StagesSave.h"

#include <algorithm>
#include <stdexcept>

namespace {
// A null part gives -1 even if the list holds nulls, so a missing part never matches another
// missing one.
int IndexOf(const std::vector<Part*>& parts, Part* part) {
    const auto found = std::find(parts.begin(), parts.end(), part);
    return !part || found == parts.end() ? -1 : int(found - parts.begin());
}

void CheckIndex(int index, int partCount) {
    if (index < 0 || index >= partCount)
        throw std::runtime_error("stages name part " + std::to_string(index) + " of " + std::to_string(partCount));
}

Part* At(const std::vector<Part*>& parts, int index) {
    CheckIndex(index, int(parts.size()));
    return parts[std::size_t(index)];
}

// Older files may list a part twice: the first place counts.
void AddGroup(StagingData& data, Stage& stage, Part* parent, const std::vector<Part*>& parts) {
    const auto group = std::make_shared<StageGroup>(StageGroup{&stage, parent, {}});
    for (Part* part : parts)
        if (data.partToGroup.emplace(part, group).second) group->parts.push_back(part);
    // A group that got no parts is dropped, and partToGroup doesn't know it either. After a group
    // of parts 4 and 7, a later one of 7 alone vanishes.
    if (!group->parts.empty()) stage.groups.push_back(group);
}
}

StagesSave StagesSave::FromStagingData(const std::vector<Part*>& parts, const StagingData& data) {
    StagesSave save;
    save.emptyStages = data.emptyStages;
    for (const auto& stage : data.stages) {
        auto& groups = save.stages.emplace_back();
        for (const auto& group : stage->groups) {
            StageGroupSave record;
            for (Part* part : group->parts)
                if (const int index = IndexOf(parts, part); index >= 0) record.partIndices.push_back(index);
            if (record.partIndices.empty()) continue;
            record.parentIndex = IndexOf(parts, group->parent);
            // The first part speaks for the group, because a move by hand marks all of its parts
            // alike.
            const auto moved = data.moveData.find(group->parts.front());
            record.hasMoveData = moved != data.moveData.end();
            if (record.hasMoveData) record.moveData = moved->second;
            groups.push_back(std::move(record));
        }
    }
    return save;
}

// The list must hold every staged part: any other is written as -1, which Check and ToStagingData
// refuse as a member. Hand moves and the numbers of empty stages aren't kept.
StagesSave StagesSave::FromRocket(const std::vector<Part*>& parts, const StagingData& data, bool hasLaunched) {
    StagesSave save;
    save.hasLaunched = hasLaunched;
    for (const auto& stage : data.stages) {
        auto& groups = save.stages.emplace_back();
        for (const auto& group : stage->groups) {
            auto& record = groups.emplace_back();
            record.parentIndex = IndexOf(parts, group->parent);
            for (Part* part : group->parts) record.partIndices.push_back(IndexOf(parts, part));
        }
    }
    return save;
}

void StagesSave::Check(int partCount) const {
    for (const auto& groups : stages)
        for (const StageGroupSave& group : groups) {
            if (group.partIndices.empty()) throw std::runtime_error("stages hold an empty group");
            for (const int index : group.partIndices) CheckIndex(index, partCount);
            // Only a parent may be -1, which stands for none.
            if (group.parentIndex != -1) CheckIndex(group.parentIndex, partCount);
        }
}

StagingData StagesSave::ToStagingData(const std::vector<Part*>& parts) const {
    StagingData data;
    data.emptyStages = emptyStages;
    for (const auto& groups : stages) {
        Stage& stage = *data.stages.emplace_back(std::make_shared<Stage>());
        for (const StageGroupSave& record : groups) {
            std::vector<Part*> members;
            for (const int index : record.partIndices) members.push_back(At(parts, index));
            if (record.hasMoveData)
                for (Part* part : members) data.moveData.emplace(part, record.moveData);
            AddGroup(data, stage, record.parentIndex == -1 ? nullptr : At(parts, record.parentIndex), members);
        }
        // A stage that was saved empty stays, but one that lost all its parts to earlier places
        // goes. No group points at it by then.
        if (stage.groups.empty() && !groups.empty()) data.stages.pop_back();
    }
    return data;
}

StagingData StagesSave::ForLaunch(const std::vector<Part*>& parts, const std::vector<Part*>& ofThisRocket) const {
    StagingData data;
    for (const auto& groups : stages) {
        const auto stage = std::make_shared<Stage>();
        for (const StageGroupSave& record : groups) {
            std::vector<Part*> members;
            for (const int index : record.partIndices)
                if (Part* part = At(parts, index); IndexOf(ofThisRocket, part) >= 0) members.push_back(part);
            AddGroup(data, *stage, nullptr, members);
        }
        // Stages without parts of this rocket close up: of three stages with parts 0, 1 and 2, a
        // rocket of 0 and 2 gets two.
        if (!stage->groups.empty()) data.stages.push_back(stage);
    }
    return data;
}
