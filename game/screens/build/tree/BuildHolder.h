// The assemblies of one grid of the building bay. What lies in the active grid is launched, saved and measured;
// what lies in the inactive one waits aside, see-through.
#pragma once

#include <optional>
#include <unordered_map>

#include "game/screens/build/tree/BuildNode.h"

class SceneObject;

enum class GridType { ActiveGrid, InactiveGrid };

class BuildHolder {
public:
    Ref<SceneObject> holder;  // above the parts of this grid

    bool HasNodes() const { return !roots.empty(); }
    const std::vector<std::unique_ptr<BuildNode>>& rootNodes() const { return roots; }
    const std::vector<Part*>& parts() const { return allParts; }       // in the order of the walk
    const std::vector<BuildNode*>& nodes() const { return allNodes; }  // in the same order
    bool Holds(const Part& part) const { return byPart.contains(&part); }
    BuildNode* TryGetNode(const Part& part) const;
    int RootIndex(const BuildNode& root) const;  // -1: it is none

    // Changing. Each one tells all parts of the grid that what hangs on them may have changed.
    BuildNode& AttachNode(BuildNode& parent, std::unique_ptr<BuildNode> node, Magnet* parentMagnet, Magnet* myMagnet,
                          std::optional<int> childIndex = {});
    BuildNode& AddRootNode(std::unique_ptr<BuildNode> node, std::optional<int> index = {});
    std::unique_ptr<BuildNode> RemoveNode(BuildNode& node);  // with its branch; none if it lies elsewhere
    std::vector<std::unique_ptr<BuildNode>> TakeRoots(int from = 0);
    void Clear();
    void Refresh();

private:
    std::vector<std::unique_ptr<BuildNode>> roots;
    std::vector<Part*> allParts;
    std::vector<BuildNode*> allNodes;
    std::unordered_map<const Part*, BuildNode*> byPart;
};

// The branch in the player's hand: it lies in neither grid.
struct DragHolder {
    Ref<SceneObject> holder;  // above its parts
    std::unique_ptr<BuildNode> rootNode;
};
