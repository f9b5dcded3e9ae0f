/*
 * Turns a node into a grid, a root index and a list of child indices, and finds the node there
 * again. A path names a place and not a node, so it leads back to the same one only while the
 * trees have the same order as when it was taken.
 */
#include "game/screens/build/tree/PartPath.h"

#include <algorithm>

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"

PartPath PartPath::Of(BuildNode& node) {
    const PartBuilder& builder = *BuildManager::main->builder;
    PartPath path;
    path.grid = builder.build_Holder.Holds(*node.part) ? GridType::ActiveGrid : GridType::InactiveGrid;
    path.rootIndex = path.Grid().RootIndex(node.GetRoot());
    path.childIndices = GetChildPath(node);
    return path;
}

BuildHolder& PartPath::Grid() const { return BuildManager::main->builder->Grid(grid); }

BuildNode* PartPath::Resolve() const {
    const auto& roots = Grid().rootNodes();
    if (rootIndex < 0 || rootIndex >= int(roots.size())) return nullptr;
    return TryResolveChildPath(*roots[rootIndex], childIndices);
}

// Climbs from the node, so the indices come out backwards and are reversed. The third child of a
// root's first child gives {0, 2}.
std::vector<int> PartPath::GetChildPath(const BuildNode& node) {
    std::vector<int> path;
    for (const BuildNode* at = &node; at->parent; at = at->parent) path.push_back(at->ChildIndex());
    std::ranges::reverse(path);
    return path;
}

BuildNode* PartPath::TryResolveChildPath(BuildNode& root, const std::vector<int>& indices) {
    BuildNode* at = &root;
    for (const int index : indices) {
        if (index < 0 || index >= int(at->children.size())) return nullptr;
        at = at->children[index].get();
    }
    return at;
}
