/*
 * Works out the stages of the build from its part trees. On each placement a Rebuild walks the
 * active grid, gathers staged parts and their copies into entries, and then either adds the new
 * ones to the old stages or stages everything anew; SetTarget passes the result to the editor.
 * BeforePickup notes the stages while the parts still stand in them, so it has to run before
 * ProcessPickup takes them out. A later placement reads these notes to bring parts back. A higher
 * stage index fires earlier.
 */
#include "game/screens/build/BuildStaging.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <optional>
#include <ranges>
#include <set>

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/PartKinds.h"
#include "game/screens/build/StageOrder.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/staging/StageEditor.h"
#include "game/ships/staging/StagingOps.h"

COMPONENT(BuildStaging)

// One group to come: a part that is staged, with its copies.
struct BuildStaging::Entry {
    std::vector<Part*> parts;
    Part* parent;  // the nearest staged part above
    StageOrder::Place place;
    std::string load{};  // the name of what hangs on its side separator
    const MoveData* moved = nullptr;

    // Compared left to right, so depth outweighs kind: (0, 2) comes before (1, 1). Smaller pairs
    // get lower stage indices and so fire later.
    std::pair<int, int> Order() const { return {place.stagesAfter, place.kind}; }
    std::pair<int, int> Loss() const { return place.loss; }
    bool Holds(const Part* part) const { return std::ranges::find(parts, part) != parts.end(); }
    // Parachutes of one kind open together, side separators with equal loads let go together, others part alone. Legs
    // and all others of one depth go together.
    bool SharesStageWith(const Entry& other) const {
        if (Order() != other.Order()) return false;
        switch (place.kind) {
            case StageOrder::Parachute: return parts.front()->object().name == other.parts.front()->object().name;
            case StageOrder::SideSeparator: return load.empty() || other.load.empty() || load == other.load;
            case StageOrder::Separator:
            case StageOrder::Cover: return false;
            default: return true;
        }
    }
};

// AddTree has to run for all roots before the stages are made. The old stages are held by
// reference and Entry::moved points into them, so a Rebuild is of no more use once its target is
// replaced. BeforePickup uses just the entries.
struct BuildStaging::Rebuild {
    const StagingData& old;
    const std::vector<std::vector<Noted>>& pickUps;
    std::vector<Entry> entries{};  // of equal ones, what the pilot would miss most comes first: it fires last
    std::set<const Part*> grouped{};
    StagingData made{};

    void AddTree(BuildNode& root) {
        Walk(root, nullptr, StageOrder(root));
        // Stable, so entries of equal loss stay in the order of the walk.
        std::ranges::stable_sort(entries, std::greater(), &Entry::Loss);
    }

    void Walk(BuildNode& node, Part* parent, const StageOrder& order) {
        Part& part = *node.part;
        if (PartKinds::IsStaged(part)) {
            if (!grouped.contains(&part)) Add(node, parent, order.PlaceOf(node));
            // A copy that is already grouped gets no second entry, yet it is still the parent of
            // what hangs below it.
            parent = &part;
        }
        for (const auto& child : node.children) Walk(*child, parent, order);
    }

    void Add(BuildNode& node, Part* parent, const StageOrder::Place& place) {
        Entry entry{{node.part}, parent, place, place.load ? place.load->part->object().name : ""};
        for (const BuildNode* copy : BuildManager::main->builder->symmetry->GetCounterparts(node))
            if (!grouped.contains(copy->part)) entry.parts.push_back(copy->part);
        grouped.insert(entry.parts.begin(), entry.parts.end());
        // All parts of the entry are asked, since the record may hang on any of them; if several
        // have one, the last counts.
        for (Part* one : entry.parts)  // copies are made anew whenever the branch is placed
            if (const auto moved = old.moveData.find(one); moved != old.moveData.end()) entry.moved = &moved->second;
        entries.push_back(std::move(entry));
    }

    bool IsNew(const Entry& entry) const {
        // RemoveParts erases parts from partToGroup, so a branch that was picked up counts as new
        // when it is put down.
        return std::ranges::none_of(entry.parts, [&](Part* part) { return old.partToGroup.contains(part); });
    }

