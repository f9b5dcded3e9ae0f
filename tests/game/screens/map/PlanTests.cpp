// What the map and the panels beside it work out of ways and plans.
#include <cmath>
#include <functional>

#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "game/screens/flight/targets/MinimapPath.h"
#include "game/screens/map/FlightTrackerMenu.h"
#include "game/screens/map/PlanetSelectMenu.h"
#include "game/space/orbits/Impact.h"
#include "game/space/planning/BurnSearch.h"
#include "game/space/planning/ClosestApproach.h"
#include "game/space/planning/EncounterPlanner.h"
#include "game/space/planning/ManeuverSave.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"
#include "tests/game/space/orbits/TestFlight.h"
#include "tests/game/tools/ui/UiTest.h"

namespace {
using testing::ElementsAre;

// Over the equator, at its lowest point at that time
Orbit PassingBy(Planet& planet, double lowest, double ecc, double time = 0) {
    // Speed at the lowest point of a conic, v² = mass * (1 + ecc) / lowest, with mass used as the
    // gravitational parameter. The velocity is at right angles to the position, so the point is an
    // apsis. An ecc of 0 gives the circular speed, and 1.4 gives an open way that does not come
    // back.
    const double speed = std::sqrt(planet.mass * (1 + ecc) / lowest);
    return Orbit(Location{time, &planet, false, {lowest, 0, 0}, {0, 0, speed}});
}
Orbit OrbitBetween(Planet& planet, double lowest, double highest) {
    // The eccentricity follows from the two distances from the planet's middle: 5e6 and 6e6 give
    // 1e6 / 11e6, about 0.09.
    return PassingBy(planet, lowest, (highest - lowest) / (highest + lowest));
}
}

TEST(Minimap, ShowsWhatMattersOfTheWay) {
    TestSystem system;
    Planet& earth = system.home;
    const double ground = earth.radius;
    Orbit toMoon = OrbitBetween(earth, ground + 60e3, 19e6), past = PassingBy(earth, ground + 60e3, 1.4);
    // The ship is at its lowest point at time 0 and would be highest at half a period. At 0.45 the
    // encounter comes before that, so the upper label has to name it instead of a height. The open
    // way has no period to take a part of, hence a plain time below.
    toMoon.SetEncounter(&system.moon, toMoon.period * 0.45, true);
    past.SetEncounter(&system.moon, 8000, true);
    // The texts hold heights above the ground, although the orbits are built from distances to the
    // planet's middle. An empty isFlipped is an expected answer as well: the path must then hold
    // no value, it is not left unchecked.
    const struct {
        const char* name;
        Orbit orbit;
        std::string peri, apo;
        std::optional<bool> isFlipped;
    } cases[] = {
        {"low and round", OrbitBetween(earth, ground + 4000, ground + 5000), "4000m", "5000m", true},
        {"high and round", OrbitBetween(earth, ground + 90e3, ground + 95e3), "90.0km", "95.0km", {}},
        {"high and long", OrbitBetween(earth, ground + 90e3, ground + 900e3), "90.0km", "900.0km", false},
        {"up and down again", OrbitBetween(earth, ground - 200e3, ground + 9400), "", "9400m", true},
        {"away", PassingBy(earth, ground + 60e3, 1.4), "", "Escape", false},
        {"to the moon", toMoon, "", "Encounter", false},
        {"fast, to the moon", past, "", "Encounter", false},
        {"from afar onto the ground", PassingBy(earth, ground - 200e3, 1.4, 3000), "Surface", "", true},
    };
    for (const auto& [name, orbit, peri, apo, isFlipped] : cases) {
        SCOPED_TRACE(name);
        const auto path = MinimapPath::Find(orbit, ground, 100);
        ASSERT_TRUE(path);
        EXPECT_EQ(path->periText, peri);
        EXPECT_EQ(path->apoText, apo);
        EXPECT_EQ(path->isFlipped, isFlipped);
        EXPECT_GT(path->width_Max, 0);
        // width_Max is half the width, so it counts twice against the height, and the longer side
        // is scaled to 250. Half a width of 300 km with a height of 500 km gives a size of 600 km:
        // the drawing is 250 wide and about 208 high.
        const double size = std::max(2 * path->width_Max, path->max_Y - path->min_Y), scale = 250 / size;
        for (const Double2& point : path->BuildPoints(orbit, scale)) {
            // The drawing lies evenly about x = 0, so one bound serves both sides, while y has
            // limits of its own. The small margins allow for rounding.
            EXPECT_LE(std::abs(point.x), 1.001 * path->width_Max * scale);
            EXPECT_GE(point.y, path->min_Y * scale - 0.5);
            EXPECT_LE(point.y, path->max_Y * scale + 0.5);
        }
    }
    EXPECT_FALSE(MinimapPath::Find(OrbitBetween(earth, ground - 200e3, ground), ground, 0)) << "it never leaves it";
    // A start 50 above the ground, going up at 20 with little or no speed sideways. Such an orbit
    // is almost or exactly a straight line through the planet's middle, where the usual ellipse
    // formulas degenerate. Upwards is negative y here, so no point may lie much above -ground in
    // value.
    for (const double aside : {0.0, 0.01, 1.0}) {
        SCOPED_TRACE(aside);
        const Orbit up(Location{0, &earth, false, {ground + 50, 0, 0}, {20, 0, aside}});
        const auto path = MinimapPath::Find(up, ground, 0);
        ASSERT_TRUE(path);
        EXPECT_NEAR(path->max_Y, -ground, 1) << "from the ground up, not from the planet's middle";
        for (const Double2& point : path->BuildPoints(up, 1)) EXPECT_TRUE(point.y < -ground + 1) << point.y;
    }
}

