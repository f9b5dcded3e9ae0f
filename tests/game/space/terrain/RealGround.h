// The real ground of the game's planets.
#pragma once

#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/heights/HeightGenerator.h"
#include "game/space/terrain/heights/PlanetTerrain.h"

// Both angles are in degrees and the result has length 1: (0, 0) gives (0, 0, -1), longitude 90
// gives (1, 0, 0), and latitude 90 gives (0, 1, 0).
inline Double3 PlaceAt(double latitude, double longitude) {
    const double up = latitude * degrees, round = longitude * degrees;
    return {std::cos(up) * std::sin(round), std::sin(up), -std::cos(up) * std::cos(round)};
}

// Loaded once for all tests
inline Planetarium& RealGround() {
    // Built by the first call and then shared, so a change made by one test is seen by later ones
    // in the same run.
    static Planetarium planets = [] {
        Planetarium made(Files::Content() / "planets");
        PlanetTerrain::SetUp(made);
        for (Planet* planet : made.planets)
            if (planet->hasTerrain) PlanetTerrain::LoadNow(*planet);
        return made;
    }();
    return planets;
}
inline const HeightSampler& GroundOf(const std::string& planet) {
    return *HeightGenerator::Of(RealGround().GetPlanet(planet))->sampler();
}
