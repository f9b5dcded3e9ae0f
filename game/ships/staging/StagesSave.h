// Stages in a file. Parts stand there by their place in the list of parts that is saved beside them.
#pragma once

#include "game/ships/staging/StagingData.h"

struct StageGroupSave {
    int parentIndex = -1;
    std::vector<int> partIndices;
    bool hasMoveData = false;
    MoveData moveData;
    FIELDS(StageGroupSave, parentIndex, partIndices, hasMoveData, moveData)
};

struct StagesSave {
    std::vector<int> emptyStages;
    std::vector<std::vector<StageGroupSave>> stages;  // the last one fires first
    bool hasLaunched = false;                         // its first stage was fired in flight

    // From the building bay: parts outside the list are left out.
    static StagesSave FromStagingData(const std::vector<Part*>& parts, const StagingData& data);
    // From a rocket in flight
    static StagesSave FromRocket(const std::vector<Part*>& parts, const StagingData& data, bool hasLaunched);

    // Throws what ToStagingData would, for a list of so many parts.
    void Check(int partCount) const;
    // These throw when an index leads nowhere.
    StagingData ToStagingData(const std::vector<Part*>& parts) const;
    // For one rocket of a launch: only groups that hold parts of it. A missing part is none in `parts`.
    StagingData ForLaunch(const std::vector<Part*>& parts, const std::vector<Part*>& ofThisRocket) const;

    FIELDS(StagesSave, emptyStages, stages, hasLaunched)
};
