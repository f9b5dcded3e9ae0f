// One step of a flight plan: at a place on an orbit, perhaps some turns from now, the speed changes.
// Changing a node carries on to all that follow it.
#pragma once

#include "game/space/planets/MapObjects.h"
#include "game/space/planning/Burn.h"

class Craft;

class ManeuverNode final : public Object, public ISelectable, public ITrajectoryProvider {
public:
    ManeuverNode(Craft& owner, const Orbit& orbit, double burnTime, int skips = 0, const LocalDeltaV& deltaV = {});

    Craft& owner;
    Orbit parentOrbit;               // on which it burns
    ManeuverNode* parent = nullptr;  // whose burn leads to that orbit; none: the owner is on it already
    ManeuverNode* child = nullptr;
    bool IsOnWay() const;  // what comes before it leads around its planet then; else it waits there

    Location cachedLocation;  // of the burn
    std::string DisplayName() const override { return ""; }
    Location GetLocation() const override { return cachedLocation; }
    Burn cachedBurn;
    const Trajectory& GetTrajectory() override { return cachedBurn.fullTrajectory; }

    const LocalDeltaV& GetLocalDeltaV() const { return localDeltaV; }
    void SetLocalDeltaV(const LocalDeltaV& deltaV);

    // When it burns. Those after it move along, or keep their time from the lowest point where the way passes by a
    // planet.
    double Time() const { return time + parentOrbit.period * skips; }
    void SetTime(double burnTime);

    // Whole turns to wait before the burn
    int Skips() const { return skips; }
    void SetSkips(int count);
    void IncrementSkips(double now);
    void DecrementSkips(double now);
    bool CanDecrementSkips(double now) const;

    // The first one keeps its place on the way that its owner is on, whatever he does before it. Once he has begun it,
    // he flies it where it was planned. Who moves it then has only the rest left to fly.
    bool hasBegun = false;
    void RunUpdate();  // every frame while he is flown

    // Joins the next node to this one, or this one to its owner's way.
    void SetChild(ManeuverNode* node);
    void LeaveParent();

    void Recalculate();

private:
    const Trajectory& WayBefore() const;
    void FollowParent();
    void MoveTo(const Orbit& orbit, double burnTime, int turns);
    void Place(const Orbit& orbit, double burnTime, int turns);
    void Shift(double seconds);  // and those after it
    void FollowOwner();
    double FindTimeOn(const Orbit& way) const;
    void PlanRest();

    double time;  // of the burn without skips
    int skips;
    std::optional<double> sinceLowest;  // seconds, if it was placed where the way passes by its planet
    LocalDeltaV localDeltaV;
};