// Against a look at very many moments
TEST(ClosestApproach, IsTheNearestMomentAhead) {
    TestSystem system;
    Planet& home = system.home;
    const double low = home.radius + 60e3, speed = std::sqrt(home.mass / low);
    // Both offsets are added to one circular orbit that starts on the x axis and moves along z: a
    // positive z lies ahead of the ship, a negative one behind it. With two empty offsets it is
    // the circle itself.
    const auto beside = [&](Double3 away, Double3 faster) {
        return Orbit(Location{0, &home, false, Double3(low, 0, 0) + away, Double3(0, 0, speed) + faster});
    };
    const Location falling{0, &home, false, {-60e6, 12e6, 3e6}, {900, -150, 0}};
    const struct {
        const char* name;
        Orbit way, target;
    } cases[] = {
        {"a little ahead", beside({}, {}), beside({0, 0, 2500}, {0, 1, 0.5})},
        {"across", beside({}, {}), beside({300, 3000, 500}, {2, 0, -3})},
        {"the moon", OrbitBetween(home, 380e3, 21e6), system.moon.orbit},
        {"from far away", OrbitBetween(home, low + 5e3, 19e6), beside({}, {})},
        {"out of the sky", Orbit(falling), OrbitBetween(home, 5e6, 6e6)},
    };
    for (const auto& [name, way, target] : cases) {
        SCOPED_TRACE(name);
        // Way and target are captured by name because some compilers refuse to capture structured
        // bindings through a plain [&].
        const auto apart = [&, &way = way, &target = target](double time) {
            return Double3::Distance(way.GetLocation(time).pos, target.GetLocation(time).pos);
        };
        // A closed way is scanned for one turn from the start, one without a period up to its own
        // end. With a period of 2000 s the end is 2010 and a step about 0.1 s.
        const double start = 10, end = way.period ? start + way.period : way.orbitEndTime, step = end / 2e4;
        double nearest = std::numeric_limits<double>::infinity();
        // Only a moment nearer than both its neighbours counts. A distance that merely shrinks
        // towards the end of the scan, or grows from its beginning, is no closest approach.
        for (double time = start + step; time < end - step; time += step)
            if (apart(time) < std::min(apart(time - step), apart(time + step)))
                nearest = std::min(nearest, apart(time));
        const auto found = ClosestApproach::Find(way, target, start);
        ASSERT_TRUE(found);
        // The margin grows with the distance, as the scan itself has steps: 2500 apart may be off
        // by 51.
        EXPECT_NEAR(found->Distance(), nearest, 1 + 0.02 * nearest);
    }
    const Orbit ahead = beside({}, {});
    EXPECT_FALSE(ClosestApproach::Find(ahead, home.orbit, 0)) << "around different bodies";
    // An arc divided by its radius is an angle, so this ship flies 40 km ahead on the same circle.
    // Its position and velocity are turned by the same angle, which keeps the orbit circular.
    const double lead = 40e3 / low;  // radians
    const Orbit before(
        Location{0, &home, false, Double3(cos(lead), 0, sin(lead)) * low, Double3(-sin(lead), 0, cos(lead)) * speed});
    for (double part = 0.9; part < 1.2; part += 0.01) {
        // Slowing down by v shortens the orbit, and after one turn the ship has gained about 3 * v
        // * period. To gain 40 km it therefore needs 40e3 / 3 / period. Part 0.9 leaves it about 4
        // km short after that turn and 1.19 takes it some 8 km past, so the meeting falls on
        // either side of the turn's end and must be found both times.
        const double slower = part * 40e3 / 3 / before.period;  // then both come round together
        EXPECT_TRUE(ClosestApproach::Find(beside({}, {0, 0, -slower}), before, 0)) << part;
    }
    // Twice the circular speed is well above escape speed, which is about 1.41 times. The other
    // ship starts 500 behind and is 5 slower, so the gap grows from the first moment and there is
    // nothing to find.
    const Orbit leaving = beside({}, {0, 0, speed}), after = beside({0, 0, -500}, {0, 0, speed - 5});
    EXPECT_FALSE(ClosestApproach::Find(leaving, after, 0)) << "from now on they only part";
}

