/*
 * Checks that an orbit made from a place and a speed tells the right state at other times. The
 * answers are held against the orbit's own round trip, against a step by step simulation, and
 * against energy and spin, which must not change. Further tests cover angles and times, the tilt,
 * starting from the turning ground, and the states for which no orbit is made. Most starts come
 * from Periapsis in the fixture, which puts the craft at its lowest point with a chosen
 * eccentricity.
 */
#include "game/space/orbits/Orbit.h"

#include <gtest/gtest.h>

#include "game/space/orbits/Kepler.h"
#include "tests/game/space/planets/TestSystem.h"

namespace {
class OrbitTest : public testing::Test {
protected:
    TestSystem system;
    Planet& home = system.home;

    // At its lowest point at `time`, moving towards +z and up.
    Location Periapsis(double radius, double ecc, double slope = 0, double time = 0) {
        // From v² = mass · (1 + ecc) / radius: 0 gives a circle, 1 just escapes. The mass already
        // contains the constant of gravity. The slope turns the speed around the x axis, so it
        // stays at right angles to the place, and this stays the lowest point.
        const double speed = std::sqrt(home.mass * (1 + ecc) / radius);
        return {time, &home, false, {radius, 0, 0}, {0, speed * std::sin(slope), speed * std::cos(slope)}};
    }
    // Per unit of mass; below 0 on closed orbits. It is 0 at exactly escape speed, so ratios of it
    // need another start.
    double Energy(const Location& l) { return l.vel.sqrMagnitude() / 2 - home.mass / l.Radius(); }
};
}

// Cheap values: planners make thousands a frame.
static_assert(std::is_trivially_copyable_v<Location> && std::is_trivially_copyable_v<Orbit>);

TEST_F(OrbitTest, GivesBackTheStateItWasMadeFrom) {
    home.SOI = 1e15;  // far enough for every path below
    // The values lie on both sides of 1, where the closed ellipse becomes an open hyperbola, and
    // close to 0, where the lowest point is barely marked.
    for (const double ecc : {0.0, 1e-9, 0.1, 0.5, 0.8, 0.95, 0.999, 1.001, 1.2, 3.0, 10.0})
        for (const double slope : {0.0, 0.4, pi / 2, 2.5, pi})
            for (const double seconds : {0.0, 10.0, 300.0, 5e3, 2e5, -77.0, -4e4}) {
                SCOPED_TRACE(testing::Message() << "ecc " << ecc << " slope " << slope << " at " << seconds);
                const Location there = Orbit(Periapsis(400e3, ecc, slope, 1e6)).GetLocation(1e6 + seconds);
                const Location again = Orbit(there).GetLocation(there.time);
                // The error allowed grows with the distance: at 400 km it is 0.04 mm.
                EXPECT_LT(Double3::Distance(again.pos, there.pos), 1e-10 * there.Radius());
                EXPECT_LT(Double3::Distance(again.vel, there.vel), 1e-10 * there.vel.magnitude());
            }
}

// No law of this game stands in here: small straight steps under the planet's pull.
TEST_F(OrbitTest, FollowsThePullOfThePlanet) {
    // Place and speed lie on one line, so there is no sideways motion and the path has no width.
    const auto straightUp = [&](double speed) { return Location{0, &home, false, {0, 0, 400e3}, {0, 0, speed}}; };
    const struct {
        const char* name;
        Location start;
        double seconds, width;  // metres
    } cases[] = {
        {"round", Periapsis(400e3, 0, 0.3), 600, 1},          {"long", Periapsis(400e3, 0.3, 0.3), 600, 1},
        {"very long", Periapsis(400e3, 0.9, 0.3), 600, 1},    {"away", Periapsis(400e3, 1.5, 0.3), 600, 1},
        {"straight up and down", straightUp(300), 100, 10},   {"straight down", straightUp(-50), 100, 10},
        {"straight up and away", straightUp(5000), 600, 100},
    };
    for (const auto& [name, start, seconds, width] : cases) {
        SCOPED_TRACE(name);
        Double3 pos = start.pos, vel = start.vel;
        constexpr double step = 0.01;
        // Half a push, a whole move, half a push with the pull at the new place. This keeps the
        // error of a step far smaller than one whole push would; 600 seconds take 60,000 steps.
        for (int i = 0; i < seconds / step; ++i) {
            vel += home.GetGravity(pos) * (step / 2);
            pos += vel * step;
            vel += home.GetGravity(pos) * (step / 2);
        }
        // The steps above know only the planet's pull, so the orbit must not end at the moon
        // either.
        const auto orbit = Orbit::TryCreateOrbit(start, Encounters::Ignore);
        ASSERT_TRUE(orbit);
        const Location end = orbit->GetLocation(seconds);
        EXPECT_LT(Double3::Distance(end.pos, pos), width);
        // The speed may be off by a hundredth of the width, in m/s.
        EXPECT_LT(Double3::Distance(end.vel, vel), 0.01 * width);
    }
}

