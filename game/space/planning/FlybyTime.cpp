/*
 * Compares when a way gets to the target's orbit with when the target passes that place, and tells
 * from the difference which of the target's turns are worth trying.
 */
#include "game/space/planning/FlybyTime.h"

#include "game/space/orbits/Orbit.h"
#include "game/space/orbits/OrbitIntersection.h"

FlybyTimeData::FlybyTimeData(const Orbit& orbit, const Orbit& target, double time, double targetStartTime) {
    const auto crossings = OrbitIntersection::GetCrossings(orbit, target);
    const double first = orbit.GetNextTimeAtTrueAnomaly(time, crossings.first);
    const double second = orbit.GetNextTimeAtTrueAnomaly(time, crossings.second);
    const double angle = first >= second ? crossings.first : crossings.second;
    arrivalTime = std::max(first, second);
    targetPassTime =
        target.GetNextTimeAtTrueAnomaly(targetStartTime, Orbit::GetTrueAnomalyOnOther(orbit, target, angle));
}

double FlybyTimeData::TimeGap() const { return std::abs(arrivalTime - targetPassTime); }

FlybyWindow FlybyWindow::GetLevels(bool crossing, bool below, const Orbit& target, const FlybyTimeData& data) {
    const double wait = data.arrivalTime - data.targetPassTime;
    if (!target.period || !std::isfinite(wait)) return {0, 0};  // one of them passes only once, or never
    // With a wait of 2.3 turns the level is 2. From below, a stronger burn arrives later and meets
    // pass 3; from above, a weaker one arrives earlier and meets pass 2. A crossing orbit can be
    // changed either way, so both are tried.
    const int level = int(std::floor(wait / target.period));
    if (crossing) return {level, level + 1};
    return below ? FlybyWindow{level + 1, level + 1} : FlybyWindow{level, level};
}
