// Parts that were placed together as copies of each other. All hang on one parent.
#pragma once

#include <memory>
#include <vector>

#include "game/screens/build/tree/BuildNode.h"
#include "game/ships/blueprint/BuildSave.h"
#include "game/ships/parts/Magnet.h"

struct SymmetryOrigin;

// The common point under engines that stand round the axis: whatever hangs there covers all their nozzles.
// In the frame of the part that carries them.
class ClusterMagnet final : public Magnet {
public:
    Magnet* forwarded = nullptr;  // the real point of that part, in their midst
    SymmetryOrigin* origin = nullptr;

    void SetOccupied(bool value) override;
};

struct SymmetryOrigin {
    SymmetryMode mode = SymmetryMode::Radial;
    std::vector<BuildNode*> members;               // radial: in order of their angle; mirror: the second is the image
    std::unique_ptr<ClusterMagnet> clusterMagnet;  // none: no engine cluster

    BuildNode* GetParentNode() const { return members.front()->parent; }
};
