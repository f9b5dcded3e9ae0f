/*
 * Walks, moves and turns a branch, and lets interstages near a changed joint measure themselves
 * again. The walks build on ForEach, whose fixed order also gives the order of the lists. Moves
 * and turns write the pose of each part in the branch and, unless silent, are recorded for undo.
 */
#include "game/screens/build/tree/BuildNode.h"

#include <algorithm>

#include "engine/math/Rotation.h"
#include "game/screens/build/symmetry/SymmetryOrigin.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/shapes/InterstageModule.h"

BuildNode& BuildNode::GetRoot() {
    BuildNode* node = this;
    while (node->parent) node = node->parent;
    return *node;
}

// The visitor must not add or remove children of a node being walked, since the loop holds
// iterators into that list.
void BuildNode::ForEach(const std::function<void(BuildNode&)>& visit) {
    visit(*this);
    for (const auto& child : children) child->ForEach(visit);
}

std::vector<BuildNode*> BuildNode::GetAllNodes() {
    std::vector<BuildNode*> nodes;
    ForEach([&](BuildNode& node) { nodes.push_back(&node); });
    return nodes;
}

std::vector<Part*> BuildNode::GetAllParts() const {
    std::vector<Part*> parts;
    const_cast<BuildNode*>(this)->ForEach([&](const BuildNode& node) { parts.push_back(node.part); });
    return parts;
}

BuildNode* BuildNode::TryGetChildOnMagnet(const Magnet& magnet) const {
    for (const auto& child : children)
        if (child->parentMagnet == &magnet) return child.get();
    return nullptr;
}

int BuildNode::ChildIndex() const {
    if (!parent) return -1;
    const auto& all = parent->children;
    return int(std::ranges::find(all, this, &std::unique_ptr<BuildNode>::get) - all.begin());
}

void BuildNode::MoveBy(const Double3& offset, bool silent) {
    for (Part* one : GetAllParts()) one->transform().SetPosition(one->transform().position() + offset);
    // Comes after all parts have moved, because the interstages measure the new positions.
    AdaptInterstages();
    if (!silent) UndoManager::RecordMove(*this, offset);
}

// Each part swings round the pivot and turns by the same rotation, so the branch stays rigid. With
// the pivot at x = 1, half a turn about y takes a part from x = 3 to x = -1.
void BuildNode::RotateBy(const Double3& pivot, const Double3& axis, double degrees, bool silent) {
    const Rotation turn = AngleAxis(degrees, axis);
    for (Part* one : GetAllParts())
        one->transform().SetPose(pivot + turn * (one->transform().position() - pivot),
                                 turn * one->transform().rotation());
    if (!silent) UndoManager::RecordRotate(*this, pivot, axis, degrees);
}

// The upward direction is judged in the part's own frame, and a surface joint never counts as top.
// The parent is asked first, then the children in order.
BuildNode::Joined BuildNode::OnTop() const {
    const auto isTop = [](const Magnet* own) { return own && own->direction.y > 0; };
    if (parent && isTop(myMagnet)) return {parent, parentMagnet};
    for (const auto& child : children)
        if (isTop(child->parentMagnet)) return {child.get(), child->myMagnet};
    return {};
}

void BuildNode::AdaptInterstage() {
    InterstageModule* interstage = part->GetModule<InterstageModule>();
    if (!interstage) return;
    const Joined above = OnTop();
    if (!above.node) return interstage->ResetSize();
    const auto* cluster = dynamic_cast<const ClusterMagnet*>(above.magnet);
    // One joint further up: with an engine on the interstage and a tank on the engine, above is
    // the engine and stage the tank.
    const Joined stage = above.node->OnTop();
    interstage->Adapt({above.node->part, cluster ? cluster->forwarded : above.magnet},
                      {stage.node ? stage.node->part : nullptr, stage.magnet});
}

// An interstage looks up to two joints away, so a change at the joint to the parent can reach the
// grandparent, the parent, this node, its siblings and its children. A grandchild's two joints end
// at this node, so it needs no new measure.
void BuildNode::AdaptInterstages() {
    if (parent && parent->parent) parent->parent->AdaptInterstage();
    if (parent) parent->AdaptInterstage();
    AdaptInterstage();
    if (parent)
        for (const auto& beside : parent->children)
            if (beside.get() != this) beside->AdaptInterstage();
    for (const auto& child : children) child->AdaptInterstage();
}
