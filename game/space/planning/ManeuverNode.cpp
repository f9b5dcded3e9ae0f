#include "game/space/planning/ManeuverNode.h"

#include "game/space/planning/Craft.h"
#include "game/space/time/TimewarpManager.h"

namespace {
constexpr double lastMinute = 60;  // seconds: who pushes so shortly before a burn means that burn

// Who passes a planet is there for a while only.
bool Reaches(const Orbit& way, double time) {
    return time <= way.orbitEndTime && (way.period || time >= way.orbitStartTime);
}
}

ManeuverNode::ManeuverNode(Craft& owner, const Orbit& orbit, double burnTime, int skips, const LocalDeltaV& deltaV)
    : owner(owner), localDeltaV(deltaV) {
    Place(orbit, burnTime, skips);
}

void ManeuverNode::Recalculate() {
    if (parent) FollowParent();
    const Vector3 left = cachedBurn.remainingDeltaV;
    cachedBurn = Burn::Create(parentOrbit, Time(), localDeltaV);
    if (cachedBurn.IsOver()) cachedBurn.remainingDeltaV = left;
    cachedBurn.UpdateRemainingDeltaV(WayBefore());
    cachedLocation = cachedBurn.locationBefore;
    if (parent && IsOnWay()) parent->cachedBurn.EndDrawingAt(Time());
    if (child) child->Recalculate();
}

const Trajectory& ManeuverNode::WayBefore() const { return parent ? parent->GetTrajectory() : owner.GetTrajectory(); }

bool ManeuverNode::IsOnWay() const {
    const Orbit* way = WayBefore().GetOrbit(Time());
    return way && way->planet == parentOrbit.planet && Reaches(*way, Time());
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
    if (!parentOrbit.period || !Reaches(parentOrbit, Time() + parentOrbit.period)) return;
    const int missed = std::max(0, int((now - Time()) / parentOrbit.period));
    SetSkips(skips + 1 + (missed ? missed + 1 : 0));
}

void ManeuverNode::DecrementSkips(double now) {
    PlanRest();
    if (CanDecrementSkips(now)) SetSkips(skips - 1);
}

bool ManeuverNode::CanDecrementSkips(double now) const {
    return skips != 0 && Time() - parentOrbit.period > std::max(now, parent ? parent->Time() : now);
}

void ManeuverNode::MoveTo(const Orbit& orbit, double burnTime, int turns) {
    if (child) child->Shift(burnTime - Time());
    Place(orbit, burnTime, turns);
    Recalculate();
}

void ManeuverNode::Place(const Orbit& orbit, double burnTime, int turns) {
    parentOrbit = orbit;
    skips = turns;
    time = burnTime - orbit.period * turns;
    sinceLowest = orbit.period ? std::nullopt : std::optional(burnTime - orbit.periapsisPassageTime);
}

// With the way that it is on: who waits keeps his place there.
void ManeuverNode::Shift(double seconds) {
    time += seconds;
    parentOrbit.Delay(seconds);
    if (child) child->Shift(seconds);
}

// The way before it

// It keeps its time; where the way passes by its planet, that is the time from the lowest point.
void ManeuverNode::FollowParent() {
    constexpr double inside = 1;  // seconds, at either end of the passage
    const Orbit* way = WayBefore().GetOrbit(Time(), *parentOrbit.planet);
    if (!way) return;
    if (sinceLowest && !way->period) {
        const double passage = way->periapsisPassageTime + *sinceLowest;
        Shift(std::max(way->orbitStartTime + inside, std::min(passage, way->orbitEndTime - inside)) - Time());
    }
    if (!IsOnWay()) return;
    const double before = Time();
    parentOrbit = *way;  // each turn that it waits may take longer now
    if (child) child->Shift(Time() - before);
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