// To the Moon, into an orbit around it, and a little lower there
class MoonPlanTest : public testing::Test {
protected:
    // Builds the whole plan anew from a circular orbit, so that every case starts alike whatever
    // the one before did to it. Each burn is set before the next node is placed, because the next
    // node stands on the orbit that burn leads to.
    void Plan(int burns) {
        const Location start{0, &flight.home, false, {350e3, 0, 0}, {0, 0, std::sqrt(flight.home.mass / 350e3)}};
        flight.craft.Move(start);
        plan.maneuvers.clear();
        const Orbit& low = flight.craft.way.orbits.front();
        const auto way = EncounterPlanner::FindTransferFromOrbit({100, 100 + low.period}, low, flight.moon.orbit,
                                                                 0.1 * flight.moon.SOI);
        ManeuverNode& away = plan.InsertNode(low, way->orbitStartTime, nullptr);
        away.SetLocalDeltaV({float(BurnOf(*way, away.cachedLocation)), 0, 0});
        // The last orbit of the trajectory is the one past the Moon; the capture burn is placed at
        // its lowest point.
        const Orbit passing = away.GetTrajectory().orbits.back();
        ManeuverNode& capture = plan.InsertNode(passing, passing.periapsisPassageTime, &away);
        const double speed = capture.cachedLocation.vel.magnitude(),
                     round = std::sqrt(flight.moon.mass / passing.periapsis);
        // Brakes from the passing speed to 1.05 times the circular one, which leaves an orbit of
        // eccentricity 1.05² - 1, about 0.1. The ship stays bound, and the burn happens at the
        // lowest point of the new orbit too.
        capture.SetLocalDeltaV({float(1.05 * round - speed), 0, 0});
        if (burns < 3) return;
        const Orbit around = *capture.cachedBurn.GetOutputOrbit();
        // Half a period after the lowest point comes the highest one, and braking there lowers the
        // opposite side.
        plan.InsertNode(around, capture.Time() + around.period / 2, &capture).SetLocalDeltaV({-5, 0, 0});
    }

    TestFlight flight;
    Maneuvers& plan = flight.craft.plan;
};

