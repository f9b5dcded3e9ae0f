// A small solar system for tests: a star, a planet, its moon. Two-body physics in it can be checked by hand.
#pragma once

#include "game/orbits/Planetarium.h"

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
    Planetarium planetarium{{TestBody("Star", 270, 35e6), TestBody("Home", 9.8, 320e3, "Star", 7.5e9, 0.02),
                             TestBody("Moon", 1.6, 87e3, "Home", 19e6, 0.05)},
                            "Home"};
    Planet& star = planetarium.GetPlanet("Star");
    Planet& home = planetarium.GetPlanet("Home");
    Planet& moon = planetarium.GetPlanet("Moon");
};
