// What the map can point at and draw the way of.
#pragma once

#include "game/core/Obs.h"

class Trajectory;

// Can be chosen in the world or on the map: players, planets, points of an orbit, manoeuvre nodes.
class ISelectable {
public:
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
