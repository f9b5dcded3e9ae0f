// Where the copies of a branch go. Pure geometry: it changes nothing.
#pragma once

#include <optional>

#include "engine/math/Rotation.h"
#include "game/screens/build/symmetry/SymmetryOrigin.h"
#include "game/screens/build/tree/MagnetConnection.h"

class BuildSymmetry;

// One copy, in the scene
struct SymmetryPlacement {
    Double3 position;
    Rotation rotation = NoRotation();
    bool mirrored = false;  // its z axis points the other way
    BuildNode* parent = nullptr;
    Magnet* parentMagnet = nullptr;  // none: the surface
};

struct SymmetryPlacements {
    std::vector<SymmetryPlacement> copies;
    SymmetryOrigin* followed = nullptr;  // the group that the parent belongs to

    // None when one of the copies has no place: then the branch is placed alone.
    static std::optional<SymmetryPlacements> Find(const BuildSymmetry& symmetry, const MagnetConnection& connection);
};

// The common point of engines that point the same way, round a point of their parent. Else none.
std::unique_ptr<ClusterMagnet> FindClusterMagnet(const BuildNode& parent, const std::vector<BuildNode*>& engines);
