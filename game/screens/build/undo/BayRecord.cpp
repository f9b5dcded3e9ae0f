/*
 * Saves, removes and puts back the links that lie across the trees, in that order: Take, Lift,
 * Restore. Nodes are noted by index in a walk through the active grid and then the inactive one,
 * since pointers may not outlast a change. The walk must therefore have the same order at Restore
 * as it had at Take.
 */
#include "game/screens/build/undo/BayRecord.h"

#include <algorithm>

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/ships/parts/Part.h"

namespace {
std::vector<Part*> AllParts() {
    std::vector<Part*> parts;
    for (const BuildNode* node : BayRecord::AllNodes()) parts.push_back(node->part);
    return parts;
}

// Keeps the order of the walk, so the sizes can be matched by position alone.
std::vector<InterstageModule*> AllInterstages() {
    std::vector<InterstageModule*> interstages;
    for (const Part* part : AllParts())
        if (InterstageModule* one = part->GetModule<InterstageModule>()) interstages.push_back(one);
    return interstages;
}

const ClusterMagnet* ClusterOf(const BuildNode& node) { return dynamic_cast<ClusterMagnet*>(node.parentMagnet); }
}

// With 5 nodes in the active grid, index 6 is the second node of the inactive one.
std::vector<BuildNode*> BayRecord::AllNodes() {
    const PartBuilder& builder = *BuildManager::main->builder;
    std::vector<BuildNode*> nodes = builder.build_Holder.nodes();
    const auto& waiting = builder.inactive_Holder.nodes();
    nodes.insert(nodes.end(), waiting.begin(), waiting.end());
    return nodes;
}

BayRecord BayRecord::Take() {
    const PartBuilder& builder = *BuildManager::main->builder;
    const std::vector<BuildNode*> nodes = AllNodes();
    BayRecord record{builder.symmetry->SaveSymmetryOrigins(nodes),
                     {},
                     StagesSave::FromStagingData(AllParts(), builder.staging->target)};
    // A cluster is noted by its first member engine, through which Restore finds the common magnet
    // again.
    for (std::size_t i = 0; i < nodes.size(); ++i)
        if (const ClusterMagnet* cluster = ClusterOf(*nodes[i]))
            record.onClusters.emplace_back(
                int(i), int(std::ranges::find(nodes, cluster->origin->members.front()) - nodes.begin()));
    for (const InterstageModule* interstage : AllInterstages()) record.interstages.push_back(interstage->size());
    return record;
}

void BayRecord::Lift() {
    const PartBuilder& builder = *BuildManager::main->builder;
    // Parts let go of the cluster magnets before the symmetry groups, to which the clusters
    // belong, are dissolved.
    for (BuildNode* node : AllNodes())
        if (ClusterOf(*node)) {
            node->parentMagnet->SetOccupied(false);
            node->parentMagnet = nullptr;
        }
    // The loop ends only because Dissolve takes the group out of the list.
    while (!builder.symmetry->symmetryOrigins.empty())
        builder.symmetry->Dissolve(*builder.symmetry->symmetryOrigins.back());
    builder.staging->Clear();
}

void BayRecord::Restore() const {
    const PartBuilder& builder = *BuildManager::main->builder;
    const std::vector<BuildNode*> nodes = AllNodes();
    builder.symmetry->LoadSymmetryOrigins(symmetryOrigins, nodes);
    // Needs the symmetry groups back in place, as the engine's clusterMagnet is used here without
    // a check.
    for (const auto& [part, engine] : onClusters) {
        nodes[part]->parentMagnet = nodes[engine]->clusterMagnet;
        nodes[part]->parentMagnet->SetOccupied(true);
    }
    builder.staging->SetTarget(stages.ToStagingData(AllParts()));
    // Sizes come last and are set as saved, not measured; equal ones are left alone.
    const std::vector<InterstageModule*> all = AllInterstages();
    for (std::size_t i = 0; i < std::min(all.size(), interstages.size()); ++i)
        if (all[i]->size() != interstages[i]) all[i]->SetSize(interstages[i]);
}