    // The player has sorted them, all that was there stands in the same groups as before, and still in order where he
    // didn't move it.
    bool KeepsStages() const {
        if (old.moveData.empty()) return false;
        // Unequal sums mean that an old part has no entry any more. With old groups of 2 and 1,
        // before is 3; if the single part is gone, kept is 2 and everything is staged anew.
        std::size_t before = 0, kept = 0;
        for (const auto& stage : old.stages)
            for (const auto& group : stage->groups) before += group->parts.size();
        std::vector<const Entry*> automatic;
        for (const Entry& entry : entries) {
            if (IsNew(entry)) continue;
            const auto group = old.partToGroup.find(entry.parts.front());
            if (group == old.partToGroup.end() || !std::ranges::is_permutation(group->second->parts, entry.parts))
                return false;
            kept += entry.parts.size();
            if (!entry.moved) automatic.push_back(&entry);
        }
        if (kept != before) return false;
        // Sorted by present stage, their orders must still rise. Stages 0, 1, 2 with (0, 1), (1,
        // 0), (1, 2) pass; if the middle one now hangs at (2, 0), they fail.
        std::ranges::stable_sort(automatic, {},
                                 [&](auto* entry) { return StagingOps::TryGetStageIndex(old, *entry->parts.front()); });
        return std::ranges::is_sorted(automatic, {}, &Entry::Order);
    }

    void StageAnew() {
        std::vector<const Entry*> all;
        for (const Entry& entry : entries) all.push_back(&entry);
        Place(all, old.emptyStages);
        made.moveData = old.moveData;
        made.emptyStages = old.emptyStages;
    }

    // Stages stay as they are; what is new finds its place among them.
    void AddNew() {
        for (const auto& stage : old.stages) {
            // Empty stages are copied here too, which is why the Place call below gets no
            // emptyStages: they would stand there twice.
            Stage& same = InsertStage(count());
            for (const auto& group : stage->groups) {
                // Relies on KeepsStages having returned true: it matched each old part with an
                // entry, so the search finds one.
                const auto entry =
                    std::ranges::find_if(entries, [&](const Entry& one) { return one.Holds(group->parts.front()); });
                StagingOps::AddPartGroup(made, same, entry->parent, group->parts);
            }
        }
        std::vector<const Entry*> added;
        // PlaceBack already puts the entry into its stage when it succeeds; just the rest is left
        // for Place.
        for (const Entry& entry : entries)
            if (IsNew(entry) && !PlaceBack(entry)) added.push_back(&entry);
        Place(added, {});
        made.moveData = old.moveData;
        // Copies without a record get a blank one, while existing records stay untouched. This has
        // to precede RecalculateMoveData.
        for (const Entry& entry : entries)
            if (entry.moved)
                for (Part* part : entry.parts) made.moveData.try_emplace(part);
        StagingOps::RecalculateMoveData(made);
    }

    // To where it stood when it last hung as deep.
    bool PlaceBack(const Entry& entry) {
        // The newest note of equal order decides, even if it finds no neighbour that is still
        // staged: older ones aren't tried then.
        for (const std::vector<Noted>& noted : pickUps | std::views::reverse)
            for (const Noted& own : noted)
                if (entry.Holds(own.part.get()) && own.order == entry.Order())
                    return PlaceBack(entry, noted, own.stage);
        return false;
    }

    // Beside those that fired with it, else between the same neighbours
    bool PlaceBack(const Entry& entry, const std::vector<Noted>& noted, int stage) {
        std::optional<int> place;
        int nearest = std::numeric_limits<int>::max();
        // Say it stood in stage 2, and its neighbours of stages 1 and 3 are now at 1 and 2. The
        // first gives place 2 at distance 1, the second is no nearer, so a new stage goes in at 2,
        // between them.
        for (const Noted& other : noted) {
            const auto now = other.part ? StagingOps::TryGetStageIndex(made, *other.part) : std::nullopt;
            const int away = std::abs(other.stage - stage);
            if (!now || away >= nearest) continue;
            nearest = away;
            place = other.stage < stage ? *now + 1 : *now;
        }
        if (place) AddTo(nearest == 0 ? *made.stages[std::size_t(*place)] : InsertStage(*place), entry);
        return place.has_value();
    }

    void Place(const std::vector<const Entry*>& added, const std::vector<int>& emptyStages) {
        std::vector<const Entry*> automatic, moved;
        for (const Entry* entry : added) (entry->moved ? moved : automatic).push_back(entry);
        std::ranges::stable_sort(automatic, {}, &Entry::Order);
        for (const Entry* entry : automatic) PlaceAutomatic(*entry);
        // Before the moved groups, because their offsets count empty stages as well.
        for (const int place : emptyStages) InsertStage(std::clamp(place, 0, count()));
        std::ranges::stable_sort(moved, {},
                                 [&](auto* entry) { return std::pair(MovedAbove(*entry), entry->moved->offset); });
        for (const Entry* entry : moved) PlaceMoved(*entry);
    }

