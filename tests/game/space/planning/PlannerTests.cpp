// Plans that are flown: from the burn on, nothing but gravity.
#include <gtest/gtest.h>

#include "game/space/orbits/OrbitIntersection.h"
#include "game/space/planning/EncounterPlanner.h"
#include "game/space/planning/TransferPlanner.h"
#include "tests/game/space/planets/SolarSystem.h"

namespace {
class PlannerTest : public testing::Test {
protected:
    // Comes before the references below, which point into it. Each test gets its own system, so a
    // test may take the Earth's satellites away without changing the others.
    Planetarium system{planetFolder};
    Planet &earth = system.GetPlanet("Earth"), &moon = system.GetPlanet("Moon"), &mars = system.GetPlanet("Mars");

    // The lowest point stands in this direction.
    Location OverEquator(Planet& planet, double height, double direction, double time, double ecc = 0, int turn = 1) {
        // The speed at the lowest point of an orbit, which with an eccentricity of 0 is that of a
        // circle. At 0.3 it is sqrt(1.3), about 1.14 times as fast. A turn of -1 flies the other
        // way round.
        const double radius = planet.radius + height, speed = turn * std::sqrt(planet.mass * (1 + ecc) / radius);
        return {time, &planet, false, Double3(radius, 0, 0).RotateY(direction),
                Double3(0, 0, speed).RotateY(direction)};
    }
    // Waits for the place where the planned escape leaves the orbit, and burns there.
    Trajectory Fly(const Orbit& start, double time, const Orbit& escape) {
        // Both orbits count their anomaly from their own lowest point, so the same place is asked
        // for twice: on the start orbit for when the craft gets there, on the escape for how fast
        // it has to leave.
        const double place = OrbitIntersection::GetMeetingAnomaly(start, escape);
        Location burn = start.GetLocation(start.GetNextTimeAtTrueAnomaly(time, place));
        burn.vel = escape.GetVelocityAtTrueAnomaly(OrbitIntersection::GetMeetingAnomaly(escape, start));
        return Trajectory::CreateTrajectory(burn);
    }
    // A trajectory gets an orbit around a planet once it comes under its gravity, so one such
    // orbit is enough.
    bool Reaches(const Trajectory& way, const Planet& planet) {
        return std::any_of(way.orbits.begin(), way.orbits.end(),
                           [&](const Orbit& orbit) { return orbit.planet == &planet; });
    }
};
}

TEST_F(PlannerTest, ABurnNowMeetsTheMoon) {
    int planned = 0;
    for (int direction = 0; direction < 360; direction += 3) {
        const Location start = OverEquator(earth, 30e3, direction * degrees, newWorld);
        // A tenth of the Moon's sphere of influence as tolerance leaves room for what the plan
        // neglects.
        const auto way = EncounterPlanner::PlanEncounter(start, Orbit(start), moon.orbit, 0.1 * moon.SOI);
        if (!way) continue;
        ++planned;
        // The place stays and only the velocity changes, to what the planned way has in the same
        // direction from the Earth.
        const Location burnt{newWorld, &earth, false, start.pos,
                             way->GetVelocityAtTrueAnomaly(way->GetTrueAnomalyOfDirection(start.pos))};
        EXPECT_TRUE(Reaches(Trajectory::CreateTrajectory(burnt), moon)) << direction;
    }
    // Directions without a plan are skipped above, so this catches a planner that finds next to
    // nothing.
    EXPECT_GT(planned, 15);
}

TEST_F(PlannerTest, MeetsAVesselAheadOnAHigherOrbit) {
    const Location start = OverEquator(earth, 30e3, 0, 0);
    int planned = 0;
    for (int ahead = 0; ahead < 360; ahead += 2) {
        const Orbit target(OverEquator(earth, 80e3, ahead * degrees, 0));
        const auto way = EncounterPlanner::PlanEncounter(start, Orbit(start), target, 2500);
        if (!way) continue;
        ++planned;
        // A planned way ends at the meeting, so its end is the time at which both places are
        // compared. The planner may miss by 2500 m, and 3000 leaves it some slack.
        const double arrival = way->orbitEndTime;
        EXPECT_LT(Double3::Distance(way->GetLocation(arrival).pos, target.GetLocation(arrival).pos), 3000) << ahead;
    }
    EXPECT_GT(planned, 10);
}

