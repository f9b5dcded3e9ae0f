// What the map can point at and draw the way of.
#pragma once

class Trajectory;

// Can be chosen in the world or on the map: players, planets, points of an orbit, manoeuvre nodes.
class ISelectable {
public:
    virtual ~ISelectable() = default;
};

class ITrajectoryProvider {
public:
    virtual ~ITrajectoryProvider() = default;
    virtual const Trajectory& GetTrajectory() = 0;
};
