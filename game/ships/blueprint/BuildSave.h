// A blueprint: everything that lies in the building bay. A launch turns it into rockets.
#pragma once

#include "game/ships/blueprint/CameraSave.h"
#include "game/ships/blueprint/PartSave.h"
#include "game/ships/staging/StagesSave.h"

enum class SymmetryMode { Radial, Mirror };
enum class BuildOrientation { Vertical, Horizontal };

// By which points a part hangs on its parent. "N:3" names a part's fourth point,
// "CL:0" the common point of the first symmetry group, an engine cluster; an empty text is a surface.
struct BuildNodeSave {
    int parentIndex = 0;
    std::string parentMagnet, myMagnet;
};
template <> struct TextForm<BuildNodeSave> {
    static std::string Write(const BuildNodeSave& node);
    static BuildNodeSave Read(std::string_view text);
};

struct SymmetryOriginSave {
    std::vector<int> partIndices;
    SymmetryMode mode = SymmetryMode::Radial;
    bool engineCluster = false;
    std::optional<std::string> engineClusterMagnet;
    Vector3 engineClusterPos{0}, engineClusterDir{0};
    FIELDS(SymmetryOriginSave, partIndices, mode, engineCluster, engineClusterMagnet, engineClusterPos,
           engineClusterDir)
};

struct BuildSave {
    std::optional<std::string> saveName;
    std::optional<CameraSave> camera;
    bool vertical = false;
    float cameraPosition_Vertical = 0, cameraPosition_Horizontal = 0;
    SymmetryMode mode = SymmetryMode::Radial;
    int symmetryCount = 0;
    std::vector<PartSave> parts;
    std::vector<std::optional<BuildNodeSave>> nodes;  // for each part; none for the root of a tree
    std::vector<SymmetryOriginSave> symmetryOrigins;
    std::optional<StagesSave> stages;
    std::vector<int> inactiveNodeTrees;  // roots that wait aside and are not launched

    // Indices that lead nowhere, parents in a circle: throws with the first fault.
    void Check() const;

    // Whoever sits in it, and whatever the view on it
    bool IsSameRocket(const BuildSave& other) const;

    FIELDS(BuildSave, saveName, camera, vertical, cameraPosition_Vertical, cameraPosition_Horizontal, mode,
           symmetryCount, parts, nodes, symmetryOrigins, stages, inactiveNodeTrees)
};