// The ship waits until it gets there, and everything moves on meanwhile.
TEST_F(PlannerTest, WhereTheWindowBeginsTheTargetComesBy) {
    const Planet& phobos = system.GetPlanet("Phobos");
    // The search gets one turn of the ship. With 30 against 40 km of height the two drift apart
    // too slowly for a window to come within it, so there the right answer is none.
    const struct {
        const char* name;
        Location ship;
        Orbit target;
        bool isSoon;  // within a turn
    } cases[] = {
        {"the Moon", OverEquator(earth, 30e3, 1, newWorld), moon.orbit, true},
        {"a moon as fast as the ship", OverEquator(mars, 30e3, 4, newWorld), phobos.orbit, true},
        {"a vessel further up", OverEquator(earth, 30e3, 0, 0), Orbit(OverEquator(earth, 400e3, 2, 0)), true},
        {"a vessel further down", OverEquator(earth, 400e3, 0, 0), Orbit(OverEquator(earth, 30e3, 2.5, 0)), true},
        {"from an orbit that isn't round", OverEquator(earth, 30e3, 0, 0, 0.1), Orbit(OverEquator(earth, 600e3, 2, 0)),
         true},
        {"a vessel next to it", OverEquator(earth, 30e3, 0, 0), Orbit(OverEquator(earth, 40e3, 3, 0)), false},
    };
    for (const auto& [name, ship, target, isSoon] : cases) {
        SCOPED_TRACE(name);
        const Orbit current(ship);
        const auto way =
            EncounterPlanner::FindTransferFromOrbit({ship.time, ship.time + current.period}, current, target, 2500);
        ASSERT_EQ(way.has_value(), isSoon);
        if (!way) continue;
        EXPECT_GE(way->orbitStartTime, ship.time);
        const Location burn = current.GetLocation(way->orbitStartTime);
        // The way has to begin where the ship really is at that time, not where it was at the
        // start of the search.
        EXPECT_LT(Double3::Distance(way->GetLocation(burn.time).pos, burn.pos), 1);
        // The time at which the way comes to the target's orbit. That the paths meet is not
        // enough: the target has to be there at the same moment.
        const double arrival =
            way->GetNextTimeAtTrueAnomaly(burn.time, OrbitIntersection::GetMeetingAnomaly(*way, target));
        EXPECT_LT(Double3::Distance(way->GetLocation(arrival).pos, target.GetLocation(arrival).pos), 5000);
    }
}

TEST_F(PlannerTest, WhereAPlanetsWindowBeginsAWayLeadsToTheOther) {
    earth.satellites.clear();  // the Moon can get in the way, or help
    // One orbit serves for all the years searched, as a closed orbit without disturbance repeats
    // itself.
    const Orbit start(OverEquator(earth, 30e3, 0, newWorld));
    for (const char* name : {"Mars", "Venus", "Mercury"}) {
        SCOPED_TRACE(name);
        Planet& planet = system.GetPlanet(name);
        const double tolerance = 0.1 * planet.SOI;
        // For a given time, the way round the Sun that an escape from the low orbit leads to, or
        // nothing if there is none. FindDeparture tries its times with it.
        const auto wayAt = [&](double time) -> std::optional<Orbit> {
            const auto way = TransferPlanner::FindEjectionFromOrbit(start, time, planet.orbit, tolerance);
            return way ? std::optional(way->beyond) : std::nullopt;
        };
        const auto findFrom = [&](double from) {
            return EncounterPlanner::FindDeparture({from, from + 3 * earth.orbit.period}, earth.orbit, planet.orbit,
                                                   wayAt);
        };
        const auto time = findFrom(newWorld);
        ASSERT_TRUE(time);
        // Starting a tenth of a year earlier must find the same opening, to within about a day. If
        // nothing is found, the 0 is far off and fails as well.
        EXPECT_NEAR(findFrom(*time - 0.1 * earth.orbit.period).value_or(0), *time, earth.orbit.period / 360);
        const auto planAfter = [&](double degreesOnItsWay) {
            const double wait = degreesOnItsWay / 360 * earth.orbit.period;
            return TransferPlanner::PlanTransferFromOrbit(start, *time + wait, planet.orbit, tolerance);
        };
        // Ten degrees of the Earth's way are about ten days. That long before the opening there is
        // no plan, or one that costs over 1.3 times as much; that long after it there is a cheap
        // one.
        const auto before = planAfter(-10), open = planAfter(10);
        ASSERT_TRUE(open);
        EXPECT_TRUE(!before || before->deltaV > 1.3 * open->deltaV);
        // A 36th of the year is the same ten degrees, so this flies the plan at the time it was
        // made for.
        EXPECT_TRUE(Reaches(Fly(start, *time + earth.orbit.period / 36, open->path.escape), planet));
    }
}

