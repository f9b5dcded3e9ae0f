// A transfer of fuel that the player ordered, from one group of tanks to another. It ends when that is full.
#include <algorithm>

#include "game/ships/parts/fuel/FlowModel.h"
#include "game/ships/parts/fuel/ResourceModule.h"

namespace {
constexpr double transferRate = 0.5;  // tonnes a second
constexpr double gram = 1e-6;         // tonnes: so little fuel or room is none
}

void FlowModel::ToggleFuelTransfer(const ResourceModule& tank) {
    ResourceGroup* group = GroupOf(tank);
    const auto isHere = [&](const FuelTransfer& end) { return end.group == group; };
    const bool runs = transfers.size() > 1;
    if (runs || std::ranges::any_of(transfers, isHere)) return transfers.clear();
    if (!group || !CanTransfer(group->resourceType)) return;

    // Fuel of another kind can't follow what was chosen before: begin anew here.
    if (!transfers.empty() && transfers.front().group->resourceType != group->resourceType) transfers.clear();
    transfers.push_back({tank.part, group});
}

void FlowModel::RunTransfer(double seconds) {
    if (transfers.size() != 2) return;
    ResourceGroup &from = *transfers[0].group, &to = *transfers[1].group;
    const double moved = std::min({transferRate * seconds, from.amount, to.capacity - to.amount});
    from.TakeResource(moved);
    to.PutResource(moved);
    // Left on, it would drain this tank through the next burn.
    if (std::min(from.amount, to.capacity - to.amount) < gram) transfers.clear();
}
