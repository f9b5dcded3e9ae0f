// The histories of all vessels of a world. A branch is one stretch of a vessel's life: it begins with a launch, when a
// vessel splits, and when two join. It points back to what was before, so what two pieces share is kept once.
#pragma once

#include <map>
#include <set>

#include "game/ships/logbook/LogRecord.h"

struct Branch {
    int parentA = -1, parentB = -1;  // -1: none. Two after a docking, the vessel that goes on first
    double startTime = 0;            // world time
    std::vector<LogRecord> events;
    TrackerState state;
    FIELDS(Branch, parentA, parentB, startTime, events, state)
};

class Branches {
public:
    std::map<int, Branch> all;  // by id
    Branch* Find(int id);
    const Branch* Find(int id) const;

    // Each returns the id of what is new.
    int CreateBranch(int parentA, int parentB, double time, const TrackerState& state);
    int CreateRoot(double time, const TrackerState& state) { return CreateBranch(-1, -1, time, state); }
    std::pair<int, int> SplitBranch(int id, double time, const TrackerState& first, const TrackerState& second);
    int MergeBranches(int idA, int idB, double time, const TrackerState& state);

    void KeepOnly(const std::vector<int>& living);  // and their ancestors

    // The whole life of a branch: its own records and those of all its ancestors, in the order of the branches.
    // What two pieces that docked again had shared is told once.
    std::vector<LogRecord> GetLogs(int id) const;
};

// In files an object with the ids as names
template <> struct FieldForm<Branches> : PlainForm<Branches> {
    static bool Write(const Branches& branches, Json& json);
    static void Read(const Json& json, Branches& branches, RefFinder* finder);
};
