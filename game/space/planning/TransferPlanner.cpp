/*
 * Searches for burns that lead out of a planet's sphere of influence and on to an orbit around its
 * parent. Aim holds the geometry at the time of leaving and supplies the tests by which the
 * searches judge an escape path. The two FindEjection functions ask only that the target's orbit
 * is reached; the two PlanTransfer functions go through Cheapest, which also matches the time of
 * arrival. The planet that is left must have a parent body.
 */
#include "game/space/planning/TransferPlanner.h"

#include "game/space/orbits/OrbitIntersection.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/FlybyTime.h"

namespace {
// What the way is tested against, seen from the planet that is left at `time`.
struct Aim {
    // Members are initialised in the order they are declared: up, outwards and targetStartTime
    // read target, time and planet, so they must stay below them.
    const Orbit& target;
    const double time, tolerance;
    const Location planet;  // around its parent
    const Double3 up = Double3::Cross(planet.pos, planet.vel);
    const bool outwards = target.GetRadiusInDirection(planet.pos) > planet.Radius();
    const double targetStartTime = target.GetLastTimeAtTrueAnomaly(time, target.GetTrueAnomalyOfDirection(planet.pos));

    Aim(const Planet& left, const Orbit& target, double time, double tolerance)
        : target(target), time(time), tolerance(tolerance), planet(left.orbit.GetLocation(time)) {}

    // Only the part of the path around the parent counts, in metres and without regard to the
    // side.
    double MissedBy(const EscapePath& path) const { return std::abs(OrbitIntersection::GetGap(path.beyond, target)); }
    // Who falls inwards too fast passes the parent on the wrong side.
    bool IsOverdone(const EscapePath& path) const {
        // The way then circles the parent against the planet's own sense, so its normal points
        // away from up.
        return !outwards && Double3::Dot(path.beyond.localToWorldMatrix.Up(), up) < 0;
    }
    // A level shifts the target by whole periods: level 2 lets it start two turns after its last
    // pass through the planet's direction.
    FlybyTimeData TimesOf(const EscapePath& path, int level) const {
        return {path.beyond, target, path.beyond.orbitStartTime, targetStartTime + target.period * level};
    }

    // With a tolerance of 2500 m the first test turns false at a miss of 2500 m, while the second
    // holds below 2625 m. The slack keeps a way that ends just beside that border.
    BurnTests<EscapePath> Reach() const {
        return {[this](const EscapePath& path) { return !IsOverdone(path) && MissedBy(path) > tolerance; },
                [this](const EscapePath& path) { return MissedBy(path) < 1.05 * tolerance; }};
    }
    BurnTests<EscapePath> Meet(int level) const {
        return {
            [this, level](const EscapePath& path) {
                // Must come first: an overdone way may miss by far, which the next line would take
                // for a burn that is too small.
                if (IsOverdone(path)) return false;
                // Once the orbit is reached, timing decides, and its sense turns round between
                // outward and inward ways.
                return MissedBy(path) > tolerance || TimesOf(path, level).IsEarly() == outwards;
            },
            [this, level](const EscapePath& path) { return TimesOf(path, level).TimeGap() <= 0.001 * target.period; }};
    }
    FlybyWindow Levels(const EscapePath& reaching) const {
        return FlybyWindow::GetLevels(false, outwards, target, {reaching.beyond, target, time, targetStartTime});
    }
};

BurnRange BurnsFrom(const Location& start) {
    // The parent's escape velocity is taken at the planet's periapsis less its SOI, the nearest to
    // the parent that a way can begin, where that speed is greatest.
    const Planet &planet = *start.planet, &parent = *planet.parentBody;
    return {start,
            planet.GetEscapeVelocity(start.Radius()) + parent.GetEscapeVelocity(planet.orbit.periapsis - planet.SOI)};
}

// Along with the planet to get outwards, against it to fall inwards
double ExitAngle(const Orbit& start, const Aim& aim) {
    return start.GetTrueAnomalyOfDirection(aim.outwards ? aim.planet.vel : -aim.planet.vel);
}

double BurnOf(const Orbit& escape, const Orbit& start) {
    // The same point has a different true anomaly on each orbit, so it is asked for twice with the
    // orbits swapped.
    const double there = OrbitIntersection::GetMeetingAnomaly(escape, start);
    const double here = OrbitIntersection::GetMeetingAnomaly(start, escape);
    return Double3::Distance(escape.GetVelocityAtTrueAnomaly(there), start.GetVelocityAtTrueAnomaly(here));
}

// Tries all levels; the smallest burn wins.
template <class Start, class Search>
std::optional<Transfer> Cheapest(const Start& start, const Aim& aim, const Search& search) {
    // The first search ignores timing. Its way tells which levels are worth trying, and if even
    // that fails, no level can succeed.
    const auto reaching = search(aim.Reach());
    if (!reaching) return {};
    std::optional<Transfer> best;
    const FlybyWindow levels = aim.Levels(*reaching);
    for (int level = levels.min; level <= levels.max; ++level) {
        auto path = search(aim.Meet(level));
        if (!path) continue;
        // Ends the way at the meeting, so that it is not drawn or followed beyond it.
        path->beyond.SetEncounter(nullptr, aim.TimesOf(*path, level).arrivalTime, false);
        const double deltaV = BurnOf(path->escape, start);
        if (!best || deltaV < best->deltaV) best = {*path, deltaV};
    }
    return best;
}
}

std::optional<EscapePath> TransferPlanner::FindEjection(const Location& start, const Orbit& target, double tolerance) {
    const Aim aim(*start.planet, target, start.time, tolerance);
    return SearchEscape(BurnsFrom(start), aim.Reach());
}

// The time places the planets; the burn itself lies at the exit angle on the orbit, not where the
// craft is at that time.
std::optional<EscapePath> TransferPlanner::FindEjectionFromOrbit(const Orbit& start, double time, const Orbit& target,
                                                                 double tolerance) {
    const Aim aim(*start.planet, target, time, tolerance);
    return SearchEscapeFrom(start, time, ExitAngle(start, aim), aim.Reach());
}

std::optional<Transfer> TransferPlanner::PlanTransfer(const Location& start, const Orbit& target, double tolerance) {
    const Aim aim(*start.planet, target, start.time, tolerance);
    return Cheapest(start, aim, [&](const auto& tests) { return SearchEscape(BurnsFrom(start), tests); });
}

std::optional<Transfer> TransferPlanner::PlanTransferFromOrbit(const Orbit& start, double time, const Orbit& target,
                                                               double tolerance) {
    const Aim aim(*start.planet, target, time, tolerance);
    return Cheapest(start, aim,
                    [&](const auto& tests) { return SearchEscapeFrom(start, time, ExitAngle(start, aim), tests); });
}
