// The stages of a rocket, in the building bay and in flight: ordered stages of ordered groups of parts.
// The last stage fires first.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/fields/Fields.h"

class Part;
struct Stage;

struct StageGroup {
    Stage* stage;            // that holds it
    Part* parent = nullptr;  // the nearest staged part above it in the build tree
    std::vector<Part*> parts;
};

struct Stage {
    std::vector<std::shared_ptr<StageGroup>> groups;
    std::vector<Part*> parts() const {
        std::vector<Part*> all;
        for (const auto& group : groups) all.insert(all.end(), group->parts.begin(), group->parts.end());
        return all;
    }
};

// Where the player has moved a group by hand. All zeros only mark it as moved.
struct MoveData {
    int groupIndex = 0;
    int offset = 0;                 // of its stage from that of its parent
    std::uint32_t isolationId = 0;  // of a stage in which every group was moved
    FIELDS(MoveData, groupIndex, offset, isolationId)
};

struct StagingData {
    std::vector<std::shared_ptr<Stage>> stages;
    std::map<Part*, std::shared_ptr<StageGroup>> partToGroup;
    std::map<Part*, MoveData> moveData;  // only of groups moved by hand
    std::vector<int> emptyStages;        // at the last recalculation
};
