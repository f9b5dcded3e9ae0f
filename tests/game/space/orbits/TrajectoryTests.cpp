/*
 * Checks how orbits are joined into a trajectory: where one sphere of influence gives way to the
 * next, and what is dropped as time goes on. The fixture sends craft from low orbit towards the
 * moon's distance. Encounters are held against plain sampling, and joints against the moon's own
 * motion. The rest covers long frames, coming down on a body, and a place without any orbit.
 */
#include "game/space/orbits/Trajectory.h"

#include <random>

#include <gtest/gtest.h>

#include "tests/game/space/planets/TestSystem.h"

namespace {
class TrajectoryTest : public testing::Test {
protected:
    TestSystem system;
    Planet &home = system.home, &moon = system.moon;

    // From low orbit outwards, so that the top of the way lies at `top`, in `direction`.
    Location Departure(double top, double direction, double time) {
        // The speed at the low end of an ellipse from `low` to `top`. With top equal to low it
        // becomes sqrt(mass / low), the speed of a circle.
        const double low = 350e3, speed = std::sqrt(2 * home.mass * top / (low * (low + top)));
        // It starts on the side opposite the top: with direction 0 at -x, so that the top lies at
        // +x.
        return {time, &home, false, Double3(-low, 0, 0).RotateY(direction), Double3(0, 0, -speed).RotateY(direction)};
    }
    double DistanceToMoon(const Orbit& orbit, double time) {
        return Double3::Distance(orbit.GetLocation(time).pos, moon.orbit.GetLocation(time).pos);
    }
};
}

TEST_F(TrajectoryTest, MeetsTheMoonExactlyWhenDenseSamplingDoes) {
    // A fixed seed, so that a failure comes back on the next run with the same number.
    std::mt19937 dice(7);
    std::uniform_real_distribution<> angle(-pi, pi), top(10e6, 30e6), time(0, 1e6);
    int met = 0;
    for (int i = 0; i < 300; ++i) {
        const Location start = Departure(top(dice), angle(dice), time(dice));
        // The first orbit runs on through the moon's sphere as if it were not there, and so can be
        // sampled for a whole turn.
        const Orbit without(start), with(start, Encounters::Find);
        double sampled = start.time;
        // Sampling can step over a short graze of the sphere. So the checks below let the search
        // find more than the samples do, but never less.
        const double step = without.period / 4000;
        while (sampled < start.time + without.period && DistanceToMoon(without, sampled) > moon.SOI) sampled += step;

        SCOPED_TRACE(i);
        if (with.orbitType == OrbitType::Encounter) {
            ++met;
            // `sampled` is now the first sample inside the sphere, or past the whole turn if there
            // was none. The true entry cannot be later than the first; one second is left for
            // rounding.
            EXPECT_LE(with.orbitEndTime, sampled + 1);
            EXPECT_NEAR(DistanceToMoon(with, with.orbitEndTime), moon.SOI, 1);
            EXPECT_EQ(with.nextPlanet, &moon);
        } else {
            EXPECT_GE(sampled, start.time + without.period);
        }
    }
    // Keeps the test from passing with hardly any encounters to look at.
    EXPECT_GT(met, 30);
}

TEST_F(TrajectoryTest, GoesOnWithoutAJumpIntoTheNextSphere) {
    for (const double direction : {0.0, 1.0, 2.0, 3.0, 4.0, 5.0, 6.0}) {
        Trajectory way = Trajectory::CreateTrajectory(Departure(19e6, direction, 0));
        for (std::size_t i = 1; i < way.orbits.size(); ++i) {
            const double change = way.orbits[i].orbitStartTime;
            EXPECT_EQ(change, way.orbits[i - 1].orbitEndTime);
            // Each orbit tells places from its own planet. The one around the moon is moved by the
            // moon's own place and speed, so that both are seen from the planet: that is `after`
            // on the way in, `before` on the way out.
            Location before = way.orbits[i - 1].GetLocation(change), after = way.orbits[i].GetLocation(change);
            (after.planet->parentBody == before.planet ? after : before) =
                moon.orbit.GetLocation(change) + (after.planet == &moon ? after : before);
            EXPECT_LT(Double3::Distance(before.pos, after.pos), 0.01);
            EXPECT_LT(Double3::Distance(before.vel, after.vel), 1e-6);
        }
    }
}

