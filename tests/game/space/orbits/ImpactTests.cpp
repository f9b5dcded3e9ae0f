/*
 * Checks the search for the moment a way meets the ground. One test feeds FindImpact single orbits
 * and puts the time it gives back into the same orbit, to see where the craft is then. The other
 * builds a whole trajectory past the moon and counts the orbits that OrbitsToGround leaves of it.
 */
#include "game/space/orbits/Impact.h"

#include <gtest/gtest.h>

#include "game/space/orbits/Trajectory.h"
#include "tests/game/space/planets/TestSystem.h"

TEST(Impact, EndsTheWayAtTheGround) {
    TestSystem system;
    Planet& home = system.home;
    const double ground = home.radius;
    const struct {
        const char* name;
        Double3 place, speed;
        double radius;  // where it ends; 0: it never comes down
    } cases[] = {
        {"up and down again", {ground + 10, 0, 0}, {500, 0, 300}, ground},
        {"out of the sky, too low", {19e6, 0, 0}, {-100, 0, 10}, ground},
        {"up from a valley below the sea", {ground - 900, 0, 0}, {50, 0, 30}, ground - 900},
        {"round and round", {ground + 30e3, 0, 0}, {0, 0, 1700}, 0},
        {"away", {ground + 10, 0, 0}, {4000, 0, 0}, 0},
    };
    for (const auto& [name, place, speed, radius] : cases) {
        SCOPED_TRACE(name);
        const Orbit orbit(Location{100, &home, false, place, speed});
        const auto impact = FindImpact(orbit, 100);
        // A radius of 0 in the table stands for no impact, so this also demands an empty answer
        // for ways that stay up.
        ASSERT_EQ(impact.has_value(), radius > 0);
        if (!impact) continue;
        const Location end = orbit.GetLocation(*impact);
        EXPECT_NEAR(end.Radius(), radius, 1);
        // A way crosses the same height going up and coming down. A negative product of place and
        // speed means the distance to the centre is shrinking.
        EXPECT_LT(Double3::Dot(end.pos, end.vel), 0) << "on its way down";
    }
}

TEST(Impact, NobodyComesOutOfTheMoonAgain) {
    TestSystem system;
    for (const bool hits : {true, false}) {
        // 0 aims straight at the centre; otherwise the way starts 3 · 87 km = 261 km to the side.
        const Double3 place(1e6, hits ? 0 : 3 * system.moon.radius, 0);
        const Trajectory way = Trajectory::CreateTrajectory({0, &system.moon, false, place, {-900, 0, 0}});
        // Without a second orbit, a way cut short at the ground would look the same as a whole
        // one.
        ASSERT_GT(way.orbits.size(), 1u);
        EXPECT_EQ(OrbitsToGround(way, 0).size(), hits ? 1 : way.orbits.size());
    }
}
