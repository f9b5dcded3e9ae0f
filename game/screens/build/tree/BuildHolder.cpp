/*
 * Owns the trees of one grid and keeps flat lists and a part lookup beside them. Changes to the
 * trees made here end in Refresh, which rebuilds those lists from the roots and then notifies the
 * parts. Code that alters a tree directly has to call Refresh itself, or the lists go stale.
 */
#include "game/screens/build/tree/BuildHolder.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "game/ships/parts/Part.h"

namespace {
using Nodes = std::vector<std::unique_ptr<BuildNode>>;

BuildNode& Insert(Nodes& nodes, std::unique_ptr<BuildNode> node, std::optional<int> index) {
    // No index appends, and one out of range is pulled to the nearest end: in a list of 3, 9
    // becomes 3 and -2 becomes 0.
    const int place = std::clamp(index.value_or(int(nodes.size())), 0, int(nodes.size()));
    return **nodes.insert(nodes.begin() + place, std::move(node));
}

// The node has to be in the list. It is moved out before the erase, which would otherwise destroy
// it with its branch.
std::unique_ptr<BuildNode> TakeOut(Nodes& nodes, const BuildNode& node) {
    const auto found = std::ranges::find(nodes, &node, &std::unique_ptr<BuildNode>::get);
    std::unique_ptr<BuildNode> taken = std::move(*found);
    nodes.erase(found);
    return taken;
}
}

BuildNode* BuildHolder::TryGetNode(const Part& part) const {
    const auto found = byPart.find(&part);
    return found == byPart.end() ? nullptr : found->second;
}

int BuildHolder::RootIndex(const BuildNode& root) const {
    const auto found = std::ranges::find(roots, &root, &std::unique_ptr<BuildNode>::get);
    return found == roots.end() ? -1 : int(found - roots.begin());
}

BuildNode& BuildHolder::AttachNode(BuildNode& parent, std::unique_ptr<BuildNode> node, Magnet* parentMagnet,
                                   Magnet* myMagnet, std::optional<int> childIndex) {
    node->parent = &parent;
    node->parentMagnet = parentMagnet;
    node->myMagnet = myMagnet;
    BuildNode& attached = Insert(parent.children, std::move(node), childIndex);
    Refresh();
    return attached;
}

BuildNode& BuildHolder::AddRootNode(std::unique_ptr<BuildNode> node, std::optional<int> index) {
    BuildNode& added = Insert(roots, std::move(node), index);
    Refresh();
    return added;
}

std::unique_ptr<BuildNode> BuildHolder::RemoveNode(BuildNode& node) {
    if (RootIndex(node.GetRoot()) < 0) {
        Log::Error("Part not found in build holder");
        return nullptr;
    }
    // Only the link to the parent is cut below; the magnet pointers keep their old values.
    std::unique_ptr<BuildNode> taken = TakeOut(node.parent ? node.parent->children : roots, node);
    taken->parent = nullptr;
    Refresh();
    return taken;
}

std::vector<std::unique_ptr<BuildNode>> BuildHolder::TakeRoots(int from) {
    Nodes taken;
    // A start past the end takes nothing; with 5 roots, 3 takes the last two. It must not be
    // negative.
    const auto first = roots.begin() + std::min(from, int(roots.size()));
    std::move(first, roots.end(), std::back_inserter(taken));
    roots.erase(first, roots.end());
    Refresh();
    return taken;
}

// The nodes die with their roots, but not the parts, to which a node holds just a plain pointer.
void BuildHolder::Clear() {
    roots.clear();
    Refresh();
}

void BuildHolder::Refresh() {
    allParts.clear();
    allNodes.clear();
    byPart.clear();
    for (const auto& root : roots)
        root->ForEach([&](BuildNode& node) {
            allParts.push_back(node.part);
            allNodes.push_back(&node);
            byPart.emplace(node.part, &node);
        });
    // The loop runs over a copy, so that a Refresh from inside a callback cannot invalidate it.
    const std::vector<Part*> told = allParts;
    for (Part* part : told) part->InvokeAttachedPartsChangedCallbacks();
}
