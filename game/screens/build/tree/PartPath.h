// Where a node lies in the bay, by numbers: so that it is found again after it was taken away and brought back.
#pragma once

#include "game/screens/build/tree/BuildHolder.h"

struct PartPath {
    GridType grid = GridType::ActiveGrid;
    int rootIndex = 0;
    std::vector<int> childIndices;  // from the root down; none for the root itself

    static PartPath Of(BuildNode& node);  // that lies in one of the grids
    BuildNode* Resolve() const;           // none when there is no such place
    BuildHolder& Grid() const;

    static std::vector<int> GetChildPath(const BuildNode& node);
    static BuildNode* TryResolveChildPath(BuildNode& root, const std::vector<int>& indices);
};
