/*
 * Keeps the register of symmetry groups, the player's choice of mode and count, and the way from a
 * part to its copies. symmetryOrigins owns the groups and nodeOrigins points from member to group,
 * so adding, dissolving and forgetting have to change both. To find copies, a lookup climbs from a
 * part to the nearest group member and then takes the same path down from the other members;
 * repeated edits rest on that. While a branch from a group is in hand, its choice replaces the
 * player's, which is stored and given back afterwards.
 */
#include "game/screens/build/symmetry/BuildSymmetry.h"

#include <algorithm>
#include <utility>

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/tree/PartPath.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(BuildSymmetry)

void ClusterMagnet::SetOccupied(bool value) {
    occupied = value;
    if (forwarded) forwarded->SetOccupied(value);
    // Without an origin the loop runs over an empty list. AddOrigin sets it, so until then only
    // the forwarded magnet hears of the change.
    for (const BuildNode* member : origin ? origin->members : std::vector<BuildNode*>())
        if (const EngineModule* engine = member->part->GetModule<EngineModule>())
            if (Magnet* nozzle = member->part->GetMagnetByRef(engine->nozzleMagnetRef)) nozzle->SetOccupied(value);
}

// The player's choice

void BuildSymmetry::SetConfiguration(SymmetryMode mode, int count, bool showMessage) {
    choice.mode = mode;
    // A count of 5 isn't in the list and becomes 1. The choice is complete before the event goes
    // out, so listeners that ask for mode or count get the new values.
    choice.count = std::ranges::find(SymmetryCounts, count) != std::end(SymmetryCounts) ? count : 1;
    onConfigurationChanged();
    if (!showMessage) return;
    const std::string name = Loc::Symmetry();
    MsgDrawer::ShowMsg(mode == SymmetryMode::Mirror ? name + ": " + Loc::Mirror_Mode().ToString()
                                                    : name + " " + std::to_string(choice.count) + "x");
}

BuildSymmetry::Choice BuildSymmetry::ChoiceOf(const SymmetryOrigin& group) {
    // Counts the members as they are now: a group of four that has lost one gives 3.
    return {group.mode, int(group.members.size())};
}

std::optional<BuildSymmetry::Choice> BuildSymmetry::ChoiceFor(BuildNode& held) const {
    // A choice kept from an earlier putting aside goes before whatever group the part is in now.
    if (const auto aside = choicesAside.find(&held); aside != choicesAside.end()) return aside->second;
    const auto own = FindRegisteredAncestor(held);
    // A member itself has the choice of its group. A part further down has it only if the next
    // member holds the same part at the same place; otherwise it was added to one side alone.
    if (!own || (own->node != &held && GetCounterparts(held).empty())) return {};
    return ChoiceOf(*own->origin);
}

void BuildSymmetry::TakeOverChoice(BuildNode& held) {
    // Has to come before the erase, because ChoiceFor looks into choicesAside first. The kept
    // entry is thus used up by taking the part in hand.
    choiceOfHeld = ChoiceFor(held);
    choicesAside.erase(&held);
    // With an equal choice nothing is stored, and GiveBackChoice later has nothing to restore.
    if (!choiceOfHeld || *choiceOfHeld == choice) return;
    chosenBeforeHolding = choice;
    SetConfiguration(choiceOfHeld->mode, choiceOfHeld->count, true);
}

void BuildSymmetry::KeepChoiceFor(const BuildNode& putAside) {
    // Reads choiceOfHeld, so it must run before GiveBackChoice, which empties it.
    if (choiceOfHeld) choicesAside[&putAside] = *choiceOfHeld;
}

void BuildSymmetry::GiveBackChoice() {
    choiceOfHeld.reset();
    // The exchange empties the stored choice as it reads it, so a second call changes nothing.
    if (const auto before = std::exchange(chosenBeforeHolding, {})) SetConfiguration(before->mode, before->count, true);
}

// Groups

SymmetryOrigin* BuildSymmetry::LookupOriginDirect(const BuildNode& node) const {
    const auto found = nodeOrigins.find(&node);
    return found == nodeOrigins.end() ? nullptr : found->second;
}

void BuildSymmetry::AddOrigin(std::unique_ptr<SymmetryOrigin> origin) {
    for (BuildNode* member : origin->members) {
        // These plain pointers stay valid after the move below: it hands over ownership, while the
        // group stays where it is in memory.
        nodeOrigins[member] = origin.get();
        member->clusterMagnet = origin->clusterMagnet.get();
    }
    if (origin->clusterMagnet) origin->clusterMagnet->origin = origin.get();
    symmetryOrigins.push_back(std::move(origin));
}

void BuildSymmetry::Dissolve(SymmetryOrigin& origin) {
    // The members let go of the cluster point first, since it is destroyed with its group. The
    // erase at the end ends the life of `origin`, so callers can't use their reference afterwards.
    for (BuildNode* member : origin.members) {
        member->clusterMagnet = nullptr;
        nodeOrigins.erase(member);
    }
    std::erase_if(symmetryOrigins, [&](const auto& one) { return one.get() == &origin; });
}

