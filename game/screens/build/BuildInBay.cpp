/*
 * Carries a build between the bay and its record, in both directions. Create walks the nodes once
 * and gives each part a number, its place in the list; parents, waiting trees, groups and stages
 * refer to parts by that number. Load checks the record before it empties the bay, then makes the
 * nodes and hangs them into trees, restores the symmetry groups, links the magnets and sets the
 * stages. That order matters: links need the parents and groups, and stages need the finished list
 * of parts.
 */
#include "game/screens/build/BuildInBay.h"

#include <algorithm>
#include <stdexcept>

#include "engine/math/NumberText.h"
#include "game/screens/build/BayFloor.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/undo/BayRecord.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/tools/localisation/Loc.h"

namespace {
// A magnet of an engine cluster is written as the place of its origin in symmetryOrigins, counted
// from 0, so the third origin gives "CL:2". Other magnets get their reference from the part they
// belong to.
std::string ReferenceTo(const Part& part, const Magnet* magnet, const BuildSymmetry& symmetry) {
    const auto* cluster = dynamic_cast<const ClusterMagnet*>(magnet);
    if (!cluster) return part.GetMagnetRef(magnet);
    const auto& origins = symmetry.symmetryOrigins;
    const auto own =
        std::find_if(origins.begin(), origins.end(), [&](auto& one) { return one.get() == cluster->origin; });
    return "CL:" + std::to_string(own - origins.begin());
}

// Parts of a group hang on one parent, and a part is in one group. Other groups do no harm: they are left out.
std::vector<SymmetryOriginSave> SoundGroups(const BuildSave& save) {
    // One flag for each part of the record. Flags are set after a group has passed, so a group
    // that is left out doesn't block a later one. With the groups {1, 2} and {2, 3} on parent 0,
    // the first is kept and the second dropped whole, because 2 is taken; 3 stays free for another
    // group.
    std::vector<bool> grouped(save.parts.size());
    std::vector<SymmetryOriginSave> sound;
    for (const SymmetryOriginSave& origin : save.symmetryOrigins) {
        // A root has no node entry and gives -1, so a group that begins with a root is left out
        // below.
        const auto parentOf = [&](int index) { return save.nodes[index] ? save.nodes[index]->parentIndex : -1; };
        const auto& parts = origin.partIndices;
        if (parts.empty() || parentOf(parts.front()) < 0) continue;
        if (std::ranges::any_of(
                parts, [&](int index) { return grouped[index] || parentOf(index) != parentOf(parts.front()); }))
            continue;
        for (const int index : parts) grouped[index] = true;
        sound.push_back(origin);
    }
    return sound;
}

// The group behind "CL:2"; none for other references
const SymmetryOriginSave* ClusterOf(const BuildSave& save, const std::string& reference) {
    // Stays unset until ReadNumberText succeeds, so the range tests have to come after it in the
    // same chain of conditions. The number counts in the record's own list, not in the shorter one
    // from SoundGroups; a group left out there doesn't shift it.
    int index;
    if (!reference.starts_with("CL:")) return nullptr;
    const bool isKnown = ReadNumberText(std::string_view(reference).substr(3), index) && index >= 0 &&
                         index < int(save.symmetryOrigins.size());
    // An empty group is refused too, because LinkMagnets takes the first part of the group.
    if (!isKnown || save.symmetryOrigins[index].partIndices.empty())
        throw std::runtime_error("there is no engine cluster " + reference);
    return &save.symmetryOrigins[index];
}

// A type of its own, so that ReasonFor can tell this message, already in the player's language,
// from the internal ones.
struct UnknownPart : std::runtime_error {
    using runtime_error::runtime_error;
};

using Nodes = std::vector<BuildNode*>;

// Parts in the order of the record; each hangs on an earlier or a later one.
Nodes BuildTrees(const BuildSave& save, PartBuilder& builder) {
    // Owns the nodes until a parent or a grid takes them over. The plain pointers in nodes stay
    // valid through those moves and keep the order of the record.
    std::vector<std::unique_ptr<BuildNode>> made;
    Nodes nodes;
    for (const PartSave& part : save.parts) {
        made.push_back(std::make_unique<BuildNode>(part.CreatePart()));
        nodes.push_back(made.back().get());
    }
    // Runs after the loop that makes the nodes, so a part can hang on one that comes later in the
    // record. A child moves into its parent and leaves an empty pointer behind; what remains in
    // made are the roots. With parents none, 0, 0, entries 1 and 2 go into node 0, and the next
    // loop hands just entry 0 to a grid.
    for (std::size_t i = 0; i < made.size(); ++i) {
        if (!save.nodes[i]) continue;
        nodes[i]->parent = nodes[save.nodes[i]->parentIndex];
        nodes[i]->parent->children.push_back(std::move(made[i]));
    }
    for (std::size_t i = 0; i < made.size(); ++i) {
        if (!made[i]) continue;
        // inactiveNodeTrees lists roots by their number; the whole branch below such a root waits
        // with it.
        const bool waits = std::ranges::find(save.inactiveNodeTrees, int(i)) != save.inactiveNodeTrees.end();
        BuildHolder& grid = waits ? builder.inactive_Holder : builder.build_Holder;
        PartBuilder::SetBranchParent(*made[i], *grid.holder, true);
        if (waits)
            for (Part* part : made[i]->GetAllParts()) PartBuilder::SetPartTransparentRender(*part, false);
        grid.AddRootNode(std::move(made[i]));
    }
    return nodes;
}

// Needs the parents from BuildTrees and the groups from LoadSymmetryOrigins. A reference to a
// cluster is resolved through the clusterMagnet of the group's first part, others through the
// parent.
void LinkMagnets(const BuildSave& save, const Nodes& nodes) {
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        const auto& link = save.nodes[i];
        if (!link) continue;
        const SymmetryOriginSave* cluster = ClusterOf(save, link->parentMagnet);
        nodes[i]->parentMagnet = cluster ? nodes[cluster->partIndices.front()]->clusterMagnet
                                         : nodes[i]->parent->part->GetMagnetByRef(link->parentMagnet);
        nodes[i]->myMagnet = nodes[i]->part->GetMagnetByRef(link->myMagnet);
        // Comes after both magnets of this node are set; nodes further down the list don't have
        // theirs yet.
        PartBuilder::OnAttach(*nodes[i]);
    }
}

