// What the map can point at and draw the way of.
#pragma once

#include "game/space/orbits/Location.h"
#include "game/tools/core/Obs.h"

class Trajectory;

// Can be chosen in the world or on the map: players, planets, landmarks, buildings, points of an orbit, burns.
class ISelectable {
public:
    virtual std::string DisplayName() const = 0;           // empty for what has none
    virtual std::string CustomName() const { return ""; }  // given by the player; may be empty
    std::string GetCustomOrDisplayName() const { return CustomName().empty() ? DisplayName() : CustomName(); }
    virtual Location GetLocation() const = 0;  // now

    virtual ~ISelectable() { onDestroy(); }
    Event<>& OnDestroy() { return onDestroy; }

private:
    Event<> onDestroy;
};

using Selectable_Local = Obs_Destroyable<ISelectable>;

class ITrajectoryProvider {
public:
    virtual ~ITrajectoryProvider() = default;
    virtual const Trajectory& GetTrajectory() = 0;
};