TEST_F(PlannerTest, LeavesForMarsInTheWeeksAfterTheStart) {
    earth.satellites.clear();  // the Moon can get in the way, or help
    // From about 39 to 53 days after the start, and from three places in the orbit, since the
    // window must not depend on where the craft happens to be.
    for (double wait = 3.4e6; wait <= 4.6e6; wait += 0.2e6)
        for (const double direction : {0.0, 2.0, 4.0}) {
            SCOPED_TRACE(testing::Message() << wait << " s after the start, from " << direction);
            const double time = newWorld + wait;
            const Orbit start(OverEquator(earth, 30e3, direction, time));
            const auto plan = TransferPlanner::PlanTransferFromOrbit(start, time, mars.orbit, 0.1 * mars.SOI);
            ASSERT_TRUE(plan);
            EXPECT_LT(plan->deltaV, 850);
            EXPECT_TRUE(Reaches(Fly(start, time, plan->path.escape), mars));
        }
}

TEST_F(PlannerTest, ComesHomeFromEveryLowOrbitAroundTheMoon) {
    // A round orbit over the equator as the goal. What matters of it is its lowest point, which
    // the way home has to touch.
    const Orbit home(earth.radius + earth.timewarpHeight_Descend, 0, 0, 0, 0, earth);
    // Backward and elongated orbits are included, because there the escape leaves at other places
    // and speeds.
    for (const int turn : {1, -1})
        for (const double ecc : {0.0, 0.3})
            for (const double height : {6e3, 20e3, 100e3})
                for (double direction = 0; direction < 6; direction += 0.7)
                    for (double month = 0; month < 1; month += 0.1) {
                        SCOPED_TRACE(testing::Message()
                                     << turn << " " << ecc << " " << height << " " << direction << " " << month);
                        const double time = newWorld + month * moon.orbit.period;
                        const Orbit start(OverEquator(moon, height, direction, time, ecc, turn));
                        const auto plan = TransferPlanner::FindEjectionFromOrbit(start, time, home, 200);
                        ASSERT_TRUE(plan);
                        // The planner's own tolerance of 200 m and 5 percent more, so 210 m.
                        EXPECT_NEAR(plan->beyond.periapsis, home.periapsis, 200 * 1.05);
                        // Below a right angle the craft comes home in the direction of the goal
                        // orbit; a backward pass at the same height would not do.
                        EXPECT_LT(plan->beyond.inclination, pi / 2);
                    }
}

TEST(OrbitIntersection, FindsWherePathsCross) {
    TestSystem system;
    const auto path = [&](double lowest, double ecc, double turn) {
        // The orbit takes its semi-major axis: 400 km and 0.5 give 800 km. For an escape with 1.5
        // it becomes -800 km, the negative value a hyperbola needs.
        return Orbit(lowest / (1 - ecc), ecc, turn, 0, 0, system.home);
    };
    const struct {
        const char* name;
        Orbit a, b;
        bool cross;
    } cases[] = {
        {"two ellipses", path(400e3, 0.5, 0), path(500e3, 0.3, 100), true},
        {"an escape and a circle", path(400e3, 1.5, 30), path(900e3, 0, 0), true},
        {"one inside the other", path(400e3, 0.1, 0), path(900e3, 0.2, 50), false},
    };
    for (const auto& [name, a, b, cross] : cases) {
        SCOPED_TRACE(name);
        const auto found = OrbitIntersection::GetCrossings(a, b);
        EXPECT_EQ(found.cross, cross);
        const double middle = OrbitIntersection::GetMeetingAnomaly(a, b);
        if (!cross) {
            // The gap is negative when the first path lies inside the second. Without crossings
            // there is nothing to compare further down.
            EXPECT_LT(OrbitIntersection::GetGap(a, b), -100e3);
            continue;
        }
        EXPECT_NEAR(OrbitIntersection::GetRadiusDifference(a, b, found.first), 0, 1e-3);
        EXPECT_NEAR(OrbitIntersection::GetRadiusDifference(a, b, found.second), 0, 1e-3);
        // The sum of both crossings points at the middle of the line between them. Just its
        // direction is used, so it needn't be halved.
        const Double3 chordMiddle = a.GetPositionAtTrueAnomaly(found.first) + a.GetPositionAtTrueAnomaly(found.second);
        EXPECT_NEAR(a.GetTrueAnomalyOfDirection(chordMiddle), middle, 1e-9);
    }
    EXPECT_DOUBLE_EQ(OrbitIntersection::GetGap(path(500e3, 0, 0), path(400e3, 0, 0)), 100e3);
}
