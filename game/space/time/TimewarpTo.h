// Carries the world to a chosen moment at one speed, and stops there exactly.
#pragma once

#include <optional>

class Orbit;

class TimewarpTo {
public:
    static inline TimewarpTo* main = nullptr;  // of the flight scene
    TimewarpTo() { main = this; }
    ~TimewarpTo();
    TimewarpTo(const TimewarpTo&) = delete;

    struct WarpRequest {
        double targetTime;
        bool showTargetOnMap;  // the map marks where the active player will be
    };
    std::optional<WarpRequest> warp;  // the one that runs

    // Takes a few seconds of real time, fewer with a higher factor.
    // False when the player may not warp now, which is then told, or when the time has passed.
    bool TimewarpToTime(double targetTime, bool showTargetOnMap, double factor);
    bool StartTimewarp(const Orbit& orbit, double trueAnomaly, double from);  // to the first passage there from then on

    void OnStopTimewarp() { warp.reset(); }
};
