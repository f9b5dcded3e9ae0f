/*
 * Finds burns along the flight that bring a ship to a target's orbit, or to the target itself, by
 * handing tests to the halving search. For a departure from a parking orbit it first looks for the
 * moment at which the target will be where the transfer arrives, building a trial transfer for
 * each guess. For an encounter from a fixed start it instead tries several passes of the target,
 * fits the length of the way to each, and keeps the smallest burn.
 */
#include "game/space/planning/EncounterPlanner.h"

#include "engine/math/Rotation.h"
#include "game/space/orbits/Kepler.h"
#include "game/space/orbits/OrbitIntersection.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/BurnSearch.h"
#include "game/space/planning/FlybyTime.h"

namespace {
BurnRange BurnsFrom(const Location& start) { return {start, start.planet->GetEscapeVelocity(start.Radius())}; }

bool IsBelow(const Location& start, const Orbit& target) {
    return start.Radius() < target.GetRadiusInDirection(start.pos);
}
}

std::optional<Orbit> EncounterPlanner::FindOrbitToTarget(const Location& start, const Orbit& target, double tolerance) {
    const bool below = IsBelow(start, target);
    const auto missedBy = [&](const Orbit& way) { return std::abs(OrbitIntersection::GetGap(way, target)); };
    // From below, a way that misses is too weak. From above, a miss means too strong a burn, and a
    // way that reaches the orbit counts as too weak. Both searches close in on the speed at which
    // the miss equals `tolerance`, so the last try may lie just outside it; the tenth more in the
    // second test lets that one pass.
    return SearchOrbit(BurnsFrom(start), {[&](const Orbit& way) { return below == (missedBy(way) > tolerance); },
                                          [&](const Orbit& way) { return missedBy(way) < 1.1 * tolerance; }});
}

double EncounterPlanner::GetPhaseOffset(double time, const Orbit& way, const Orbit& target) {
    const double meeting = OrbitIntersection::GetMeetingAnomaly(way, target);
    const double arrival = way.GetNextTimeAtTrueAnomaly(time, meeting);
    return Orbit::GetTrueAnomalyOnOther(target, way, target.GetTrueAnomaly(arrival)) - meeting;
}

// Both go on turning until then: what counts is by how much the one is faster. Where a way isn't round, that changes on
// it; so the moment is looked for in steps, and each of them tells how fast the target is gained on there.
std::optional<double> EncounterPlanner::FindDeparture(const DepartureTimes& span, const Orbit& current,
                                                      const Orbit& target, const WayAt& wayAt) {
    const bool sameTurn = Double3::Dot(current.localToWorldMatrix.Up(), target.localToWorldMatrix.Up()) > 0;
    const double targetTurn = sameTurn ? target.meanMotion : -target.meanMotion;  // radians a second
    // The lead shrinks by this much for each second of waiting. With turns of 6000 s and 60000 s
    // in the same sense, the same lead comes back after about 6667 s; in opposite senses after
    // about 5455 s. With equal rates it never changes, `again` is infinite and there is no
    // departure to find.
    const double gain = current.meanMotion - targetTurn;
    const double again = 2 * pi / std::abs(gain);  // seconds from one to the next
    if (!current.period || !std::isfinite(again)) return {};
    const auto leadAt = [&](double time) -> std::optional<double> {
        const auto way = wayAt(time);
        return way ? std::optional(Kepler::NormalizeAngle(GetPhaseOffset(time, *way, target))) : std::nullopt;
    };
    const auto first = leadAt(span.from);
    if (!first) return {};
    double wait = *first / gain;
    // A lead that could only be closed in the past is met one round later.
    if (wait < 0) wait += again;
    double time = span.from + wait, rate = 0, leadBefore = 0;
    for (int step = 0; step < 3 && time <= span.to; ++step) {
        const auto lead = leadAt(time);
        if (!lead) return {};
        const Location burn = current.GetLocation(time);
        // The first rate is the ship's angular speed at this very point, less the target's. Later
        // ones come from how much the lead really fell over the last step, held between a third
        // and three times the rate before, so that it can't change sign or vanish.
        if (step == 0) rate = Double3::Cross(burn.pos, burn.vel).magnitude() / burn.pos.sqrMagnitude() - targetTurn;
        else if (wait != 0) rate *= std::clamp((leadBefore - *lead) / wait / rate, 1 / 3.0, 3.0);
        // At most a quarter turn at once, as the rate holds only near this point.
        wait = std::clamp(*lead / rate, -current.period / 4, current.period / 4);
        leadBefore = *lead;
        time += wait;
        if (time < span.from) time += again;
    }
    return time <= span.to ? std::optional(time) : std::nullopt;
}

std::optional<Orbit> EncounterPlanner::FindTransferFromOrbit(const DepartureTimes& span, const Orbit& current,
                                                             const Orbit& target, double tolerance) {
    const auto wayAt = [&](double time) { return FindOrbitToTarget(current.GetLocation(time), target, tolerance); };
    const auto time = FindDeparture(span, current, target, wayAt);
    return time ? wayAt(*time) : std::nullopt;
}

std::optional<Orbit> EncounterPlanner::PlanEncounter(const Location& start, const Orbit& current, const Orbit& target,
                                                     double tolerance) {
    const bool crossing = OrbitIntersection::Crosses(current, target);
    const auto reaching = crossing ? current : FindOrbitToTarget(start, target, tolerance);
    if (!reaching) return {};

    // Turns of the target are counted from its last pass through the direction of the start, here
    // and in the levels below.
    const double targetStartTime =
        target.GetLastTimeAtTrueAnomaly(start.time, target.GetTrueAnomalyOfDirection(start.pos));
    const auto levels = FlybyWindow::GetLevels(crossing, IsBelow(start, target), target,
                                               {*reaching, target, start.time, targetStartTime});
    std::optional<Orbit> best;
    for (int level = levels.min; level <= levels.max; ++level) {
        const auto timesOf = [&](const Orbit& way) {
            return FlybyTimeData(way, target, start.time, targetStartTime + target.period * level);
        };
        const auto isTooWeak = [&](const Orbit& way) {
            const double gap = OrbitIntersection::GetGap(way, target);
            // First the way has to reach the orbit, where the sign of the gap tells the side. Once
            // it does, arriving before the target calls for a stronger burn, which makes the way
            // longer and the arrival later.
            return std::abs(gap) > tolerance ? gap < 0 : timesOf(way).IsEarly();
        };
        const auto fits = [&](const Orbit& way) {
            return std::abs(OrbitIntersection::GetGap(way, target)) <= tolerance &&
                   timesOf(way).TimeGap() <= 0.001 * target.period;
        };
        auto way = SearchOrbit(BurnsFrom(start), {isTooWeak, fits});
        if (!way || (best && BurnOf(*best, start) <= BurnOf(*way, start))) continue;
        way->SetEncounter(nullptr, timesOf(*way).arrivalTime, false);
        best = way;
    }
    return best;
}
