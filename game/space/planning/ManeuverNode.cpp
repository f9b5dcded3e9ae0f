#include "game/space/planning/ManeuverNode.h"

#include "game/space/planning/Craft.h"

ManeuverNode::ManeuverNode(Craft& owner, const Orbit& orbit, double burnTime, int skips, const LocalDeltaV& deltaV)
    : owner(owner), parentOrbit(orbit), time(burnTime - orbit.period * skips), skips(skips), localDeltaV(deltaV) {}

void ManeuverNode::Recalculate() {
    if (parent)
        if (const Orbit* orbit = parent->GetTrajectory().GetOrbit(Time())) parentOrbit = *orbit;
    cachedBurn = Burn::Create(parentOrbit, Time(), localDeltaV);
    cachedBurn.UpdateRemainingDeltaV(parent ? parent->GetTrajectory() : owner.GetTrajectory());
    cachedLocation = cachedBurn.locationBefore;
    if (!child) return;
    child->Recalculate();
    cachedBurn.EndDrawingAt(child->Time());
}

void ManeuverNode::SetLocalDeltaV(const LocalDeltaV& deltaV) {
    localDeltaV = deltaV;
    Recalculate();
}

void ManeuverNode::SetTime(double burnTime) {
    const double shift = burnTime - Time();
    for (ManeuverNode* node = this; node; node = node->child) node->time += shift;
    Recalculate();
}

void ManeuverNode::SetSkips(int count) {
    const double wait = parentOrbit.period * (count - skips);
    for (ManeuverNode* node = child; node; node = node->child) node->time += wait;
    skips = count;
    Recalculate();
}

void ManeuverNode::IncrementSkips(double now) {
    if (!parentOrbit.period) return;
    const int missed = std::max(0, int((now - Time()) / parentOrbit.period));
    SetSkips(skips + 1 + (missed ? missed + 1 : 0));
}

void ManeuverNode::DecrementSkips(double now) {
    if (CanDecrementSkips(now)) SetSkips(skips - 1);
}

bool ManeuverNode::CanDecrementSkips(double now) const { return skips != 0 && Time() - parentOrbit.period > now; }

void ManeuverNode::SetChild(ManeuverNode* node) {
    child = node;
    if (child) child->parent = this;
    Recalculate();
}

void ManeuverNode::SetParentOrbit(const Orbit& orbit) {
    parent = nullptr;
    parentOrbit = orbit;
    Recalculate();
}
