#include "game/space/time/Mornings.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "game/space/planets/Planet.h"

namespace {
constexpr double asked = 1;           // seconds: who asks in the very moment of one means the next
constexpr double sunHeight = 27.5;    // degrees
constexpr double brighterPart = 0.8;  // of the sun's way up from its lowest point, where it never climbs that high
constexpr int steps = 256;            // in a day

double SolarDay(const Planet& planet) {
    const Planet* onItsWay = &planet;  // around the sun
    while (onItsWay->parentBody && onItsWay->parentBody->parentBody) onItsWay = onItsWay->parentBody;
    return 1 / std::abs(1 / planet.dayLength - (onItsWay->parentBody ? 1 / onItsWay->orbit.period : 0));
}

// Degrees above the horizon of a place on the ground
double SunHeightAt(const Planet& planet, const Double3& ground, double time) {
    const Double3 place = planet.SurfaceToSpace_Pos(ground, time);
    Double3 fromSun = place;
    for (const Planet* body = &planet; body->parentBody; body = body->parentBody)
        fromSun += body->orbit.GetLocation(time).pos;
    return 90 - AngleBetween(place, -fromSun);
}
}

double Mornings::NextAtSpaceCentre(const Planet& home, double now) {
    const double day = SolarDay(home), offset = 0.65 * home.dayLength;
    return offset + day * (std::floor((now + asked - offset) / day) + 1);
}

std::optional<double> Mornings::NextAt(const Location& place, double now) {
    const Planet& planet = *place.planet;
    const Double3 ground = place.GetPos_TargetRelative(true);
    const double start = now + asked, step = SolarDay(planet) / steps;
    std::vector<double> heights;  // of two days: one of them holds a whole morning
    for (int i = 0; i <= 2 * steps; ++i) heights.push_back(SunHeightAt(planet, ground, start + i * step));
    const auto [lowest, highest] = std::ranges::minmax(heights);
    const double wanted = std::min(sunHeight, lowest + brighterPart * (highest - lowest));
    const auto climbs = std::ranges::adjacent_find(
        heights, [&](double before, double after) { return before < wanted && after >= wanted; });
    if (climbs == heights.end()) return {};

    double before = start + double(climbs - heights.begin()) * step, after = before + step;
    while (after - before > asked / 2) {
        const double middle = (before + after) / 2;
        (SunHeightAt(planet, ground, middle) < wanted ? before : after) = middle;
    }
    return after;
}