TEST_F(MoonPlanTest, WhateverHappensToOneBurnTheOthersKeepTheirPlace) {
    using Node = ManeuverNode;
    const auto fly = [&](Node& node) {
        // The ship is moved first: the node still holds the location after its burn, and the later
        // nodes need the ship to be on that way once the node is gone.
        flight.craft.Move(node.cachedBurn.locationAfter);
        plan.RemoveNode(node);
    };
    const auto correct = [&](Node& node) {
        plan.InsertNode(node.parentOrbit, node.Time() - 60, nullptr).SetLocalDeltaV({0.01f, 0, 0});
    };
    const auto planAnew = [&](Node& first) {
        // Read before the removal, after which the node may no longer exist. The new node gets no
        // change of velocity, so nothing leads to the Moon, and the capture still has to keep its
        // place.
        const double time = first.Time();
        plan.RemoveNode(first);
        plan.InsertNode(flight.craft.way.orbits.front(), time, nullptr, 1);
    };
    const auto pullToAndFro = [](Node& first) {
        // Three steps back and three forward add up to nothing, yet the plan is worked out anew at
        // each step, so any drift would show in the final comparison.
        for (const double seconds : {-30, -30, -30, 30, 30, 30}) first.SetTime(first.Time() + seconds);
    };
    const struct {
        const char* name;
        std::function<void(Node& first)> deed;
        bool isExact;  // else on another way past the Moon
    } cases[] = {
        {"flown and confirmed", fly, true},
        {"pulled along its orbit", [](Node& first) { first.SetTime(first.Time() + 3); }, false},
        {"pulled along its orbit, and back again", pullToAndFro, true},
        {"put off by a turn", [](Node& first) { first.IncrementSkips(0); }, false},
        {"put off, and back again", [](Node& first) { first.IncrementSkips(0), first.DecrementSkips(0); }, true},
        {"another one before it", correct, false},
        {"deleted, and another one not yet drawn out", planAnew, true},
        {"the next one removed", [&](Node& first) { plan.RemoveNode(*first.child); }, false},
    };
    for (const int burns : {2, 3})
        for (const auto& [name, deed, isExact] : cases) {
            SCOPED_TRACE(testing::Message() << burns << " burns, the first " << name);
            Plan(burns);
            Node& first = *plan.maneuvers[0];
            // Holds copies of the locations from before the deed, and Refs instead of pointers,
            // because a deed may remove one of these nodes; its Ref then tests as empty.
            std::vector<std::pair<Ref<Node>, Location>> others;
            for (Node* node = first.child; node; node = node->child) others.emplace_back(node, node->cachedLocation);
            ASSERT_EQ(int(others.size()), burns - 1);
            const Ref<Node> capture = first.child;
            deed(first);
            // The capture was planned exactly at the lowest point, so its old time serves as the
            // old time of that point. If the capture itself has been removed, the old value is
            // used for both sides and a third burn has to keep its absolute time.
            const double lowestBefore = others[0].second.time,
                         lowest = capture ? capture->parentOrbit.periapsisPassageTime : lowestBefore;
            for (const auto& [node, before] : others) {
                if (!node) continue;
                // Times are measured from the lowest point past the Moon, because a deed may shift
                // the arrival. The capture has to stay at 0 from it, a third burn at its old
                // delay.
                EXPECT_NEAR(node->Time() - lowest, before.time - lowestBefore, 0.01);
                EXPECT_EQ(node->cachedLocation.planet, &flight.moon);
                if (!isExact) continue;
                EXPECT_LT(Double3::Distance(node->cachedLocation.pos, before.pos), 1);
            }
        }
}

TEST_F(MoonPlanTest, ABurnWaitsAtItsMoonWhileNothingLeadsThere) {
    Plan(2);
    const LocalDeltaV there = plan.maneuvers[0]->GetLocalDeltaV();
    const Double3 place = plan.maneuvers[1]->cachedLocation.pos;
    // Half the push falls short of the Moon, and the plan is saved and loaded in just this state.
    // The capture has to come back at its old place by the Moon although no way leads to it.
    plan.maneuvers[0]->SetLocalDeltaV({there.prograde / 2, 0, 0});
    plan.maneuvers[0]->SetSkips(20);
    plan.Load(plan.Save());
    const ManeuverNode& capture = *plan.maneuvers[1];
    EXPECT_FALSE(capture.IsOnWay());
    EXPECT_EQ(capture.cachedLocation.planet, &flight.moon);
    EXPECT_LT(Double3::Distance(capture.cachedLocation.pos, place), 1);
    // The same plan as at the beginning, so the waiting burn has to join the way again where it
    // was.
    plan.maneuvers[0]->SetSkips(0);
    plan.maneuvers[0]->SetLocalDeltaV(there);
    EXPECT_TRUE(capture.IsOnWay());
    EXPECT_LT(Double3::Distance(capture.cachedLocation.pos, place), 1);
}

