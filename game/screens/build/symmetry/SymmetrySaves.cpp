// Symmetry groups in blueprints and undo steps: parts stand there by their place in a list.
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/ships/parts/Part.h"

// Turns pointers into indices of the given list, so the same list order is needed when loading.
std::vector<SymmetryOriginSave> BuildSymmetry::SaveSymmetryOrigins(const std::vector<BuildNode*>& nodes) const {
    std::unordered_map<const BuildNode*, int> places;
    for (std::size_t i = 0; i < nodes.size(); ++i) places[nodes[i]] = int(i);
    std::vector<SymmetryOriginSave> saves;
    for (const auto& origin : symmetryOrigins) {
        // Looks at the first member alone. The group has to be in the list as a whole or not at
        // all, since places.at below throws for a member that is absent.
        if (!places.contains(origin->members.front())) continue;  // it is in the player's hand
        SymmetryOriginSave& save = saves.emplace_back();
        save.mode = origin->mode;
        for (const BuildNode* member : origin->members) save.partIndices.push_back(places.at(member));
        const ClusterMagnet* cluster = origin->clusterMagnet.get();
        if (!cluster) continue;
        save.engineCluster = true;
        // A pointer would mean nothing after loading, so the real point is kept by its reference
        // on the parent.
        save.engineClusterMagnet = origin->GetParentNode()->part->GetMagnetRef(cluster->forwarded);
        save.engineClusterPos = cluster->position;
        save.engineClusterDir = cluster->direction;
    }
    return saves;
}

// The nodes must already hang in their tree, because the cluster's point is looked up on the
// parent of the first member.
void BuildSymmetry::LoadSymmetryOrigins(const std::vector<SymmetryOriginSave>& saves,
                                        const std::vector<BuildNode*>& nodes) {
    for (const SymmetryOriginSave& save : saves) {
        auto origin = std::make_unique<SymmetryOrigin>();
        origin->mode = save.mode;
        // An index outside the list, a negative one included, throws here.
        for (const int index : save.partIndices) origin->members.push_back(nodes.at(std::size_t(index)));
        // GetParentNode reads the first member, so an empty group must not get that far.
        const bool isCluster = save.engineCluster && !origin->members.empty();
        Magnet* midst =
            isCluster ? origin->GetParentNode()->part->GetMagnetByRef(save.engineClusterMagnet.value_or("")) : nullptr;
        // If the parent no longer has the point, the group is still loaded, but without its
        // cluster. Position and direction come from the save and are not measured again.
        if (midst) {
            origin->clusterMagnet = std::make_unique<ClusterMagnet>();
            origin->clusterMagnet->type = Regular;
            origin->clusterMagnet->position = save.engineClusterPos;
            origin->clusterMagnet->direction = save.engineClusterDir;
            origin->clusterMagnet->forwarded = midst;
        }
        AddOrigin(std::move(origin));
    }
}
