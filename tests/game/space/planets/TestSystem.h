// A small solar system for tests: a star, a planet, its moon. Two-body physics in it can be checked by hand.
#pragma once

#include "game/space/planets/Planetarium.h"

inline PlanetData TestBody(std::string name, double gravity, double radius, std::string parent = "", double sma = 0,
                           double ecc = 0) {
    PlanetData body;
    body.name = std::move(name);
    body.gravity = gravity;
    body.radius = radius;
    body.hasOrbit = !parent.empty();
    body.orbitData.parentBody = std::move(parent);
    body.orbitData.semiMajorAxis = sma;
    body.orbitData.eccentricity = ecc;
    return body;
}

struct TestSystem {
    Planetarium planetarium{{TestBody("Sun", 270, 35e6), TestBody("Earth", 9.8, 320e3, "Sun", 7.5e9, 0.02),
                             TestBody("Moon", 1.6, 87e3, "Earth", 19e6, 0.05)},
                            "Earth"};
    Planet& star = planetarium.GetPlanet("Sun");
    Planet& home = planetarium.GetPlanet("Earth");
    Planet& moon = planetarium.GetPlanet("Moon");
};