// A record without a camera leaves rotation and distance as they are, but the focus is taken over
// in either case. Has to come after ClearBuildArea and SetBuildMode, which both move the camera
// themselves.
void PlaceCamera(const BuildSave& save) {
    GameCamera& camera = BuildManager::main->camera();
    if (save.camera) {
        camera.cameraHolder->transform.SetLocalRotation(FromEuler(Double3(save.camera->rotation)));
        camera.distance = save.camera->distance;
    }
    camera.focusPoint = {save.cameraPosition_Horizontal, save.cameraPosition_Vertical, 0};
}
}

BuildSave BuildInBay::Create(const std::optional<std::string>& saveName) {
    const BuildManager& bay = *BuildManager::main;
    const PartBuilder& builder = *bay.builder;
    const GameCamera& camera = bay.camera();
    BuildSave save;
    save.saveName = saveName;
    save.camera = CameraSave{ToEuler(camera.cameraHolder->transform.localRotation()), float(camera.distance)};
    save.vertical = bay.buildMode == BuildOrientation::Vertical;
    save.cameraPosition_Vertical = float(camera.focusPoint.y);
    save.cameraPosition_Horizontal = float(camera.focusPoint.x);
    save.mode = builder.symmetry->mode();
    save.symmetryCount = builder.symmetry->SymmetryCount();

    // This order decides the numbers in the record. A parent has to come before its children,
    // since places would give 0 for a node not yet entered.
    const Nodes nodes = BayRecord::AllNodes();
    std::unordered_map<const BuildNode*, int> places;
    std::vector<Part*> parts;
    for (const BuildNode* node : nodes) {
        places[node] = int(parts.size());
        if (!node->parent && builder.inactive_Holder.Holds(*node->part)) save.inactiveNodeTrees.push_back(places[node]);
        parts.push_back(node->part);
        save.parts.emplace_back(*node->part);
        // Roots get an empty entry, so that nodes and parts keep the same length and numbering. A
        // tank on a capsule gives an empty entry 0, and an entry 1 with parent 0.
        save.nodes.emplace_back();
        if (!node->parent) continue;
        save.nodes.back() = {places[node->parent],
                             ReferenceTo(*node->parent->part, node->parentMagnet, *builder.symmetry),
                             node->part->GetMagnetRef(node->myMagnet)};
    }
    save.symmetryOrigins = builder.symmetry->SaveSymmetryOrigins(nodes);
    save.stages = StagesSave::FromStagingData(parts, builder.staging->target);
    return save;
}

// Problems other than an unknown part carry texts for the log, so the player gets one general
// sentence for them.
std::string BuildInBay::ReasonFor(const std::exception& problem) {
    return dynamic_cast<const UnknownPart*>(&problem) ? problem.what() : std::string(Loc::Build_Is_Damaged());
}

// Everything that could go wrong goes wrong here, before the bay is touched.
void BuildInBay::CheckForBay(const BuildSave& save) {
    save.Check();
    for (const PartSave& part : save.parts)
        if (!PartsLoader::main->Find(part.n)) throw UnknownPart(Loc::Build_Needs_Unknown_Part().Inject(part.n, "part"));
    // ClusterOf is called just for its exception; what it finds is dropped here and looked up
    // again in LinkMagnets.
    for (const auto& node : save.nodes)
        if (node) ClusterOf(save, node->parentMagnet);
    if (save.stages) save.stages->Check(int(save.parts.size()));
}

void BuildInBay::Load(const BuildSave& save) {
    CheckForBay(save);
    BuildManager& bay = *BuildManager::main;
    PartBuilder& builder = *bay.builder;
    bay.ClearBuildArea();
    // ClearBuildArea forgets the name, so it is set afterwards.
    bay.saveName = save.saveName;
    bay.SetBuildMode(save.vertical ? BuildOrientation::Vertical : BuildOrientation::Horizontal, false);
    PlaceCamera(save);

    const Nodes nodes = BuildTrees(save, builder);
    builder.symmetry->SetConfiguration(save.mode, save.symmetryCount, false);
    builder.symmetry->LoadSymmetryOrigins(SoundGroups(save), nodes);
    LinkMagnets(save, nodes);

    std::vector<Part*> parts;
    for (const BuildNode* node : nodes) parts.push_back(node->part);
    // A record without stages keeps the staging that ClearBuildArea emptied; ProcessPlacement runs
    // in both cases.
    if (save.stages) builder.staging->SetTarget(save.stages->ToStagingData(parts));
    builder.staging->ProcessPlacement();
    bay.warnings->UpdateWarnings(builder.build_Holder.nodes());
    bay.floor->StandAtOnce(builder);
}
