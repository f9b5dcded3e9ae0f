#include "game/space/planning/Maneuvers.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "game/space/planning/Craft.h"
#include "game/space/planning/ManeuverSave.h"

namespace {
auto FindNode(auto& nodes, const ManeuverNode* node) {
    return std::find_if(nodes.begin(), nodes.end(), [&](const auto& one) { return one.get() == node; });
}

std::optional<Orbit> OrbitOf(const ManeuverSave& save, ManeuverNode* before) {
    if (save.location) return Orbit::TryCreateOrbit(save.location->ToLocation(save.time));
    const Orbit* orbit = before ? before->GetTrajectory().GetOrbit(save.time) : nullptr;
    return orbit ? std::optional(*orbit) : std::nullopt;
}
}

ManeuverNode& Maneuvers::InsertNode(const Orbit& orbit, double burnTime, ManeuverNode* parent) {
    auto made = std::make_unique<ManeuverNode>(owner, orbit, burnTime);
    ManeuverNode& node = *made;
    const auto place = FindNode(maneuvers, parent);
    if (place == maneuvers.end()) {
        ManeuverNode* next = DropMissed(burnTime);
        node.Recalculate();
        maneuvers.insert(maneuvers.begin(), std::move(made));
        if (next) node.SetChild(next);
        return node;
    }
    node.child = parent->child;
    if (node.child) node.child->parent = &node;
    maneuvers.insert(std::next(place), std::move(made));
    parent->SetChild(&node);
    return node;
}

// Returns the burn that was to follow, if there is still time for it.
ManeuverNode* Maneuvers::DropMissed(double before) {
    ManeuverNode* next = nullptr;
    while (!maneuvers.empty()) {
        ManeuverNode& first = *maneuvers.front();
        if (!first.cachedBurn.IsOver() && (&first != next || first.Time() > before)) break;
        next = first.child;
        RemoveNode(first);
    }
    return next;
}

bool Maneuvers::CanAddNodeAt(double burnTime, const ManeuverNode* parent) const {
    // Who missed a burn isn't on the ways that it would have led to.
    const auto next = std::ranges::find_if(maneuvers, [isMissed = false](const auto& node) mutable {
        isMissed = node->cachedBurn.IsOver() || (isMissed && node->parent);
        return !isMissed;
    });
    return next == maneuvers.end() || burnTime < (*next)->Time() || FindNode(maneuvers, parent) != maneuvers.end();
}

void Maneuvers::RemoveNode(ManeuverNode& node) {
    const auto place = FindNode(maneuvers, &node);
    if (place == maneuvers.end()) return;
    const auto removed = std::move(*place);
    maneuvers.erase(place);
    if (node.parent) node.parent->SetChild(node.child);
    else if (node.child) {
        const Orbit* orbit = owner.GetTrajectory().GetOrbit(node.Time());
        node.child->SetParentOrbit(orbit ? *orbit : node.parentOrbit);
    }
}

void Maneuvers::RefreshNextOfPlayer() {
    Craft* player = Craft::flown.get();
    const Maneuvers* plan = player ? player->GetManeuvers() : nullptr;
    if (plan && !plan->maneuvers.empty())
        plan->maneuvers.front()->cachedBurn.UpdateRemainingDeltaV(player->GetTrajectory());
}

std::vector<ManeuverSave> Maneuvers::Save() const {
    std::vector<ManeuverSave> saves;
    for (const auto& node : maneuvers) {
        saves.push_back({node->Time(), node->Skips(), node->GetLocalDeltaV(), {}});
        if (!node->parent) saves.back().location = LocationSave(node->cachedLocation);
    }
    return saves;
}

void Maneuvers::Load(const std::vector<ManeuverSave>& saves) {
    maneuvers.clear();
    for (const ManeuverSave& save : saves) {
        ManeuverNode* before = save.location || maneuvers.empty() ? nullptr : maneuvers.back().get();
        const auto orbit = OrbitOf(save, before);
        if (!orbit) {
            Log::Warning("A manoeuvre that has lost its orbit is left out, and those after it");
            return;
        }
        maneuvers.push_back(std::make_unique<ManeuverNode>(owner, *orbit, save.time, save.skips, save.localDeltaV));
        if (before) before->SetChild(maneuvers.back().get());
        else maneuvers.back()->Recalculate();
    }
}
