/*
 * Answers questions about connections and symmetry from the live trees of the bay, keeping no
 * state of its own.
 */
#include "game/screens/build/tree/TreeQueries.h"

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/ships/parts/Part.h"

namespace {
struct Answers final : PartConnections::BuildTree {
    std::vector<ConnectedPartData> GetConnections(Part& part) const override {
        const BuildNode* node = BuildManager::main->builder->TryGetBranch(part);
        std::vector<ConnectedPartData> connections;
        if (!node) return connections;  // it is in the player's hand
        // The two magnets swap roles between the calls: parentMagnet lies on the other part when
        // that is the parent, but on this part when the other is a child.
        const auto add = [&](const BuildNode& other, const Magnet* otherMagnet, const Magnet* ownMagnet) {
            connections.push_back({other.part, other.part->GetMagnetRef(otherMagnet), part.GetMagnetRef(ownMagnet)});
        };
        if (node->parent) add(*node->parent, node->parentMagnet, node->myMagnet);
        for (const auto& child : node->children) add(*child, child->myMagnet, child->parentMagnet);
        return connections;
    }
    std::vector<Part*> GetSymmetricalParts(Part& part) const override {
        // The part itself comes first, so the list is never empty.
        std::vector<Part*> parts = {&part};
        for (Part* copy : BuildManager::main->builder->symmetry->GetSymmetricalParts(part)) parts.push_back(copy);
        return parts;
    }
};
}

const PartConnections::BuildTree& TreeOfBay() {
    // Built on the first call and kept until the program ends, so the reference stays valid.
    static const Answers tree;
    return tree;
}
