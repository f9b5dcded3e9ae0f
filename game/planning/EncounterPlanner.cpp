/*
 * Searches for burns that lead to another orbit around the same planet, or to the body moving on
 * it. Each search hands SearchOrbit a range of burns and two tests: whether a way is too weak, and
 * whether it is good enough. FindOrbitToTarget looks at the distance between the orbits alone;
 * PlanEncounter adds the time of arrival and tries several rounds of the target. An empty result
 * means that no fitting way was found.
 */
#include "game/planning/EncounterPlanner.h"

#include "game/orbits/OrbitIntersection.h"
#include "game/planets/Planet.h"
#include "game/planning/BurnSearch.h"
#include "game/planning/FlybyTime.h"

namespace {
BurnRange BurnsFrom(const Location& start) { return {start, start.planet->GetEscapeVelocity(start.Radius())}; }

bool IsBelow(const Location& start, const Orbit& target) {
    return start.Radius() < target.GetRadiusInDirection(start.pos);
}
}

std::optional<Orbit> EncounterPlanner::FindOrbitToTarget(const Location& start, const Orbit& target, double tolerance) {
    const bool below = IsBelow(start, target);
    const auto missedBy = [&](const Orbit& way) { return std::abs(OrbitIntersection::GetGap(way, target)); };
    // From below, a way that misses is too weak. From above it is the reverse: a way within reach
    // counts as too weak, which drives the search to the edge of the reach. That edge lies at the
    // tolerance itself, so the accepted band goes a little beyond it: with 1000 m, to just under
    // 1100 m.
    return SearchOrbit(BurnsFrom(start), {[&](const Orbit& way) { return below == (missedBy(way) > tolerance); },
                                          [&](const Orbit& way) { return missedBy(way) < 1.1 * tolerance; }});
}

double EncounterPlanner::GetPhaseOffset(double time, const Orbit& way, const Orbit& target) {
    const double meeting = OrbitIntersection::GetMeetingAnomaly(way, target);
    const double arrival = way.GetNextTimeAtTrueAnomaly(time, meeting);
    // Both angles are measured on the way, so that they can be subtracted. Above zero, the target
    // is already past the meeting point.
    return Orbit::GetTrueAnomalyOnOther(target, way, target.GetTrueAnomaly(arrival)) - meeting;
}

std::optional<Orbit> EncounterPlanner::FindTransferFromOrbit(const Location& start, const Orbit& current,
                                                             const Orbit& target, double tolerance) {
    const auto way = FindOrbitToTarget(start, target, tolerance);
    if (!way) return {};
    // The start moves along by the angle the target would be ahead. This is one correction, not
    // repeated: the second search only looks for the orbit again.
    const double angle = current.GetTrueAnomalyOfDirection(start.pos) + GetPhaseOffset(start.time, *way, target);
    return FindOrbitToTarget({start.time, current.planet, false, current.GetPositionAtTrueAnomaly(angle),
                              current.GetVelocityAtTrueAnomaly(angle)},
                             target, tolerance);
}

std::optional<Orbit> EncounterPlanner::PlanEncounter(const Location& start, const Orbit& current, const Orbit& target,
                                                     double tolerance) {
    const bool crossing = OrbitIntersection::Crosses(current, target);
    const auto reaching = crossing ? current : FindOrbitToTarget(start, target, tolerance);
    if (!reaching) return {};

    const double targetStartTime =
        target.GetLastTimeAtTrueAnomaly(start.time, target.GetTrueAnomalyOfDirection(start.pos));
    const auto levels = FlybyWindow::GetLevels(crossing, IsBelow(start, target), target,
                                               {*reaching, target, start.time, targetStartTime});
    std::optional<Orbit> best;
    for (int level = levels.min; level <= levels.max; ++level) {
        // Each level lets the target go one more full period round before the meeting.
        const auto timesOf = [&](const Orbit& way) {
            return FlybyTimeData(way, target, start.time, targetStartTime + target.period * level);
        };
        // Out of reach, only the side of the miss counts. Within reach the orbits already meet, so
        // the time decides.
        const auto isTooWeak = [&](const Orbit& way) {
            const double gap = OrbitIntersection::GetGap(way, target);
            return std::abs(gap) > tolerance ? gap < 0 : timesOf(way).IsEarly();
        };
        const auto fits = [&](const Orbit& way) {
            // In time means within a thousandth of the target's period: 10 s for a period of 10000
            // s.
            return std::abs(OrbitIntersection::GetGap(way, target)) <= tolerance &&
                   timesOf(way).TimeGap() <= 0.001 * target.period;
        };
        auto way = SearchOrbit(BurnsFrom(start), {isTooWeak, fits});
        // On equal burns the earlier level stays.
        if (!way || (best && BurnOf(*best, start) <= BurnOf(*way, start))) continue;
        way->SetEncounter(nullptr, timesOf(*way).arrivalTime, false);
        best = way;
    }
    return best;
}
