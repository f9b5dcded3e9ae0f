/*
 * Works out the stages again whenever parts are placed, and keeps the old ones if they still fit.
 * Rebuild walks each build tree into entries, one for a staged part and its symmetric copies. If
 * the groups and their order hold, only the parents are renewed; otherwise new stages are made,
 * first from the entries nobody moved, then the empty stages, then the moved entries. A pickup
 * keeps the move data of its parts, so a part that is put back returns to its chosen place, while
 * destroying drops it.
 */
#include "game/build/BuildStaging.h"

#include <algorithm>
#include <set>
#include <unordered_map>

#include "game/build/BuildManager.h"
#include "game/build/PartBuilder.h"
#include "game/build/PartKinds.h"
#include "game/build/symmetry/BuildSymmetry.h"
#include "game/parts/Part.h"
#include "game/rockets/ControlModule.h"
#include "game/staging/StageEditor.h"
#include "game/staging/StagingOps.h"

COMPONENT(BuildStaging)

// One group to come: a part that is staged, with its copies.
struct BuildStaging::Entry {
    // The first is the one the walk met; it stands for the group in lookups of stage, group and
    // move data.
    std::vector<Part*> parts;
    Part* parent;         // the nearest staged part above
    int separationDepth;  // separators from the part in control to it
    // The sequence matters: Order() compares it after the depth, so within one depth parachutes
    // come first in the list and Other last.
    enum Kind { Parachute, Separator, SideSeparator, Other } kind;
    // Points into the old moveData; null means that the place is chosen automatically.
    const MoveData* moved = nullptr;

    std::pair<int, Kind> Order() const { return {separationDepth, kind}; }
    // Parachutes of one kind open together, separators part alone, all others of one depth fire together.
    bool SharesStageWith(const Entry& other) const {
        if (separationDepth != other.separationDepth || kind != other.kind) return false;
        if (kind == Parachute) return parts.front()->object().name == other.parts.front()->object().name;
        return kind == Other;
    }
};

struct BuildStaging::Rebuild {
    // Refers to the live target, which may be replaced only once Run() is done reading it.
    const StagingData& old;
    std::vector<Entry> entries{};  // in the order of the walk
    std::set<const Part*> grouped{};
    std::unordered_map<const BuildNode*, int> separationDepths{};
    StagingData made{};

    void AddTree(BuildNode& root) {
        std::vector<ControlModule*> controls;
        root.ForEach([&](const BuildNode& node) {
            for (ControlModule* one : node.part->GetModules<ControlModule>()) controls.push_back(one);
        });
        const ControlModule* control = ControlModule::Best(std::move(controls));
        const BuildHolder& bay = BuildManager::main->builder->build_Holder;
        // Counting starts at the part in control, or at the root if nothing in the tree controls
        // it.
        CountSeparators(control ? *bay.TryGetNode(*control->object().GetAbove<Part>(true)) : root, nullptr, 0);
        Walk(root, nullptr);
    }

    // Goes both up and down from the start, and `from` keeps it from turning back. A separator
    // counts itself: capsule, separator, tank, separator, engine get 0, 1, 1, 2, 2.
    void CountSeparators(const BuildNode& node, const BuildNode* from, int depth) {
        if (PartKinds::IsSeparator(*node.part)) ++depth;
        separationDepths[&node] = depth;
        if (node.parent && node.parent != from) CountSeparators(*node.parent, &node, depth);
        for (const auto& child : node.children)
            if (child.get() != from) CountSeparators(*child, &node, depth);
    }

    void Walk(BuildNode& node, Part* parent) {
        Part& part = *node.part;
        if (PartKinds::IsStaged(part)) {
            // A copy that is already grouped makes no second entry, but is still the parent of
            // what hangs below it.
            if (!grouped.contains(&part)) Add(node, parent);
            parent = &part;
        }
        for (const auto& child : node.children) Walk(*child, parent);
    }

    void Add(BuildNode& node, Part* parent) {
        Part& part = *node.part;
        // The lookup can't miss, because the count has reached every node of this tree before the
        // walk begins.
        Entry entry{{&part}, parent, separationDepths.at(&node), KindOf(part)};
        for (const BuildNode* copy : BuildManager::main->builder->symmetry->GetCounterparts(node))
            if (!grouped.contains(copy->part)) entry.parts.push_back(copy->part);
        grouped.insert(entry.parts.begin(), entry.parts.end());
        const auto moved = old.moveData.find(&part);
        if (moved != old.moveData.end()) entry.moved = &moved->second;
        entries.push_back(std::move(entry));
    }

    static Entry::Kind KindOf(const Part& part) {
        if (PartKinds::IsParachute(part)) return Entry::Parachute;
        // Asked before the general separator, so a part that answers to both is a SideSeparator.
        if (PartKinds::IsSideSeparator(part)) return Entry::SideSeparator;
        return PartKinds::IsSeparator(part) ? Entry::Separator : Entry::Other;
    }

