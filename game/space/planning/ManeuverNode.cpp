#include "game/space/planning/ManeuverNode.h"

#include "game/space/planning/Craft.h"
#include "game/space/time/TimewarpManager.h"

namespace {
constexpr double lastMinute = 60;  // seconds: who pushes so shortly before a burn means that burn

// Who passes a planet is there for a while only.
bool Reaches(const Orbit& way, double time) {
    return way.period || (time >= way.orbitStartTime && time <= way.orbitEndTime);
}
}

ManeuverNode::ManeuverNode(Craft& owner, const Orbit& orbit, double burnTime, int skips, const LocalDeltaV& deltaV)
    : owner(owner), parentOrbit(orbit), time(burnTime - orbit.period * skips), skips(skips), localDeltaV(deltaV) {}

void ManeuverNode::Recalculate() {
    if (parent) FollowParent();
    cachedBurn = Burn::Create(parentOrbit, Time(), localDeltaV);
    cachedBurn.UpdateRemainingDeltaV(WayBefore());
    cachedLocation = cachedBurn.locationBefore;
    if (!child) return;
    child->Recalculate();
    if (child->IsOnWay()) cachedBurn.EndDrawingAt(child->Time());
}

const Trajectory& ManeuverNode::WayBefore() const { return parent ? parent->GetTrajectory() : owner.GetTrajectory(); }

bool ManeuverNode::IsOnWay() const {
    const Orbit* way = WayBefore().GetOrbit(Time());
    return way && way->planet == parentOrbit.planet;
}

// Changes

void ManeuverNode::SetLocalDeltaV(const LocalDeltaV& deltaV) {
    localDeltaV = deltaV;
    Recalculate();
}

void ManeuverNode::SetTime(double burnTime) {
    PlanRest();
    MoveTo(parentOrbit, burnTime, skips);
}

void ManeuverNode::SetSkips(int count) { MoveTo(parentOrbit, Time() + parentOrbit.period * (count - skips), count); }

void ManeuverNode::IncrementSkips(double now) {
    PlanRest();
    if (!parentOrbit.period) return;
    const int missed = std::max(0, int((now - Time()) / parentOrbit.period));
    SetSkips(skips + 1 + (missed ? missed + 1 : 0));
}

void ManeuverNode::DecrementSkips(double now) {
    PlanRest();
    if (CanDecrementSkips(now)) SetSkips(skips - 1);
}

bool ManeuverNode::CanDecrementSkips(double now) const { return skips != 0 && Time() - parentOrbit.period > now; }

void ManeuverNode::MoveTo(const Orbit& orbit, double burnTime, int turns) {
    const double shift = burnTime - Time();
    for (ManeuverNode* node = child; node; node = node->child) node->time += shift;
    parentOrbit = orbit;
    skips = turns;
    time = burnTime - parentOrbit.period * skips;
    Recalculate();
}

// The way before it

// It keeps its time. If the way leads around its planet at another time now, it keeps its place.
void ManeuverNode::FollowParent() {
    const Orbit* way = WayBefore().GetOrbit(Time(), *parentOrbit.planet);
    if (!way) return;
    const double shift = IsOnWay() ? 0 : FindTimeOn(*way) - Time();
    if (!Reaches(*way, Time() + shift)) return;
    for (ManeuverNode* node = this; node; node = node->child) node->time += shift;
    parentOrbit = *way;
}

void ManeuverNode::RunUpdate() {
    hasBegun = hasBegun || cachedBurn.StartsWithin(lastMinute) || owner.FliesItsPlan();
    if (hasBegun) cachedBurn.UpdateRemainingDeltaV(WayBefore());
    else FollowOwner();
}

void ManeuverNode::FollowOwner() {
    const Orbit* way = WayBefore().GetOrbit(Time(), *parentOrbit.planet);
    if (!way || way->LeadsTo(cachedLocation)) return;
    const double passage = FindTimeOn(*way);
    if (Reaches(*way, passage)) MoveTo(*way, passage, skips);
}

// On a way that comes round, the same direction from the planet; on one that passes by, as long before or after the
// lowest point. What lies ahead stays ahead.
double ManeuverNode::FindTimeOn(const Orbit& way) const {
    if (!way.period) return Time() + way.periapsisPassageTime - parentOrbit.periapsisPassageTime;
    const double now = TimewarpManager::WorldTime(), nearest = Time() - way.period / 2;
    const double earliest = Time() > now ? std::max(nearest, now) : nearest;
    return way.GetNextTimeAtTrueAnomaly(earliest, way.GetTrueAnomalyOfDirection(cachedLocation.pos));
}

// If more is left than was planned, he has missed it, and the plan stays.
void ManeuverNode::PlanRest() {
    if (!std::exchange(hasBegun, false)) return;
    const Vector3 rest = cachedBurn.remainingDeltaV;
    FollowOwner();
    if (glm::length(rest) < localDeltaV.magnitude()) SetLocalDeltaV(LocalDeltaV::FromWorldDeltaV(rest, cachedLocation));
}

// Order

void ManeuverNode::SetChild(ManeuverNode* node) {
    child = node;
    if (child) {
        child->PlanRest();
        child->parent = this;
    }
    Recalculate();
}

void ManeuverNode::LeaveParent() {
    parent = nullptr;
    FollowOwner();
}
