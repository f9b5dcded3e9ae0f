/*
 * Tries a burn of middling strength, asks the caller's tests whether it was too weak, and goes on
 * with the half that this leaves. Each search turns a share between 0 and 1 into an orbit, either
 * as a speed along the flight or as the steepness of the exit. Escapes are also followed onto the
 * orbit around the parent, so that the tests can judge both. The halves close in on the right burn
 * only if the tests change from too weak to strong enough once over the range.
 */
#include "game/space/planning/BurnSearch.h"

#include "engine/math/Rotation.h"
#include "game/space/orbits/Kepler.h"
#include "game/space/orbits/OrbitIntersection.h"
#include "game/space/planets/Planet.h"

namespace {
constexpr double MinSpeed = 10;

// What came of one burn: a way to test, or only the side on which to go on.
template <class Way> struct Attempt {
    std::optional<Way> way;
    bool isTooWeak = false;
};

// `attempt` takes a number from 0 to 1; higher ones are stronger burns.
template <class Way, class Try> std::optional<Way> Halve(int times, const BurnTests<Way>& tests, const Try& attempt) {
    double lowest = 0;
    for (int i = 1;; ++i) {
        // With 3 rounds and the right share at 0.7 it tries 0.5, 0.75 and 0.625, and the last is
        // returned if it fits. Neither 0 nor 1 itself is tried.
        const double middle = lowest + std::ldexp(1, -i);
        const Attempt<Way> made = attempt(middle);
        // Without a way the attempt's own flag decides, and an empty attempt that leaves it false
        // counts as too strong.
        if (made.way ? tests.isTooWeak(*made.way) : made.isTooWeak) lowest = middle;
        if (i == times) return made.way && tests.fits(*made.way) ? made.way : std::nullopt;
    }
}

std::optional<EscapePath> Follow(const Orbit& escape) {
    const double end = escape.orbitEndTime;
    const Orbit beyond(escape.planet->orbit.GetLocation(end) + escape.GetLocation(end));
    // Such a way leaves the parent as well, which the searches take as too strong.
    if (beyond.apoapsis >= beyond.planet->SOI) return {};
    return EscapePath{escape, beyond};
}

// The conic that touches `orbit` and passes the edge of the sphere of influence in direction `exit`,
// flying towards `exitAngle`. All angles are true anomalies on `orbit`.
std::optional<Orbit> EscapeTowards(const Orbit& orbit, double time, double exitAngle, double exit) {
    const double edge = orbit.planet->SOI, climb = exit - exitAngle + pi / 2;  // above the horizon
    const double across = edge * std::cos(climb);
    // Two conics around the same focus touch if their 1/slr differ by as much as their ecc/slr,
    // taken as vectors. The square of the unknown 1/slr cancels out, so one division solves it.
    // For a round orbit of radius 1, an edge at 10 and a climb of 60 degrees, across is 5, q is
    // -0.96, slr 1.875 and ecc 0.875, which puts the lowest point at 1 again.
    const double q = 1 / (across * across) - 2 * orbit.ecc / (across * orbit.slr) * std::sin(exitAngle) -
                     (1 - orbit.ecc * orbit.ecc) / (orbit.slr * orbit.slr);
    const double slr = 2 * (1 / edge - 1 / orbit.slr - std::cos(exit) * orbit.ecc / orbit.slr) / q;
    if (!(slr > 0) || !std::isfinite(slr)) return {};

    // The two parts are ecc times the cosine and the sine of the true anomaly at the edge.
    const double ecc = std::hypot(slr / edge - 1, slr * std::tan(climb) / edge);
    const double towardsPeriapsis = exit - std::acos((slr / edge - 1) / ecc);
    const Matrix2_Double3 plane{orbit.GetDirectionAtTrueAnomaly(towardsPeriapsis),
                                orbit.GetDirectionAtTrueAnomaly(towardsPeriapsis + pi / 2)};
    Orbit escape(slr / (1 - ecc * ecc), ecc, *orbit.planet, plane);
    const auto timeAt = [&](double angle) { return Kepler::GetMeanAnomaly(ecc, angle) / escape.meanMotion; };
    escape.period = 0;
    escape.orbitType = OrbitType::Escape;
    escape.nextPlanet = orbit.planet->parentBody;
    escape.orbitStartTime = time;
    // Puts the ship at the touching point at `time`. The end is counted from this passage, so it
    // has to be set first.
    escape.periapsisPassageTime = time - timeAt(OrbitIntersection::GetMeetingAnomaly(escape, orbit));
    escape.orbitEndTime = escape.periapsisPassageTime + timeAt(Kepler::GetTrueAnomalyAtRadius(escape, edge));
    return escape;
}
}

Location BurnRange::After(double share) const {
    Location after = start;
    after.vel = start.vel.normalized() * std::lerp(MinSpeed, topSpeed, share);
    return after;
}

double BurnOf(const Orbit& way, const Location& start) {
    return Double3::Distance(way.GetVelocityAtTrueAnomaly(way.GetTrueAnomalyOfDirection(start.pos)), start.vel);
}

std::optional<Orbit> SearchOrbit(const BurnRange& burns, const BurnTests<Orbit>& tests) {
    return Halve<Orbit>(31, tests, [&](double share) -> Attempt<Orbit> {
        const Orbit orbit(burns.After(share));
        if (orbit.apoapsis >= orbit.planet->SOI) return {};
        return {orbit};
    });
}

std::optional<EscapePath> SearchEscape(const BurnRange& burns, const BurnTests<EscapePath>& tests) {
    return Halve<EscapePath>(36, tests, [&](double share) -> Attempt<EscapePath> {
        const Orbit orbit(burns.After(share));
        if (orbit.apoapsis <= orbit.planet->SOI) return {.way = {}, .isTooWeak = true};
        return {Follow(orbit)};
    });
}

std::optional<EscapePath> SearchEscapeFrom(const Orbit& orbit, double time, double exitAngle,
                                           const BurnTests<EscapePath>& tests) {
    return Halve<EscapePath>(36, tests, [&](double share) -> Attempt<EscapePath> {
        const auto escape = EscapeTowards(orbit, time, exitAngle, exitAngle - (1 - share) * pi / 2);
        return {escape ? Follow(*escape) : std::nullopt};
    });
}