    // If several stages suit it, to the one that fires first.
    void PlaceAutomatic(const Entry& entry) {
        // With orders (0, 1) and (2, 1) in stages 0 and 1, an entry of (1, 3) starts at 2, is
        // lowered to 1 by the second, and gets a new stage between them. Groups moved by hand may
        // share their stage but don't shift this place, as they needn't follow the order.
        int place = count(), shared = -1;
        for (const Entry& other : entries) {
            const auto stage = StagingOps::TryGetStageIndex(made, *other.parts.front());
            if (!stage) continue;
            if (entry.SharesStageWith(other)) shared = std::max(shared, *stage);
            if (!other.moved && entry.Order() < other.Order()) place = std::min(place, *stage);
        }
        AddTo(shared >= 0 ? *made.stages[std::size_t(shared)] : InsertStage(place), entry);
    }

    int count() const { return int(made.stages.size()); }
    Stage& InsertStage(int index) { return StagingOps::InsertStage(made, index); }
    void AddTo(Stage& stage, const Entry& entry, int index = -1) {
        // The remembered index may come from a fuller stage: 3 in a stage of two groups becomes
        // -1, as if none were given.
        if (index > int(stage.groups.size())) index = -1;
        StagingOps::AddPartGroup(made, stage, entry.parent, entry.parts, index);
    }

    // How many moved groups stand above it: those come first, since its place depends on theirs.
    int MovedAbove(const Entry& entry) const {
        // The count ends at the first parent that wasn't moved, which Place has put in before.
        for (const Entry& above : entries)
            if (above.moved && above.Holds(entry.parent)) return MovedAbove(above) + 1;
        return 0;
    }

    void PlaceMoved(const Entry& entry) {
        const auto [groupIndex, offset, isolation] = *entry.moved;
        // Without a staged parent the offset counts from stage 0.
        const int above = entry.parent ? StagingOps::TryGetStageIndex(made, *entry.parent).value_or(0) : 0;
        const int place = above + offset;
        // Above its parent's index, a new stage simply takes the place. Below it, inserting pushes
        // the parent up: with the parent at 3 and offset -1, place is 2, but the stage goes in at
        // 3, the parent moves to 4, and the distance stays -1.
        if (place >= count()) AddTo(InsertStage(count()), entry);
        else if (place < 0) AddTo(InsertStage(0), entry);
        else if (isolation == IsolationOf(*made.stages[place])) AddTo(*made.stages[place], entry, groupIndex);
        else AddTo(InsertStage(offset < 0 && entry.parent ? place + 1 : place), entry);
    }

    std::uint32_t IsolationOf(const Stage& stage) const {
        // Read from the old records, since those of the new stages are filled in only after
        // placing. Zero means that no group here is isolated.
        for (const auto& group : stage.groups) {
            const auto moved = old.moveData.find(group->parts.front());
            if (moved != old.moveData.end() && moved->second.isolationId) return moved->second.isolationId;
        }
        return 0;
    }
};

BuildStaging::BuildStaging() { PartMenu::afterChange.Add(this, &BuildStaging::ProcessPlacement); }

void BuildStaging::SetTarget(StagingData stages) {
    target = std::move(stages);
    // The editor gets a pointer to the member, so it must be linked before the first call and the
    // new stages must be in place by now.
    editor->SetTarget(&target);
}

void BuildStaging::SetShown(bool shown) { editor->SetActive(shown); }

void BuildStaging::BeforePickup() {
    constexpr std::size_t mostKept = 30;
    Rebuild present{target, pickUps};
    for (const auto& root : BuildManager::main->builder->build_Holder.rootNodes()) present.AddTree(*root);
    std::vector<Noted> noted;
    for (const Entry& entry : present.entries)
        for (Part* part : entry.parts)
            if (const auto stage = StagingOps::TryGetStageIndex(target, *part))
                noted.push_back({part, entry.Order(), *stage});
    pickUps.push_back(std::move(noted));
    // The oldest notes go first; PlaceBack reads from the other end.
    if (pickUps.size() > mostKept) pickUps.erase(pickUps.begin());
}

void BuildStaging::ProcessPlacement() {
    Rebuild rebuild{target, pickUps};
    // What waits in the inactive grid isn't walked, so it gets no stage.
    for (const auto& root : BuildManager::main->builder->build_Holder.rootNodes()) rebuild.AddTree(*root);
    rebuild.KeepsStages() ? rebuild.AddNew() : rebuild.StageAnew();
    SetTarget(std::move(rebuild.made));
}

void BuildStaging::RemoveParts(const BuildNode& branch, bool forGood) {
    for (Part* part : branch.GetAllParts()) {
        StagingOps::RemovePart(target, *part, forGood);
        target.partToGroup.erase(part);
        // After a mere pickup the record stays, and Add finds it again when the branch returns.
        if (forGood) target.moveData.erase(part);
    }
}

void BuildStaging::ProcessPickup(const BuildNode& branch) { RemoveParts(branch, false); }

void BuildStaging::ProcessDestroy(const BuildNode& branch) {
    RemoveParts(branch, true);
    StagingOps::RecalculateMoveData(target);
}
