// Who is flown, and what time warp, burns and navigation ask of him.
#pragma once

#include <optional>

#include "game/space/orbits/Location.h"
#include "game/space/planets/MapObjects.h"

class Maneuvers;

// Anything the player can be: a rocket, an astronaut, a flag.
class Craft : public ISelectable, public ITrajectoryProvider {
public:
    static inline Ref<Craft> flown;  // none is possible; PlayerController changes it

    virtual double restSpeed() const { return 0.03; }  // m/s over the ground; what is slower stands still
    virtual bool IsAtRest() const { return !GetLocation().GetVel_TargetRelative(true).IsLongerThan(restSpeed()); }
    virtual const Maneuvers* GetManeuvers() const { return nullptr; }
    virtual Maneuvers* GetManeuvers() { return nullptr; }

    // Engines
    virtual bool HasBurningEngines() const { return false; }
    virtual bool FliesItsPlan() const { return false; }  // pushes while it holds the direction of the next burn
    // m/s² with the liquid engines that are on, else the lit boosters, else with what the next stage lights; none for
    // what can't burn.
    virtual std::optional<double> GetAcceleration() const { return {}; }

    virtual void OnTargetLost() {}  // there is nothing left to steer relative to
};
