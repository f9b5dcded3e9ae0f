/*
 * Stores vessel histories as a graph in which each branch points back to its parents, prunes it
 * from the living ones, and flattens it into one list of records on request. For that, History
 * first finds the ancestors that two ways lead to, then collects records from the oldest down.
 * Reading and writing turn the ids into names and back.
 */
#include "game/ships/logbook/Branches.h"

#include <charconv>

Branch* Branches::Find(int id) {
    const auto found = all.find(id);
    return found == all.end() ? nullptr : &found->second;
}
const Branch* Branches::Find(int id) const { return const_cast<Branches*>(this)->Find(id); }

int Branches::CreateBranch(int parentA, int parentB, double time, const TrackerState& state) {
    // One above the highest id in use: 0, 3 and 7 give 8, an empty map gives 0. The map is sorted,
    // so its last entry has the highest.
    const int id = all.empty() ? 0 : all.rbegin()->first + 1;
    all[id] = {parentA, parentB, time, {}, state};
    return id;
}

std::pair<int, int> Branches::SplitBranch(int id, double time, const TrackerState& first, const TrackerState& second) {
    // The old branch stays as it was and becomes the only parent of both new ones.
    const int one = CreateBranch(id, -1, time, first);
    return {one, CreateBranch(id, -1, time, second)};
}

int Branches::MergeBranches(int idA, int idB, double time, const TrackerState& state) {
    return CreateBranch(idA, idB, time, state);
}

void Branches::KeepOnly(const std::vector<int>& living) {
    std::set<int> reached;
    for (std::vector<int> next = living; !next.empty();) {
        const int id = next.back();
        next.pop_back();
        const Branch* branch = Find(id);
        // An id of -1 or an unknown one finds nothing and ends that way back. The insertion fails
        // for an id met before, so shared ancestors are walked once and a circle can't run
        // forever.
        if (branch && reached.insert(id).second) next.insert(next.end(), {branch->parentA, branch->parentB});
    }
    std::erase_if(all, [&](const auto& entry) { return !reached.contains(entry.first); });
}

// History

namespace {
struct Segment {
    double startTime;
    std::vector<LogRecord> logs;
};
using SharedSegment = std::shared_ptr<Segment>;

void Append(Segment& to, const std::vector<LogRecord>& logs) {
    to.logs.insert(to.logs.end(), logs.begin(), logs.end());
}

// Files may lack a parent, or name a circle of them: the walk ends there.
class History {
public:
    explicit History(const Branches& branches, int id) : branches(branches) {
        std::set<int> seen;
        FindSplits(id, seen);
    }

    SharedSegment Collect(int id) {
        const Branch& branch = *branches.Find(id);
        // Marked before the parents are visited: a circle that leads back here then finds it told
        // already.
        traversed.insert(id);
        const int a = Known(branch.parentA), b = Known(branch.parentB);
        SharedSegment segment =
            traversed.contains(a) || traversed.contains(b) ? AfterSplit(a, b) : Before(branch, a, b);
        if (!segment) segment = std::make_shared<Segment>(Segment{branch.startTime, {}});
        // Written into the segment itself, which may be the one in copyForSplit, so later branches
        // continue the same list.
        Append(*segment, branch.events);
        return segment;
    }

private:
    int Known(int id) const { return branches.Find(id) ? id : -1; }

    // Where two ways back meet, a vessel had split and docked again.
    void FindSplits(int id, std::set<int>& seen) {
        for (const Branch* at = branches.Find(id); at; at = branches.Find(id)) {
            if (!seen.insert(id).second) {
                isSplit.insert(id);
                return;
            }
            // One way is followed by recursion, the other by the loop. Both share what was seen,
            // so the second to reach an ancestor marks it.
            if (at->parentA != -1 && at->parentB != -1) FindSplits(at->parentA, seen);
            id = at->parentB != -1 ? at->parentB : at->parentA;
        }
    }

    // The second way to a shared ancestor: that has been told, only what came after the split is new.
    SharedSegment AfterSplit(int a, int b) const {
        for (const int parent : {a, b})
            if (const auto found = copyForSplit.find(parent); found != copyForSplit.end()) return found->second;
        return nullptr;
    }

    SharedSegment Before(const Branch& branch, int a, int b) {
        const SharedSegment ofA = a == -1 ? nullptr : Collect(a);
        // Tested only after A is collected, since that may have told B on its way.
        const SharedSegment ofB = b == -1 || traversed.contains(b) ? nullptr : Collect(b);
        if (ofA && ofB) return Join(ofA, ofB);
        for (const int parent : {a, b})
            if (isSplit.contains(parent)) {
                // With 0 split into 1 and 2, which join as 3: branch 1 continues the list of 0 and
                // leaves an empty one here, which 2 fills later. Join then gives 0, 1, 2, 3.
                copyForSplit[parent] = std::make_shared<Segment>(Segment{branch.startTime, {}});
                break;
            }
        return ofA ? ofA : ofB;
    }

    // The vessel that started first comes first.
    static SharedSegment Join(const SharedSegment& x, const SharedSegment& y) {
        // Appending a list to itself would tell everything twice.
        if (x == y) return x;
        const bool swapped = x->startTime > y->startTime;
        const SharedSegment &first = swapped ? y : x, &second = swapped ? x : y;
        Append(*first, second->logs);
        return first;
    }

    const Branches& branches;
    std::set<int> traversed, isSplit;
    std::map<int, SharedSegment> copyForSplit;
};
}

std::vector<LogRecord> Branches::GetLogs(int id) const {
    if (!Find(id)) return {};
    return History(*this, id).Collect(id)->logs;
}

// Files

bool FieldForm<Branches>::Write(const Branches& branches, Json& json) {
    json::MakeObject(json);
    for (const auto& [id, branch] : branches.all) FieldForm<Branch>::Write(branch, json::Put(json, std::to_string(id)));
    return true;
}

void FieldForm<Branches>::Read(const Json& json, Branches& branches, RefFinder* finder) {
    std::map<std::string, Branch> read;
    FieldForm<std::map<std::string, Branch>>::Read(json, read, finder);
    branches.all.clear();
    for (auto& [name, branch] : read) {
        int id = -1;
        const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), id);
        // The whole name must be a number from 0 up: "7x" stops early, "-5" is below zero, and an
        // empty name gives an error.
        if (error != std::errc() || end != name.data() + name.size() || id < 0)
            throw JsonError("\"" + name + "\" is no number of a branch");
        branches.all[id] = std::move(branch);
    }
}
