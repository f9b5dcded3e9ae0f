/*
 * Finds how much of the star is left by treating star and bodies as flat discs, measured in
 * angles. At goes through the planets and keeps the smallest share that LeftOf returns, so several
 * covers are not added up.
 */
#include "game/space/environment/light/SunShare.h"

#include <algorithm>

#include "game/space/planets/Planetarium.h"

namespace {
double AngularRadius(double radius, double distance) { return std::asin(std::min(radius / distance, 1.0)); }
}

// Settles the plain cases first: apart, fully covered, and a smaller disc within. A cover of 1
// inside a disc of 2 leaves 1 - 1/4 = 0.75.
double SunShare::LeftOf(double disc, double cover, double between) {
    if (between >= disc + cover) return 1;
    if (between <= cover - disc) return 0;
    if (between <= disc - cover) return 1 - cover * cover / (disc * disc);
    // Two arcs meet in a line; the pieces beyond it are hidden.
    const double toLine = (between * between + disc * disc - cover * cover) / (2 * between);
    const auto piece = [](double radius, double line) {
        const double part = std::clamp(line / radius, -1.0, 1.0);
        return radius * radius * (std::acos(part) - part * std::sqrt(1 - part * part));
    };
    return std::clamp(1 - (piece(disc, toLine) + piece(cover, between - toLine)) / (pi * disc * disc), 0.0, 1.0);
}

double SunShare::At(const Planetarium& system, const Double3& place, const Planet* except) {
    const Planet& star = *system.rootPlanet;
    const Double3 toStar = star.solarSystemPosition - place;
    const double disc = AngularRadius(star.radius, toStar.magnitude());
    double share = 1;
    for (const Planet* planet : system.planets) {
        if (planet == &star || planet == except) continue;
        const Double3 way = planet->solarSystemPosition - place;
        if (way.IsLongerThan(toStar.magnitude())) continue;
        // The distance is held at the radius or more, so a place below the surface gives no angle
        // beyond that of the ground.
        const double cover = AngularRadius(planet->radius - grazing, std::max(way.magnitude(), planet->radius));
        share = std::min(share, LeftOf(disc, cover, AngleBetween(way, toStar) * degrees));
    }
    return share;
}