    // The same parts in the same groups as before, and still in order where nobody moved them
    bool KeepsStages() const {
        std::size_t known = 0;
        for (const auto& stage : old.stages)
            for (const auto& group : stage->groups) known += group->parts.size();
        // Equal totals, together with the match of every entry below, rule out parts that are
        // missing or left over.
        if (known != grouped.size()) return false;
        std::vector<const Entry*> automatic;
        for (const Entry& entry : entries) {
            const auto first = old.partToGroup.find(entry.parts.front());
            if (first == old.partToGroup.end() || !std::ranges::is_permutation(first->second->parts, entry.parts))
                return false;
            if (!entry.moved) automatic.push_back(&entry);
        }
        // Puts the entries in the order of their present stages, then checks that depth and kind
        // agree with it. Depth 2 standing before depth 1 fails, and the stages are made anew.
        std::ranges::stable_sort(automatic, {},
                                 [&](auto* entry) { return StagingOps::TryGetStageIndex(old, *entry->parts.front()); });
        return std::ranges::is_sorted(automatic, {}, &Entry::Order);
    }

    void Run() {
        std::vector<const Entry*> automatic, moved;
        for (const Entry& entry : entries) (entry.moved ? moved : automatic).push_back(&entry);
        std::ranges::stable_sort(automatic, {}, &Entry::Order);
        for (std::size_t i = 0; i < automatic.size(); ++i) {
            // Two Other entries of depth 0 and two separators of depth 1 give three stages: one
            // shared, then one for each separator.
            const bool joins = i > 0 && automatic[i]->SharesStageWith(*automatic[i - 1]);
            AddTo(joins ? *made.stages.back() : InsertStage(count()), *automatic[i]);
        }
        // Back at their old indices, or at the end if there are fewer stages now: place 7 among 3
        // stages becomes 3.
        for (const int place : old.emptyStages) InsertStage(std::min(place, count()));
        std::ranges::stable_sort(moved, {},
                                 [&](auto* entry) { return std::pair(MovedAbove(*entry), entry->moved->offset); });
        // Last, because their offsets count from stages that must already exist.
        for (const Entry* entry : moved) PlaceMoved(*entry);
        made.moveData = old.moveData;
        made.emptyStages = old.emptyStages;
    }

    int count() const { return int(made.stages.size()); }
    Stage& InsertStage(int index) { return StagingOps::InsertStage(made, index); }
    void AddTo(Stage& stage, const Entry& entry, int index = -1) {
        // A remembered index beyond the groups now in the stage falls back to the default.
        if (index > int(stage.groups.size())) index = -1;
        StagingOps::AddPartGroup(made, stage, entry.parent, entry.parts, index);
    }

    // How many moved groups stand above it: those come first, since its place depends on theirs.
    int MovedAbove(const Entry& entry) const {
        for (const Entry& above : entries)
            if (above.moved && std::ranges::find(above.parts, entry.parent) != above.parts.end())
                return MovedAbove(above) + 1;
        return 0;
    }

    void PlaceMoved(const Entry& entry) {
        const auto [groupIndex, offset, isolation] = *entry.moved;
        // Offsets count from the parent's new stage, or from stage 0 without a parent. With the
        // parent in stage 2 and offset 1 the place is 3.
        const int above = entry.parent ? StagingOps::TryGetStageIndex(made, *entry.parent).value_or(0) : 0;
        const int place = above + offset;
        // Outside the list a new first or last stage is made. Inside, the group joins the stage
        // only if the isolation ids agree. The + 1 allows for the parent being pushed back: parent
        // in 3 and offset -1 give place 2, so the new stage goes in at 3, the parent moves to 4,
        // and the offset is still -1.
        if (place >= count()) AddTo(InsertStage(count()), entry);
        else if (place < 0) AddTo(InsertStage(0), entry);
        else if (isolation == IsolationOf(*made.stages[place])) AddTo(*made.stages[place], entry, groupIndex);
        else AddTo(InsertStage(offset < 0 && entry.parent ? place + 1 : place), entry);
    }

    // The first id other than 0 among the groups speaks for the whole stage; 0 means that none is
    // isolated.
    std::uint32_t IsolationOf(const Stage& stage) const {
        for (const auto& group : stage.groups) {
            const auto moved = old.moveData.find(group->parts.front());
            if (moved != old.moveData.end() && moved->second.isolationId) return moved->second.isolationId;
        }
        return 0;
    }
};

void BuildStaging::SetTarget(StagingData stages) {
    target = std::move(stages);
    // The editor is given the member's address, since the argument is gone after this call.
    editor->SetTarget(&target);
}

void BuildStaging::SetShown(bool shown) { editor->SetActive(shown); }

void BuildStaging::ProcessPlacement() {
    Rebuild rebuild{target};
    for (const auto& root : BuildManager::main->builder->build_Holder.rootNodes()) rebuild.AddTree(*root);
    if (rebuild.KeepsStages()) return RenewParents(rebuild.entries);
    rebuild.Run();
    SetTarget(std::move(rebuild.made));
}

void BuildStaging::RenewParents(const std::vector<Entry>& entries) {
    // Needs KeepsStages() to have succeeded: it found each of these parts in partToGroup, so at()
    // doesn't throw.
    for (const Entry& entry : entries) target.partToGroup.at(entry.parts.front())->parent = entry.parent;
}

void BuildStaging::RemoveParts(const BuildNode& branch, bool forGood) {
    for (Part* part : branch.GetAllParts()) {
        StagingOps::RemovePart(target, *part, forGood);
        target.partToGroup.erase(part);
        if (forGood) target.moveData.erase(part);
    }
}

void BuildStaging::ProcessPickup(const BuildNode& branch) { RemoveParts(branch, false); }

void BuildStaging::ProcessDestroy(const BuildNode& branch) {
    RemoveParts(branch, true);
    // Only here, since a pickup leaves the move data as it was.
    StagingOps::RecalculateMoveData(target);
}
