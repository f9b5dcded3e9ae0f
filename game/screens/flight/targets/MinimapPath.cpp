/*
 * Works out which part of an orbit the minimap shows, how far it reaches, and which texts and dots
 * go with it. Find tries the fall to the ground first and then goes by the orbit's type; each case
 * sets start and sweep as true anomalies, and the bounds in metres. BuildPoints later turns the
 * same start and sweep into a line, once the caller has derived a scale from the bounds. Points
 * have the planet's centre as origin and the lowest point of the orbit straight above it.
 */
#include "game/screens/flight/targets/MinimapPath.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Rotation.h"
#include "game/space/orbits/Kepler.h"
#include "game/space/planets/Planet.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

namespace {
constexpr double turn = 2 * pi;
constexpr double farthest = 1e12;     // metres that are shown of a way that nothing ends
constexpr double withDecimals = 1e7;  // metres: longer figures have no room for them

// The way forward from one angle to the other, from 0 to just under a full turn: from 3 to -1 it
// is 2 * pi - 4 = 2.28. The ten turns keep fmod's first argument positive for angles a few turns
// apart.
double SweepTo(double angle, double from) { return std::fmod(angle + 10 * turn - from, turn); }
std::string HeightText(double height) { return Units::ToDistanceString(height, {.decimal = height < withDecimals}); }
}

Double2 MinimapPath::GetPointAtTrueAnomaly(const Orbit& orbit, double angle) {
    const double radius = orbit.GetRadiusAtTrueAnomaly(angle);
    // Angle 0 gives (0, r), a quarter turn gives (-r, 0) and pi gives (0, -r).
    return {-radius * std::sin(angle), radius * std::cos(angle)};
}

void MinimapPath::ExtendBounds(const Double2& point) {
    min_Y = std::min(min_Y, point.y);
    max_Y = std::max(max_Y, point.y);
    width_Max = std::max(width_Max, std::abs(point.x));
}

void MinimapPath::ExtendByArc(const Orbit& orbit) {
    constexpr int pieces = 16;
    // Takes 17 points with both ends, so start and sweep must be set before.
    for (int i = 0; i <= pieces; ++i) ExtendBounds(GetPointAtTrueAnomaly(orbit, start + sweep * i / pieces));
}

std::optional<MinimapPath> MinimapPath::Find(const Orbit& orbit, double surfaceRadius, double now) {
    MinimapPath path;
    path.start = orbit.GetTrueAnomaly(now);
    // A fall that fails leaves the path as it was, so the cases below start afresh. Eternal orbits
    // are left out because Close deals with the ground itself.
    if (orbit.orbitType != OrbitType::Eternal && path.Fall(orbit, surfaceRadius, now)) return path;
    switch (orbit.orbitType) {
        case OrbitType::Eternal:
            if (!path.Close(orbit, surfaceRadius)) return {};
            break;
        case OrbitType::Escape:
            if (!path.Escape(orbit, surfaceRadius, now)) return {};
            break;
        case OrbitType::Encounter: path.Encounter(orbit, surfaceRadius, now);
    }
    return path;
}

// All around the planet, or from the ground up and back down
bool MinimapPath::Close(const Orbit& orbit, double surfaceRadius) {
    // The highest point must clear the surface by at least a metre, or there is no arc to show.
    if (orbit.apoapsis - 1 < surfaceRadius) return false;
    const double halfWidth = Kepler::GetSemiMinorAxis(orbit.sma, orbit.ecc);
    apoText = HeightText(orbit.apoapsis - surfaceRadius);
    if (orbit.periapsis >= surfaceRadius) {
        sweep = turn;
        periText = HeightText(orbit.periapsis - surfaceRadius);
        dotA = 0, dotB = pi;
        min_Y = -orbit.apoapsis, max_Y = orbit.periapsis, width_Max = halfWidth;
        const bool isLow = orbit.periapsis <= orbit.planet->lowestOrbit();
        // Low orbits show the lowest point below, and long ones that stay high show it above. A
        // high, nearly round one, with ecc 0.1 for example, leaves the choice open, so that small
        // changes don't turn the picture.
        if (isLow || orbit.ecc > 0.15) isFlipped = isLow;
        return true;
    }
    start = Kepler::GetTrueAnomalyAtRadius(orbit, surfaceRadius);
    // Symmetrical about the highest point: from 2 rad the sweep is 2.28 and ends at 4.28, where
    // the orbit meets the surface again. The player's own angle, set by Find, is given up for
    // this.
    sweep = turn - 2 * start;
    dotA = pi;
    isFlipped = true;
    ExtendBounds(GetPointAtTrueAnomaly(orbit, start));
    min_Y = -orbit.apoapsis;
    // The end of the short axis. Below the surface it isn't part of the arc and would only make
    // the picture wider.
    const Double2 widest(halfWidth, orbit.periapsis - orbit.sma);
    if (std::hypot(widest.x, widest.y) > surfaceRadius) ExtendBounds(widest);
    return true;
}