TEST_F(TrajectoryTest, DropsAllOrbitsThatHaveEnded) {
    const Location escape{0, &moon, false, {100e3, 0, 0}, {0, 0, 800}};
    Trajectory way = Trajectory::CreateTrajectory(escape);
    ASSERT_GT(way.orbits.size(), 1u);
    way.CheckConicEnd(way.orbits[0].orbitEndTime - 1);
    // Time 0 belongs to the orbit around the moon. The planet told for it shows which orbit now
    // comes first, so after the next check the answer changes although the time asked for is the
    // same.
    EXPECT_EQ(way.GetLocation(0).planet, &moon);
    way.CheckConicEnd(way.orbits[1].orbitStartTime + 1);
    EXPECT_EQ(way.GetLocation(0).planet, &home);
}

// A long frame at top speed jumps over whole turns: what lies in between still counts.
TEST_F(TrajectoryTest, FindsTheMoonHoweverLongTheFrame) {
    int met = 0;
    for (double direction = 0; direction < 6; direction += 0.5) {
        const Location start = Departure(17e6, direction, 0);
        // Both start as the same way; only the number of checks differs.
        Trajectory often = Trajectory::CreateTrajectory(start), seldom = often;
        double time = 0;
        while (time < 20e6 && often.GetLocation(time).planet == &home) often.CheckConicEnd(time += 10e3);
        // Directions that do not lead to the moon say nothing here.
        if (often.GetLocation(time).planet != &moon) continue;
        ++met;
        // One single check over the whole time that `often` crossed in steps of 10,000 seconds.
        seldom.CheckConicEnd(time);
        EXPECT_EQ(seldom.GetLocation(time).planet, &moon) << direction;
    }
    EXPECT_GT(met, 3);
}

TEST_F(TrajectoryTest, KnowsWhereItComesDown) {
    const double round = 1, escape = 1.5;  // of the speed of a circle
    const struct {
        const char* name;
        Planet& planet;
        double lowest, speed, seconds;  // above where time warp ends; since it was there
        bool comesDown;
    } cases[] = {{"an orbit above the air", home, 1000, round, 0, false},
                 {"an orbit that dips into it", home, -1000, 1.1, 1000, true},
                 {"an orbit of the moon, onto its hills", moon, -1000, 1.1, 1000, true},
                 {"arriving from far away", home, -1000, escape, -1000, true},
                 {"arriving too high", home, 1000, escape, -1000, false},
                 {"leaving for good", home, -1000, escape, 1000, false}};
    for (const auto& [name, planet, lowest, speed, seconds, comesDown] : cases) {
        SCOPED_TRACE(name);
        const double low = planet.lowestOrbit() + lowest;
        // At time 0 it is at its lowest point, and the eccentricity is speed² - 1: 1.1 gives 0.21,
        // a closed orbit, and 1.5 gives 1.25, which never returns.
        const Orbit way({0, &planet, false, {low, 0, 0}, {0, 0, speed * std::sqrt(planet.mass / low)}});
        // The sign of the seconds decides for open ways: before the lowest point it is still to
        // come, after it there is no second one. A closed orbit comes round again, so 1000 seconds
        // after still counts.
        EXPECT_EQ(Trajectory::CreateTrajectory(way.GetLocation(seconds)).ComesDownOn(seconds),
                  comesDown ? &planet : nullptr);
    }
}

TEST_F(TrajectoryTest, StandsStillWithoutAnOrbit) {
    const Location parked{5, &home, true, {0, home.radius, 0}, {}};
    const Trajectory way = Trajectory::CreateTrajectory(parked);
    EXPECT_TRUE(way.stationary);
    EXPECT_EQ(way.GetLocation(100).pos, parked.pos);
    EXPECT_EQ(way.GetLocation(100).time, 100);
    // Whoever asks for the orbit has to be ready for null, while GetLocation still answers.
    EXPECT_EQ(way.GetOrbit(100), nullptr);
}
