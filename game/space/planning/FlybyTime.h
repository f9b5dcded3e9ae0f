// Does a path reach the target's orbit when the target is there?
#pragma once

class Orbit;

class FlybyTimeData {
public:
    // After `time`, against the target's first pass after `targetStartTime`
    FlybyTimeData(const Orbit& orbit, const Orbit& target, double time, double targetStartTime);

    double arrivalTime;     // at the later of the two crossings
    double targetPassTime;  // of the target, in that direction

    bool IsEarly() const { return arrivalTime < targetPassTime; }
    double TimeGap() const;
};

// How many turns of the target to wait for it: the levels that a planner has to try.
struct FlybyWindow {
    int min, max;
    // `crossing`: the way begins on an orbit that crosses the target's, else below or above it.
    static FlybyWindow GetLevels(bool crossing, bool below, const Orbit& target, const FlybyTimeData& data);
};
