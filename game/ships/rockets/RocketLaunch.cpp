// From a blueprint to rockets that stand on the pad.
#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "game/ships/blueprint/BlueprintName.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/parts/StandingBox.h"
#include "game/ships/parts/crew/HatchModule.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/rockets/LowerToGround.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"
#include "game/tools/localisation/Loc.h"

namespace {
constexpr double suspiciousColliderSize = 100;  // metres

// One index, the place in the blueprint, finds a part, its children and its entry in save.nodes.
// The children of waiting trees are listed too, but their roots are missing from roots.
struct Tree {
    std::vector<int> roots;
    std::vector<std::vector<int>> children;  // by the place in the blueprint
    std::vector<Part*> parts;                // none for those that wait aside
};

// A node without a value marks a root. With nodes {none, parent 0, parent 0, none} and tree 3
// waiting, children[0] becomes {1, 2}, roots {0}, and parts[3] stays null. Indices are used
// unchecked here, so each parentIndex has to lie within save.parts.
Tree BuildParts(const BuildSave& save) {
    Tree tree;
    tree.children.resize(save.parts.size());
    std::vector<int> roots;
    for (int i = 0; i < int(save.nodes.size()); ++i)
        if (save.nodes[i]) tree.children[save.nodes[i]->parentIndex].push_back(i);
        else roots.push_back(i);

    tree.parts.resize(save.parts.size());
    const std::function<void(int)> build = [&](int index) {
        tree.parts[index] = &save.parts[index].CreatePart();
        for (const int child : tree.children[index]) build(child);
    };
    for (const int root : roots) {
        const auto& waiting = save.inactiveNodeTrees;
        if (std::find(waiting.begin(), waiting.end(), root) != waiting.end()) continue;
        tree.roots.push_back(root);
        build(root);
    }
    return tree;
}

// One value that is no number would spread to the whole rocket and its crew.
void RefuseBrokenParts(const Tree& tree) {
    const auto isSound = [](const Part* part) {
        if (!part) return true;
        // A NaN or infinity in the pose, the centre of mass or the mass ends up in this product,
        // so one test of its length covers them all.
        const Double3 moment = part->transform().PointToWorld(Double3(part->centerOfMass)) * part->mass;
        return std::isfinite(moment.sqrMagnitude());
    };
    const auto broken = std::ranges::find_if_not(tree.parts, isSound);
    if (broken == tree.parts.end()) return;
    // The name is taken first, because its part is destroyed next. The whole tree goes, not just
    // the broken part: no rocket owns these parts yet, and the throw ends the launch.
    const std::string name = (*broken)->GetDisplayName();
    for (Part* part : tree.parts)
        if (part) part->object().Destroy();
    throw std::runtime_error(Loc::Launch_With_Broken_Part().Inject(name, "part").ToString());
}

// Visits the index itself, then its branches depth first, so a parent comes before what hangs on
// it.
void ForEachBelow(const Tree& tree, int index, const std::function<void(int)>& act) {
    act(index);
    for (const int child : tree.children[index]) ForEachBelow(tree, child, act);
}

void SetSymmetryGroups(const BuildSave& save, const Tree& tree) {
    for (int group = 0; group < int(save.symmetryOrigins.size()); ++group)
        for (const int first : save.symmetryOrigins[group].partIndices)
            ForEachBelow(tree, first, [&](int index) {
                // Branches in waiting trees have no part to mark. Where one origin lies below
                // another, the higher group number wins, since it is written later.
                if (tree.parts[index]) tree.parts[index]->symmetryIndex = group;
            });
}

void WarnOfHugeColliders(const Part& part) {
    part.object().ForEachBelow<Collider>([&](const Collider& collider) {
        // The length compared is the diagonal of the box: 60 by 60 by 60 metres gives about 104
        // and is reported, though no side reaches 100. The launch goes on all the same.
        const Double3 size = collider.worldBox().size();
        if (!collider.IsMarked() && size.IsLongerThan(suspiciousColliderSize))
            Log::Warning("Part:" + part.object().name + ", Collider:" + collider.object().name +
                         " has BoundingBox size:" + std::to_string(size.magnitude()) +
                         ", Must have some wrong configuration");
    });
}

std::vector<std::vector<Part*>> ShipsOf(const Tree& tree) {
    std::vector<std::vector<Part*>> ships;
    for (const int root : tree.roots) {
        std::vector<Part*>& parts = ships.emplace_back();
        ForEachBelow(tree, root, [&](int index) { parts.push_back(tree.parts[index]); });
    }
    return ships;
}

// From the bay to the launch place: the middle of the underside comes to stand on it.
Double3 OffsetToGround(const Tree& tree) {
    Bounds all;
    for (Part* part : tree.parts) {
        if (!part) continue;
        WarnOfHugeColliders(*part);
        all.Add(StandingBox({part}));
    }
    if (all.IsEmpty()) return {};
    // A box with its centre at x 5, z -1 and its underside at y 2 gives (-5, -2, 1).
    return {-all.centre().x, -all.lowest.y, -all.centre().z};
}

void MoveToLaunchPlace(const Tree& tree, const LaunchLocation& launch) {
    // Measured once, before any part moves, and shared by all ships, which so keep their
    // distances. The shift comes before the launch rotation, so everything turns about the launch
    // place.
    const Double3 offset = OffsetToGround(tree);
    for (Part* part : tree.parts)
        if (part)
            part->transform().SetPose(launch.position + launch.rotation * (part->transform().position() + offset),
                                      launch.rotation * part->transform().rotation());
}

// "CL:" names the common point of an engine cluster, which is none of the parent's own.
std::string OwnMagnet(const std::string& reference) { return reference.starts_with("CL:") ? "" : reference; }

JointGroup CollectPartsAndJoints(const BuildSave& save, const Tree& tree, int root) {
    std::vector<Part*> parts;
    std::vector<Joint> joints;
    // The root has no node and so adds no joint: a tree of n parts yields n - 1. The parent's part
    // is there, as it belongs to the same built tree.
    ForEachBelow(tree, root, [&](int index) {
        parts.push_back(tree.parts[index]);
        if (const auto& node = save.nodes[index])
            joints.push_back({tree.parts[node->parentIndex], tree.parts[index], OwnMagnet(node->parentMagnet),
                              OwnMagnet(node->myMagnet)});
    });
    return {std::move(joints), std::move(parts)};
}

// What can only roll is driven, wherever it begins.
Control_Mode FirstMode(const Rocket& rocket, const LaunchLocation& launch) {
    const bool hasEngines = !rocket.GetModules<EngineModule>().empty() || !rocket.GetModules<BoosterModule>().empty();
    if (WheelModule::IsRover(rocket) && !hasEngines) return Control_Mode::Rover;
    return launch.runway ? Control_Mode::Aircraft : Control_Mode::Direct;
}

Rocket& StandUp(JointGroup group, const LaunchLocation& launch) {
    Rocket& rocket = RocketAssembly::AssembleRocket({.group = std::move(group),
                                                     .rotation = launch.rotation,
                                                     .stationaryData = StationaryData::New(),
                                                     .location = [](const Rocket& made) {
                                                         // This runs with the assembled rocket, as the
                                                         // position comes from its centre of mass. The rest
                                                         // of the view's location is taken over as it is.
                                                         Location place = WorldView::main->viewLocation;
                                                         place.time = TimewarpManager::WorldTime();
                                                         place.pos = WorldView::ToPlanet_Pos(made.rb->centreOfMass());
                                                         place.vel = {};
                                                         return place;
                                                     }});
    rocket.object().Get<FlightLogs>()->NewSpawn(launch.id);
    rocket.rotation->control_Mode = FirstMode(rocket, launch);
    rocket.rotation->sas_Mode = StabilizationMode::Stabilize;
    for (HatchModule* hatch : rocket.GetModules<HatchModule>()) hatch->SetOpen(false, HatchModule::Pace::AtOnce);
    return rocket;
}

StagingData StagesFor(const BuildSave& save, const Tree& tree, const Rocket& rocket) {
    if (!save.stages) return {};
    // Stages that can't be restored cost the ship its stages, not the launch: the error is logged
    // and the list starts empty.
    try {
        return save.stages->ForLaunch(tree.parts, rocket.jointGroup.parts);
    } catch (const std::exception& error) {
        Log::Error(std::string("blueprint: ") + error.what());
        return {};
    }
}
}

Rocket* RocketAssembly::CreateRocketFromBlueprint(const BuildSave& save, const LaunchLocation& launch) {
    save.Check();
    const Tree tree = BuildParts(save);
    // Has to come before assembly: up to here there are just loose parts, which can be destroyed
    // without leaving half a rocket.
    RefuseBrokenParts(tree);
    SetSymmetryGroups(save, tree);
    LowerToGround(ShipsOf(tree));
    MoveToLaunchPlace(tree, launch);

    std::vector<Rocket*> rockets;
    for (const int root : tree.roots) {
        Rocket& rocket = StandUp(CollectPartsAndJoints(save, tree, root), launch);
        rocket.staging->data = StagesFor(save, tree, rocket);
        // If another ship that is no debris already bears "Swift", this one becomes "Swift 2".
        rocket.ClaimName(ShownBlueprintName(save.saveName.value_or("")));
        rockets.push_back(&rocket);
    }
    const auto controlled =
        std::find_if(rockets.begin(), rockets.end(), [](const Rocket* one) { return one->hasControl; });
    // The first ship with control is preferred, else the first one. Null comes back if no tree was
    // built.
    if (controlled != rockets.end()) return *controlled;
    return rockets.empty() ? nullptr : rockets.front();
}
