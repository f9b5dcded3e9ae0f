// What holds the parts of the bay together beyond their tree: symmetry groups, engine clusters, stages and walls. Parts
// stand in it by their place in the walk through both grids.
#pragma once

#include "game/ships/blueprint/BuildSave.h"
#include "game/ships/parts/shapes/InterstageModule.h"

class BuildNode;

struct BayRecord {
    std::vector<SymmetryOriginSave> symmetryOrigins;
    std::vector<std::pair<int, int>> onClusters;  // a part, and an engine of the cluster that it hangs on
    StagesSave stages;
    std::vector<InterstageModule::Size> interstages;  // in order; they measure their neighbours whenever they move

    static BayRecord Take();
    static void Lift();  // takes all of it off the trees, which can then be changed freely
    void Restore() const;

    static std::vector<BuildNode*> AllNodes();  // in the order of the walk
};
