// A transfer of fuel that the player ordered, from one group of tanks to another.
#include <algorithm>

#include "game/ships/parts/fuel/FlowModel.h"
#include "game/ships/parts/fuel/ResourceModule.h"

namespace {
constexpr double transferRate = 0.5;  // tonnes a second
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
}