TEST_F(OrbitTest, StartsWhereSomebodyFallsStraightDown) {
    for (int place = 0; place < 100; ++place) {
        // The sines only scatter the directions; place 0 gives straight along y.
        const Double3 up = Double3(std::sin(place), std::cos(2 * place), std::sin(3 * place)).normalized();
        const auto orbit = Orbit::TryCreateOrbit({0, &home, false, up * 400e3, up * -250}, Encounters::Ignore);
        ASSERT_TRUE(orbit) << place;
        // Place and speed are parallel here, so they fix no plane for the orbit. It must still
        // begin where the craft is, whichever plane was chosen.
        EXPECT_LT(Double3::Distance(orbit->GetLocation(0).pos, up * 400e3), 1) << place;
    }
}

TEST_F(OrbitTest, KeepsItsEnergyAndSpinForAThousandTurns) {
    const Location start = Periapsis(400e3, 0.7, 0.5);
    const Double3 spin = Double3::Cross(start.pos, start.vel);
    const Orbit orbit(start);
    // Not a whole number of turns, so the samples wander round the orbit: 0, 0.34, 0.68, 0.02 and
    // so on.
    for (double turn = 0; turn < 1000; turn += 12.34) {
        const Location l = orbit.GetLocation(turn * orbit.period);
        EXPECT_NEAR(Energy(l) / Energy(start), 1, 1e-12);
        EXPECT_LT(Double3::Distance(Double3::Cross(l.pos, l.vel), spin), 1e-12 * spin.magnitude());
    }
    // An error in the period adds up a thousandfold by now.
    EXPECT_LT(Double3::Distance(orbit.GetLocation(1000 * orbit.period).pos, start.pos), 0.01);
}

TEST_F(OrbitTest, TellsWhenItPassesAnAngle) {
    const Orbit orbit(Periapsis(400e3, 0.5, 0, 1000));
    // The craft is at its lowest point, angle 0, at time 1000. Asked at 999, the last passage is a
    // period earlier; asked at 1001, it is 1000 itself.
    for (const double angle : {-3.0, -1.0, 0.0, 0.5, 2.0, pi})
        for (const double time : {-1e5, 999.0, 1001.0, 1e6}) {
            SCOPED_TRACE(testing::Message() << angle << " at " << time);
            const double last = orbit.GetLastTimeAtTrueAnomaly(time, angle);
            EXPECT_LE(last, time);
            EXPECT_GT(last + orbit.period, time);
            // Pi may come back as -pi. That whole turn between them has to be folded away before
            // comparing with 0.
            EXPECT_NEAR(Kepler::NormalizeAngle(orbit.GetTrueAnomaly(last) - angle), 0, 1e-8);
            EXPECT_EQ(orbit.GetNextTimeAtTrueAnomaly(time, angle), last + orbit.period);
        }
}

TEST_F(OrbitTest, KnowsItsTiltAgainstThePlanetsTurn) {
    // Makes sure that the ground at +x moves towards +z, as Periapsis does with slope 0. Only then
    // does a tilt of 0 mean going along with the planet, and pi going against it.
    EXPECT_GT(home.SurfaceToSpace_Vel(Double3::zero, {400e3, 0, 0}, 0).z, 0);
    const struct { double slope, inclination; } cases[] = {{0, 0}, {0.3, 0.3}, {pi / 2, pi / 2}, {pi, pi}};
    for (const auto& [slope, inclination] : cases)
        EXPECT_NEAR(Orbit(Periapsis(400e3, 0.2, slope)).inclination, inclination, 1e-7);
}

TEST_F(OrbitTest, IsTheSameFromTheTurningGround) {
    const Location space = Periapsis(400e3, 0.2, 0.3, 5000);
    const auto orbit = Orbit::TryCreateOrbit(space.ToTargetRelative(true));
    ASSERT_TRUE(orbit);
    // Compared 1000 seconds later, so that a wrong speed shows too: 1 mm/s would have grown to
    // about a metre.
    EXPECT_LT(Double3::Distance(orbit->GetLocation(6000).pos, Orbit(space).GetLocation(6000).pos), 1e-6);
}

// The lowest speed allowed is not the same everywhere: 0.99 m/s is too slow at the planet, while
// 0.06 is enough at the small moon. Outwards there is a little room beyond the sphere of
// influence: 0.5 percent over is accepted, 2 percent is not.
TEST_F(OrbitTest, IsNotMadeForWhatStandsStillOrIsTooFar) {
    Planet& small = system.moon;
    small.mass = 5e5;  // 20 km from it, a round way takes 5 m/s
    const struct {
        const char* name;
        Planet& planet;
        Double3 pos, vel;
        bool made;
    } cases[] = {
        {"too slow", home, {400e3, 0, 0}, {0, 0, 0.99}, false},
        {"slow", home, {400e3, 0, 0}, {0, 0, 1}, true},
        {"too slow for a small moon", small, {20e3, 0, 0}, {0, 0, 0.04}, false},
        {"slow above a small moon", small, {20e3, 0, 0}, {0, 0, 0.06}, true},
        {"just outside", home, {1.005 * home.SOI, 0, 0}, {0, 0, 500}, true},
        {"outside", home, {1.02 * home.SOI, 0, 0}, {0, 0, 500}, false},
    };
    for (const auto& [name, planet, pos, vel, made] : cases)
        EXPECT_EQ(Orbit::TryCreateOrbit({0, &planet, false, pos, vel}).has_value(), made) << name;
}
