/*
 * Copies a branch into plain data and builds it again, node by node, with magnets kept as text
 * references because pointers would not fit the new parts.
 */
#include "game/screens/build/undo/SavedNode.h"

#include "game/screens/build/PartBuilder.h"
#include "game/ships/parts/Part.h"

SavedNode SavedNode::CreateFromNode(const BuildNode& node) {
    SavedNode saved{PartSave(*node.part),
                    node.parent ? node.parent->part->GetMagnetRef(node.parentMagnet) : "",
                    node.part->GetMagnetRef(node.myMagnet),
                    {}};
    for (const auto& child : node.children) saved.children.push_back(CreateFromNode(*child));
    return saved;
}

std::unique_ptr<BuildNode> SavedNode::Restore() const {
    auto node = std::make_unique<BuildNode>(partSave.CreatePart());
    for (const SavedNode& saved : children) {
        auto child = saved.Restore();
        child->parent = node.get();
        child->parentMagnet = node->part->GetMagnetByRef(saved.parentMagnet);
        child->myMagnet = child->part->GetMagnetByRef(saved.myMagnet);
        node->children.push_back(std::move(child));
        // Called once the child is linked and owned by its parent. Deeper joints come first, as
        // the child's own Restore has already finished.
        PartBuilder::OnAttach(*node->children.back());
    }
    return node;
}