void BuildSymmetry::Forget(BuildNode& branch) {
    // Members outside the branch stay in their group, which goes on smaller, even with one left.
    // Groups that have run empty are removed only after the walk.
    branch.ForEach([&](BuildNode& node) {
        choicesAside.erase(&node);
        const auto found = nodeOrigins.find(&node);
        if (found == nodeOrigins.end()) return;
        std::erase(found->second->members, &node);
        node.clusterMagnet = nullptr;
        nodeOrigins.erase(found);
    });
    std::erase_if(symmetryOrigins, [](const auto& origin) { return origin->members.empty(); });
}

std::vector<ClusterMagnet*> BuildSymmetry::GetFreeClusters() const {
    std::vector<ClusterMagnet*> clusters;
    for (const auto& origin : symmetryOrigins) {
        ClusterMagnet* cluster = origin->clusterMagnet.get();
        const BuildNode* carrier = origin->GetParentNode();
        if (cluster && !cluster->occupied && !cluster->forwarded->occupied && carrier &&
            BuildManager::main->builder->build_Holder.Holds(*carrier->part))
            clusters.push_back(cluster);
    }
    return clusters;
}

std::optional<BuildSymmetry::Registered> BuildSymmetry::FindRegisteredAncestor(BuildNode& node) const {
    // The indices are gathered from the part upwards and then reversed. For child 2 of child 0 of
    // a member, 2 and then 0 are pushed, which gives the path {0, 2}. A member itself has an empty
    // path.
    std::vector<int> path;
    for (BuildNode* at = &node; at; at = at->parent) {
        if (SymmetryOrigin* origin = LookupOriginDirect(*at)) {
            std::ranges::reverse(path);
            return Registered{origin, at, std::move(path)};
        }
        path.push_back(at->ChildIndex());
    }
    return {};
}

std::vector<BuildNode*> BuildSymmetry::GetCounterparts(BuildNode& node) const {
    std::vector<BuildNode*> counterparts;
    const auto own = FindRegisteredAncestor(node);
    if (!own) return counterparts;
    const auto& members = own->origin->members;
    // The round starts after the part's own member: in a group A, B, C, D, a part on B gets those
    // on C, D and A.
    const auto first = std::size_t(std::ranges::find(members, own->node) - members.begin());
    for (std::size_t i = 1; i < members.size(); ++i) {
        BuildNode* found = PartPath::TryResolveChildPath(*members[(first + i) % members.size()], own->path);
        // Stops here instead of skipping the gap, because ProcessModification derives the angle
        // from the place in this list. Left out in the middle, one copy would give all later ones
        // the wrong angle.
        if (!found || found->part->object().name != node.part->object().name) break;
        counterparts.push_back(found);
    }
    return counterparts;
}

std::vector<Part*> BuildSymmetry::GetSymmetricalParts(const Part& part) const {
    std::vector<Part*> parts;
    BuildNode* node = BuildManager::main->builder->build_Holder.TryGetNode(part);
    if (!node) return parts;
    for (const BuildNode* copy : GetCounterparts(*node)) parts.push_back(copy->part);
    return parts;
}

AttachMode BuildSymmetry::GetAttachMode(const BuildNode& node) {
    // The surface point on a parent's magnet counts as a surface attachment that receives a
    // magnet, unless that magnet is Regular; then it is a plain magnet connection.
    const bool bySurfacePoint = node.myMagnet && node.myMagnet == node.part->_attachToSurfaceData;
    if (!node.parentMagnet) return AttachMode::SurfaceAttach;
    return bySurfacePoint && !node.parentMagnet->Is(Regular) ? AttachMode::SurfaceAttachReceiveMagnet
                                                             : AttachMode::Magnet;
}

std::optional<MagnetConnection> BuildSymmetry::TryGetAttachData(BuildNode& node) {
    if (!node.parent) return {};
    return MagnetConnection{node.parent, &node, node.parentMagnet, node.myMagnet, GetAttachMode(node)};
}

void BuildSymmetry::ProcessModification(BuildNode& node,
                                        const std::function<void(BuildNode&, const Double3&, double)>& radial,
                                        const std::function<void(const SymmetryOrigin&, BuildNode&)>& mirror) const {
    const auto copies = GetCounterparts(node);
    if (!copies.empty()) {
        const SymmetryOrigin& origin = *FindRegisteredAncestor(node)->origin;
        // Copies turn about the up axis of the part that carries the group, not that of their own
        // parent, which may lie further down.
        const Double3 axis = origin.GetParentNode()->part->transform().up();
        for (std::size_t i = 0; i < copies.size(); ++i)
            if (origin.mode == SymmetryMode::Mirror) mirror(origin, *copies[i]);
            else radial(*copies[i], axis, 360.0 / double(origin.members.size()) * double(i + 1));
    }
    radial(node, {}, 0);
}

void BuildSymmetry::Clear() {
    // Groups and the pointers to them go together. The stored choices are dropped before the reset
    // to a single radial part, so no later call can bring an old one back.
    DestroyDuplicates();
    symmetryOrigins.clear();
    nodeOrigins.clear();
    choicesAside.clear();
    chosenBeforeFollowing = chosenBeforeHolding = choiceOfHeld = {};
    SetConfiguration(SymmetryMode::Radial, 1, false);
}
