// What a planned change of speed leads to: the state before and after it, the way from there,
// and how much of it is still to be flown.
#pragma once

#include "game/space/orbits/Trajectory.h"
#include "game/space/planning/LocalDeltaV.h"

class Burn {
public:
    static Burn Create(const Orbit& orbit, double time, const LocalDeltaV& deltaV);

    Location locationBefore, locationAfter;
    LocalDeltaV localDeltaV;
    Trajectory fullTrajectory;   // where it leads
    Trajectory drawnTrajectory;  // the same, up to the next burn
    bool finished = false;       // done or given up: to be taken off the plan

    const Orbit* GetOutputOrbit() const;  // none when the burn ends all motion
    void EndDrawingAt(double time);

    // What is still to be flown, against the way the craft is really on; in the planet's space frame. It stays once
    // that way is another one, far from the place of the burn; and whoever pushes long after he is done means something
    // else.
    Vector3 remainingDeltaV{0};
    void UpdateRemainingDeltaV(const Trajectory& real);
    std::string GetRemainingDeltaVText() const;

    // The time it takes the active player, half of it before the planned moment
    static double GetBurnDuration(double deltaV);
    struct Window {
        double start, end;
    };
    Window GetBurnStartEnd() const;
    bool StartsWithin(double seconds) const;  // from now on
    bool IsOver() const;                      // its time has gone by, flown or not
    bool IsMissed() const;                    // then too much of it was left
    bool IsDone() const;                      // nothing is left that would be worth a push
};
