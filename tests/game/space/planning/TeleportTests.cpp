/*
 * Turns teleport targets into orbits and checks their height and tilt, then gives a target values
 * beyond its limits and checks where KeepInRange stops them.
 */
#include <gtest/gtest.h>

#include "game/space/orbits/Orbit.h"
#include "game/space/planning/TeleportTarget.h"
#include "tests/game/space/planets/SolarSystem.h"

TEST(Teleport, LeadsToRoundOrbitsWithTheTiltAskedFor) {
    Planetarium system(planetFolder);
    for (const double inclination : {0.0, 37.0, 90.0}) {
        SCOPED_TRACE(inclination);
        TeleportTarget target{.planet = &system.GetPlanet("Mars"), .isOrbit = true};
        // Heights are given in kilometres, so 100 here is the 100e3 m added to the radius below.
        target.orbitHeight = 100;
        target.inclination = inclination;
        target.ascendingNode = 25;
        const Orbit orbit(target.GetLocation(0, 0));
        const double radius = target.planet->radius + 100e3;
        EXPECT_NEAR(orbit.periapsis, radius, radius * 1e-3);
        EXPECT_NEAR(orbit.apoapsis, radius, radius * 1e-3);
        EXPECT_NEAR(std::abs(orbit.inclination), inclination * degrees, 1e-6);
    }
}

TEST(Teleport, KeepsValuesInRange) {
    Planetarium system(planetFolder);
    TeleportTarget target{
        .planet = &system.GetPlanet("Earth"), .latitude = 100, .longitude = -200, .surfaceHeight = -5};
    target.inclination = 200;
    target.ascendingNode = -400;
    // Angles stop at their limit instead of wrapping: a longitude of -200 becomes -180, not 160.
    // The orbit height was never set, so it is raised to the lowest one allowed, with 0.05 km to
    // spare.
    target.KeepInRange(0.05);
    EXPECT_EQ(target.latitude, 90);
    EXPECT_EQ(target.longitude, -180);
    EXPECT_EQ(target.surfaceHeight, 0);
    EXPECT_EQ(target.inclination, 180);
    EXPECT_EQ(target.ascendingNode, -360);
    EXPECT_EQ(target.orbitHeight, target.planet->timewarpHeight_Descend / 1000 + 0.05);
    EXPECT_NEAR(target.SurfaceDirection().y, 1, 1e-12);
}