// Onto the ground, before the way out or a moon comes
bool MinimapPath::Fall(const Orbit& orbit, double surfaceRadius, double now) {
    if (orbit.periapsis >= surfaceRadius) return false;
    // Negative, as the way down crosses this radius before the lowest point.
    const double ground = -Kepler::GetTrueAnomalyAtRadius(orbit, surfaceRadius);
    const double impact = orbit.GetNextTimeAtTrueAnomaly(now, ground);
    if (impact < now || impact > orbit.orbitEndTime) return false;
    sweep = SweepTo(ground, start);
    periText = Loc::Surface();
    dotA = ground;
    isFlipped = true;
    // Keeps the surface straight beneath the arc in the picture; the arc alone might not reach
    // that far.
    max_Y = surfaceRadius;
    ExtendByArc(orbit);
    return true;
}

bool MinimapPath::Escape(const Orbit& orbit, double surfaceRadius, double now) {
    // The arc ends where the planet's SOI does, or at the farthest distance shown if that is
    // nearer.
    const double limit = std::min(orbit.planet->SOI, farthest), lowest = orbit.periapsis - surfaceRadius;
    if (limit < orbit.periapsis) return false;
    const double end = Kepler::GetTrueAnomalyAtRadius(orbit, limit);
    sweep = SweepTo(end, start);
    // The height of the lowest point is written while it still lies ahead; its dot below stays
    // after the passage.
    if (lowest > 0 && now < orbit.periapsisPassageTime) periText = HeightText(lowest);
    apoText = Loc::Escape();
    dotA = end;
    if (lowest > 0) dotB = 0;
    isFlipped = false;
    max_Y = orbit.periapsis;
    ExtendByArc(orbit);
    // For a closed ellipse the full half width replaces that of the arc, so the scale doesn't
    // follow the player along it.
    if (orbit.ecc < 1) width_Max = Kepler::GetSemiMinorAxis(orbit.sma, orbit.ecc);
    return true;
}

void MinimapPath::Encounter(const Orbit& orbit, double surfaceRadius, double now) {
    const double end = orbit.GetTrueAnomaly(orbit.orbitEndTime);
    sweep = SweepTo(end, start);
    // The radius is smaller than slr within a quarter turn of the lowest point: with slr 10 and
    // ecc 0.5 it is 8 at 60 degrees.
    const bool isNearHalf = orbit.slr > orbit.GetRadiusAtTrueAnomaly(end);
    (isNearHalf ? periText : apoText) = Loc::Encounter();  // beside the place
    if (orbit.GetNextTimeAtTrueAnomaly(now, 0) <= orbit.orbitEndTime) dotA = end;
    isFlipped = false;
    max_Y = std::max(orbit.periapsis, surfaceRadius);
    // An open orbit has no highest point to measure by, so its arc is sampled instead.
    if (orbit.ecc >= 1) return ExtendByArc(orbit);
    min_Y = -orbit.apoapsis;
    width_Max = Kepler::GetSemiMinorAxis(orbit.sma, orbit.ecc);
}

std::vector<Double2> MinimapPath::BuildPoints(const Orbit& orbit, double scale) const {
    constexpr int pieces = 9;
    constexpr double bulge = 100;  // twice the area between arc and chord, canvas units
    const auto at = [&](double angle) { return GetPointAtTrueAnomaly(orbit, angle) * scale; };
    std::vector<Double2> points;
    const auto refine = [&](const auto& again, double a, double b, const Double2& from, const Double2& to) -> void {
        const double middle = (a + b) / 2;
        const Double2 between = at(middle), chord = from - to, side = from - between;
        // The cross product is the chord's length times the distance of the middle point from it:
        // 40 units by 3 make 120 and are split, 40 by 2 make 80 and stay. The tests of middle end
        // the recursion when two angles are too close to be halved.
        if (std::abs(chord.x * side.y - chord.y * side.x) > bulge && middle != a && middle != b) {
            again(again, a, middle, from, between);
            again(again, middle, b, between, to);
        } else points.insert(points.end(), {from, between});
    };
    for (int i = 0; i < pieces; ++i) {
        const double a = start + sweep * i / pieces, b = start + sweep * (i + 1) / pieces;
        refine(refine, a, b, at(a), at(b));
    }
    // Each piece leaves out its end, because the next one begins there; the last end is added
    // here.
    points.push_back(at(start + sweep));
    return points;
}
