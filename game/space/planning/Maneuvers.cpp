/*
 * Owns the nodes of a flight plan and keeps them in the order in which they are flown, while the
 * links between parent and child carry changes from each node to those after it. Adding or
 * removing a node therefore mends both the list and the links, and joining two nodes recalculates
 * the rest of the chain. Saving writes the list in order, and loading rebuilds it from the front,
 * as a node may need the way of the one before it.
 */
#include "game/space/planning/Maneuvers.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "game/space/planning/Craft.h"
#include "game/space/planning/ManeuverSave.h"

namespace {
auto FindNode(auto& nodes, const ManeuverNode* node) {
    return std::find_if(nodes.begin(), nodes.end(), [&](const auto& one) { return one.get() == node; });
}

// Who missed a burn isn't on the ways that it would have led to.
bool IsOff(const ManeuverNode& node) { return node.cachedBurn.IsMissed() || (node.parent && IsOff(*node.parent)); }

// Who has left the way to his first burn since then finds it where it was.
std::optional<Orbit> OrbitOf(const ManeuverSave& save, ITrajectoryProvider& before) {
    const Orbit* orbit = before.GetTrajectory().GetOrbit(save.time);
    const auto place = save.location ? std::optional(save.location->ToLocation(save.time)) : std::nullopt;
    if (place && !(orbit && orbit->LeadsTo(*place))) return Orbit::TryCreateOrbit(*place);
    return orbit ? std::optional(*orbit) : std::nullopt;
}
}

ManeuverNode& Maneuvers::InsertNode(const Orbit& orbit, double burnTime, ManeuverNode* parent, int skips) {
    auto made = std::make_unique<ManeuverNode>(owner, orbit, burnTime, skips);
    ManeuverNode& node = *made;
    const auto place = FindNode(maneuvers, parent);
    // Without a parent nothing is found, and the new node becomes the first.
    if (place == maneuvers.end()) {
        ManeuverNode* next = DropMissed(burnTime);
        maneuvers.insert(maneuvers.begin(), std::move(made));
        node.SetChild(next);
        return node;
    }
    node.child = parent->child;
    // Linked by hand, since the new node has no way to hand on yet. Joining it to its parent below
    // then recalculates all of them in order.
    if (node.child) node.child->parent = &node;
    maneuvers.insert(std::next(place), std::move(made));
    parent->SetChild(&node);
    return node;
}

// Returns the one that follows; what was to follow a missed one goes too if there is no time left for it.
ManeuverNode* Maneuvers::DropMissed(double before) {
    const ManeuverNode* next = nullptr;
    while (!maneuvers.empty()) {
        ManeuverNode& first = *maneuvers.front();
        // Take a missed burn at 100 that is over, followers at 300 and 700, and a new burn at 500.
        // The first goes because it is over, the second because it followed a dropped one and
        // comes too early, and the third stays. After a burn that was flown, the follower stays
        // whatever its time.
        if (!first.cachedBurn.IsOver() && (&first != next || first.Time() > before)) break;
        // Read before the removal, which destroys the node.
        next = first.cachedBurn.IsMissed() || &first == next ? first.child : nullptr;
        RemoveNode(first);
    }
    return maneuvers.empty() || maneuvers.front()->Time() < before ? nullptr : maneuvers.front().get();
}

bool Maneuvers::CanAddNodeAt(double burnTime, const ManeuverNode* parent) const {
    if (parent) return !IsOff(*parent);
    const auto next =
        std::ranges::find_if(maneuvers, [](const auto& node) { return !IsOff(*node) && !node->cachedBurn.IsOver(); });
    return next == maneuvers.end() || burnTime < (*next)->Time();
}

void Maneuvers::RemoveNode(ManeuverNode& node) {
    const auto place = FindNode(maneuvers, &node);
    if (place == maneuvers.end()) return;
    // Keeps the node alive to the end of the method: its links are still read below, and its child
    // may look at its way once more before it is joined elsewhere.
    const auto removed = std::move(*place);
    maneuvers.erase(place);
    if (node.parent) node.parent->SetChild(node.child);
    else if (node.child) node.child->LeaveParent();
}

void Maneuvers::RefreshNextOfPlayer() {
    Craft* player = Craft::flown.get();
    const Maneuvers* plan = player ? player->GetManeuvers() : nullptr;
    if (plan && !plan->maneuvers.empty()) plan->maneuvers.front()->RunUpdate();
}

std::vector<ManeuverSave> Maneuvers::Save() const {
    std::vector<ManeuverSave> saves;
    for (const auto& node : maneuvers) {
        const bool waits = node->parent && !node->IsOnWay();
        saves.push_back({node->Time(), node->Skips(), node->GetLocalDeltaV(), {}, node->hasBegun, waits});
        // A place without `waits` marks the start of a chain when loading; with it, the node still
        // follows the one before.
        if (!node->parent || waits) saves.back().location = LocationSave(node->cachedLocation);
        if (node->cachedBurn.IsOver()) saves.back().left = node->cachedBurn.remainingDeltaV;
    }
    return saves;
}

void Maneuvers::Load(const std::vector<ManeuverSave>& saves) {
    maneuvers.clear();
    for (const ManeuverSave& save : saves) {
        const bool isFirst = maneuvers.empty() || (save.location && !save.waits);
        ManeuverNode* before = isFirst ? nullptr : maneuvers.back().get();
        const auto orbit = before ? OrbitOf(save, *before) : OrbitOf(save, owner);
        if (!orbit) {
            Log::Warning("A manoeuvre that has lost its orbit is left out, and those after it");
            return;
        }
        maneuvers.push_back(std::make_unique<ManeuverNode>(owner, *orbit, save.time, save.skips, save.localDeltaV));
        // Only the first of a chain keeps this. Joining a follower that had begun would plan it
        // anew from what is left.
        maneuvers.back()->hasBegun = save.hasBegun && !before;
        const Vector3 planned = save.localDeltaV.GetWorldDeltaV(orbit->GetLocation(save.time));
        // Has to be set before the recalculation below, which carries this value over when the
        // burn's time has gone by.
        maneuvers.back()->cachedBurn.remainingDeltaV = save.left.value_or(planned);
        // Either branch also works out this node's way, on which the next save may look for its
        // orbit.
        if (before) before->SetChild(maneuvers.back().get());
        else maneuvers.back()->Recalculate();
    }
}
