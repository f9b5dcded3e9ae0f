/*
 * Turns a target moment into one warp speed and keeps the request in warp; for an orbit it first
 * works out when the given point is passed.
 */
#include "game/space/time/TimewarpTo.h"

#include "engine/log/Log.h"
#include "game/space/orbits/Orbit.h"
#include "game/space/time/TimewarpManager.h"

TimewarpTo::~TimewarpTo() {
    if (main == this) main = nullptr;
}

bool TimewarpTo::TimewarpToTime(double targetTime, bool showTargetOnMap, double factor) {
    TimewarpManager& clock = *TimewarpManager::main;
    const double seconds = targetTime - clock.worldTime;
    // Negated, so that a NaN target is refused too.
    if (!(seconds >= 1)) {
        Log::Error("Invalid warp time");
        return false;
    }
    if (!TimewarpManager::CanTimewarp(TimewarpManager::Refusal::NoWarp)) return false;

    // Real time grows only with the logarithm: 1000 seconds at factor 1 give 1000 / 5 = 200x,
    // which takes 5 seconds.
    const double speed = seconds / (std::log10(seconds) + 2) * factor;
    clock.SetState(std::clamp(speed, 3.0, clock.MaxTimewarpSpeed()), {.realtime = false});
    warp = {targetTime, showTargetOnMap};
    return true;
}

bool TimewarpTo::StartTimewarp(const Orbit& orbit, double trueAnomaly, double from) {
    const double earliest = std::max(TimewarpManager::WorldTime(), from - 1);
    return TimewarpToTime(orbit.GetNextTimeAtTrueAnomaly(earliest, trueAnomaly), true, 1);
}