// Missed there, it is still missed once the ship has left and the game was loaded.
TEST_F(MoonPlanTest, ABurnThatWasMissedIsNotFlownAfterLoading) {
    Plan(2);
    ManeuverNode& first = *plan.maneuvers[0];
    flight.clock.worldTime = first.Time();
    // The first burn counts as flown: the ship goes on from behind it, its node is removed, and
    // the capture becomes maneuvers[0].
    flight.craft.Move(first.cachedBurn.locationAfter);
    plan.RemoveNode(first);
    const double left = glm::length(plan.maneuvers[0]->cachedBurn.remainingDeltaV);
    // Far past the time of the capture, with the ship back around the home planet. The clock is
    // set first because the new location carries its time. Loading must not take the missed burn
    // for one already flown, so what remains of it stays as it was.
    flight.clock.worldTime = plan.maneuvers[0]->Time() + 1e5;
    flight.craft.Move({flight.clock.worldTime, &flight.home, false, {-9e6, 0, 0}, {300, 0, 100}});
    plan.Load(plan.Save());
    EXPECT_NEAR(glm::length(plan.maneuvers[0]->cachedBurn.remainingDeltaV), left, 0.01);
}

TEST(FlightTracker, ListsVesselsPlanetByPlanetAndDebrisLast) {
    TestWorld world;
    Rocket &debris = world.Launch(HandBuilt("Short_Tank")), &first = world.Launch("First orbit"),
           &second = world.Launch("First orbit"), &atStar = world.Launch("First orbit");
    // Launched last but expected first, as it circles the root of the system, while the debris
    // launched first has to come last. The two alike keep the order of their launch.
    atStar.location->SetValue({0, world.planetarium.rootPlanet, false, {1e9, 0, 0}, {}});
    EXPECT_THAT(FlightTrackerMenu::GetSortedPlayers(), ElementsAre(&atStar, &first, &second, &debris));
}

TEST(FlightTracker, SaysThatWhoClimbsIsInFlight) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    world.Fly(3);
    const std::string onThePad = FlightTrackerMenu::GetFlightText(rocket);
    // At 50 upwards for 2 s it rises 100 at most, so the text has to change because of the climb,
    // not because of a great height.
    rocket.SetVelocity(rocket.Velocity() + Double3(0, 0, -50));
    world.Fly(2);
    EXPECT_LT(rocket.location->Height(), 150);
    EXPECT_NE(FlightTrackerMenu::GetFlightText(rocket), onThePad);
}

class PlanetSelectTest : public UiTest {};

TEST_F(PlanetSelectTest, MoonsStandBelowTheirPlanetAndAsteroidsShareAHeading) {
    std::vector<PlanetData> bodies{::TestBody("Sun", 270, 35e6),
                                   ::TestBody("Earth", 9.8, 320e3, "Sun", 7.5e9),
                                   ::TestBody("Moon", 1.6, 87e3, "Earth", 19e6),
                                   ::TestBody("Eros", 0.1, 9e3, "Sun", 9e9),
                                   ::TestBody("Ida", 0.1, 9e3, "Sun", 12e9),
                                   ::TestBody("Mars", 3.7, 170e3, "Sun", 15e9)};
    bodies[3].isAsteroid = bodies[4].isAsteroid = true;
    for (PlanetData& body : bodies) body.mapData.textColor = {1, 1, 1};
    Planetarium planets(bodies, "Earth");
    // The menu is not handed any planets, so they have to be in place before it opens. The pointer
    // is cleared at the end because it would outlive this local object.
    Planetarium::main = &planets;
    PlanetSelectMenu& menu = PlanetSelectMenu::AddTo(*canvas);
    const Planet* chosen = nullptr;
    // Opened twice, so that entries left from the first time would show up as doubles in the list.
    for (int opening = 0; opening < 2; ++opening) menu.Open([&](Planet& planet) { chosen = &planet; });
    RunFrames(2);
    EXPECT_THAT(Canvas::VisibleTexts(),
                ElementsAre("● Earth", "● Moon", "● Asteroids", "● Eros", "● Ida", "● Mars", "Cancel"));
    Tap(Canvas::Find("● Moon")->centre);
    EXPECT_EQ(chosen, &planets.GetPlanet("Moon"));
    EXPECT_FALSE(Canvas::Find("● Moon")) << "the menu has closed";
    Planetarium::main = nullptr;
}
