/*
 * Treats several tanks as one store: Refresh sums them, and taking or putting changes the fill of
 * each tank and keeps amount in step until the next Refresh.
 */
#include "game/ships/parts/fuel/ResourceGroup.h"

#include <algorithm>

#include "game/ships/parts/fuel/ResourceModule.h"

void ResourceGroup::Refresh() {
    capacity = amount = demand = supply = 0;
    for (const ResourceModule* tank : tanks) {
        capacity += tank->MaxResourceAmount();
        amount += tank->resourcePercent * tank->MaxResourceAmount();
    }
}

void ResourceGroup::TakeResource(double wanted) {
    const double taken = std::min(wanted, amount);
    if (!(taken > 0)) return;
    // Every tank keeps the same share of its fill: 1 of 4 tonnes taken turns 0.8 into 0.6.
    const double left = (amount - taken) / amount;
    for (ResourceModule* tank : tanks) tank->SetResourcePercent(tank->resourcePercent * left);
    amount -= taken;
}

void ResourceGroup::PutResource(double offered) {
    const double free = capacity - amount, put = std::min(offered, free);
    if (!(put > 0)) return;
    // Each tank gains the same share of its free room: 1 tonne into 4 free turns 0.6 into 0.7.
    for (ResourceModule* tank : tanks)
        tank->SetResourcePercent(std::min(1.0, tank->resourcePercent + (1 - tank->resourcePercent) * put / free));
    amount += put;
}
