/*
 * Changes the stage list and keeps what is derived from it in step: each part's group, the record
 * of hand moves and the list of empty stages. The two reorder methods open an undo step first,
 * then move, mark the groups as moved and let RecalculateMoveData write their new positions.
 * Adding, inserting and removing don't recalculate positions.
 */
#include "game/ships/staging/StagingOps.h"

#include "engine/log/Log.h"
#include "game/tools/core/ListUtility.h"

namespace {
// Takes the item out before putting it in, so within one list the target counts without it: moving
// A of A, B, C to 2 gives B, C, A.
template <class T> void Move(std::vector<T>& from, int fromIndex, std::vector<T>& to, int toIndex) {
    T moved = std::move(from.at(fromIndex));
    from.erase(from.begin() + fromIndex);
    InsertClamped(to, toIndex, std::move(moved));
}

// Needs a group with at least one part.
bool WasMoved(const StagingData& data, const StageGroup& group) { return data.moveData.count(group.parts.front()); }
}

// Compares addresses only and never looks into the stage, so a group may ask for one that has been
// erased; that gives -1.
int StagingOps::IndexOf(const StagingData& data, const Stage* stage) {
    const auto& stages = data.stages;
    const auto found = std::find_if(stages.begin(), stages.end(), [&](const auto& one) { return one.get() == stage; });
    return found == stages.end() ? -1 : int(found - stages.begin());
}

Stage& StagingOps::InsertStage(StagingData& data, int index) {
    return **data.stages.insert(data.stages.begin() + index, std::make_shared<Stage>());
}

void StagingOps::RemoveStage(StagingData& data, int index) {
    if (undo) undo->beforeChange("Remove stage");
    EraseStage(data, index);
}

void StagingOps::EraseStage(StagingData& data, int index) {
    data.stages.erase(data.stages.begin() + index);
    const auto listed = std::find(data.emptyStages.begin(), data.emptyStages.end(), index);
    if (listed != data.emptyStages.end()) data.emptyStages.erase(listed);
}

void StagingOps::AddPartGroup(StagingData& data, Stage& stage, Part* parent, std::vector<Part*> parts, int index) {
    const int count = int(stage.groups.size());
    if (index == -1) index = count;
    if (index < 0 || index > count) Log::Error("Index " + std::to_string(index) + " out of range");
    auto group = std::make_shared<StageGroup>(StageGroup{&stage, parent, std::move(parts)});
    // Must come before the group is moved away below. It replaces the part's entry here but leaves
    // the part in any group it was in before, so RemovePart has to come first.
    for (Part* part : group->parts) data.partToGroup[part] = group;
    InsertClamped(stage.groups, index, std::move(group));
}

void StagingOps::RemovePart(StagingData& data, Part& part, bool removeMoveData) {
    const auto found = data.partToGroup.find(&part);
    if (found == data.partToGroup.end()) return;
    const auto group = found->second;
    std::erase(group->parts, &part);
    const int stage = IndexOf(data, group->stage);
    if (stage >= 0 && group->parts.empty()) std::erase(group->stage->groups, group);
    // The stage is read only if it is still in the list. Erasing it can free it, so nothing may
    // use the group's stage pointer afterwards.
    if (stage >= 0 && group->stage->groups.empty()) EraseStage(data, stage);
    if (removeMoveData) data.moveData.erase(&part);
}

void StagingOps::ReorderStage(StagingData& data, int fromIndex, int toIndex, bool recordUndo) {
    if (recordUndo && undo) undo->beforeChange("Reorder stage");
    const auto stage = data.stages.at(fromIndex);
    Move(data.stages, fromIndex, data.stages, toIndex);
    // Marking every group makes the whole stage count as isolated in the recalculation that
    // follows.
    for (const auto& group : stage->groups) ResetMoveData(data, *group);
    RecalculateMoveData(data);
}

void StagingOps::ReorderPartGroup(StagingData& data, int fromStage, int toStage, int fromIndex, int toIndex,
                                  bool recordUndo) {
    // Dropping a group where it was opens no undo step and doesn't mark it as moved.
    if (fromStage == toStage && fromIndex == toIndex) return;
    Log::Info("Reordering part group from " + std::to_string(fromStage) + ":" + std::to_string(fromIndex) + " to " +
              std::to_string(toStage) + ":" + std::to_string(toIndex));
    if (recordUndo && undo) undo->beforeChange("Reorder stage part group");
    Stage &from = *data.stages.at(fromStage), &to = *data.stages.at(toStage);
    const auto group = from.groups.at(fromIndex);
    Move(from.groups, fromIndex, to.groups, toIndex);
    // Groups below this one find their parent's stage through this pointer, so it must be right
    // before the recalculation.
    group->stage = &to;
    ResetMoveData(data, *group);
    RecalculateMoveData(data);
}

void StagingOps::ResetMoveData(StagingData& data, const StageGroup& group) {
    for (Part* part : group.parts) data.moveData[part] = {};
}

void StagingOps::RecalculateMoveData(StagingData& data) {
    std::uint32_t lastIsolation = 0;
    for (int s = 0; s < int(data.stages.size()); ++s) {
        const auto& groups = data.stages[s]->groups;
        const bool isolated =
            std::all_of(groups.begin(), groups.end(), [&](const auto& g) { return WasMoved(data, *g); });
        // An empty stage counts as isolated, too, and uses up a number: a moved stage, an empty
        // one and a mixed one get 1, 2 and 0.
        const std::uint32_t isolation = isolated ? ++lastIsolation : 0;
        for (int g = 0; g < int(groups.size()); ++g) {
            // Without a staged parent, the offset is the stage's own index. A group in stage 3
            // with its parent in stage 1 gets 2.
            const int above = groups[g]->parent ? TryGetStageIndex(data, *groups[g]->parent).value_or(0) : 0;
            // Only parts already marked are updated; writing to others would make them count as
            // moved by hand.
            for (Part* part : groups[g]->parts)
                if (data.moveData.count(part)) data.moveData[part] = {g, s - above, isolation};
        }
    }
    RecalculateEmptyStages(data);
}

void StagingOps::RecalculateEmptyStages(StagingData& data) {
    data.emptyStages.clear();
    for (int s = 0; s < int(data.stages.size()); ++s)
        if (data.stages[s]->groups.empty()) data.emptyStages.push_back(s);
}

// Gives nothing for a part that was never staged, but -1 for one whose stage has left the list.
std::optional<int> StagingOps::TryGetStageIndex(const StagingData& data, Part& part) {
    const auto found = data.partToGroup.find(&part);
    if (found == data.partToGroup.end()) return {};
    return IndexOf(data, found->second->stage);
}
