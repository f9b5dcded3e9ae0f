/*
 * Moves a craft round a planet or moon and checks what the navigation draws and tells on the way
 * to its target. Draw hands it an empty TestMap, which counts orbits and collects window labels
 * instead of drawing. The navigation itself lives through the whole test, so its state and what it
 * has already told carry over from one Draw to the next. The state belongs to the last Draw, so it
 * is read after it.
 */
#include "game/space/planning/Navigation.h"

#include <set>

#include <gtest/gtest.h>

#include "game/space/planning/WindowDrawer.h"
#include "tests/game/space/orbits/TestFlight.h"

namespace {
struct TestMap : WindowDrawer {
    int orbits = 0;
    std::vector<std::string> windows;
    double middle = 0;  // of the last window, in time
    void DrawOrbit(const Orbit&, const Look&) override { ++orbits; }
    void DrawTransferWindow(const Orbit& orbit, double start, double span, const std::string& label) override {
        windows.push_back(label);
        // start is a time but span is an angle. From a true anomaly of 1.0 and a span of 0.4, this
        // is the first time after start at which the anomaly is 1.2.
        middle = orbit.GetNextTimeAtTrueAnomaly(start, orbit.GetTrueAnomaly(start) + span / 2);
    }
};

class NavigationTest : public testing::Test {
protected:
    using State = TransferWindowState;
    TestFlight flight;
    Navigation navigation;

    // A round orbit 30 km up, as sqrt(mass / radius) is the speed of a circle. The tilt turns the
    // velocity out of the equator; above 90 degrees the craft runs the other way round. Position
    // and velocity are turned together, so the direction doesn't change the orbit's shape.
    void PutAround(Planet& planet, double direction, double tilt = 0) {
        const double radius = planet.radius + 30e3, speed = std::sqrt(planet.mass / radius);
        flight.craft.Move({flight.clock.worldTime, &planet, false, Double3(radius, 0, 0).RotateY(direction),
                           Double3(0, speed * std::sin(tilt), speed * std::cos(tilt)).RotateY(direction)});
    }
    TestMap Draw() {
        TestMap map;
        navigation.DrawNavigation(map);
        return map;
    }
};
}

TEST_F(NavigationTest, TellsWhenTheWindowToTheMoonOpens) {
    navigation.SetTarget(&flight.moon);
    std::vector<State> seen;
    // The clock stands still, so the Moon does too, and only the craft's place in its orbit
    // changes.
    for (double direction = 0; direction < 2 * pi; direction += 0.02) {
        PutAround(flight.home, direction);
        const TestMap map = Draw();
        EXPECT_EQ(map.windows.size(), 1u);
        EXPECT_EQ(map.orbits, 1);
        if (seen.empty() || seen.back() != navigation.state) seen.push_back(navigation.state);
    }
    // The round may start in the middle of a stretch and end in the same one: A, B, A is two
    // states, not three.
    if (seen.front() == seen.back()) seen.pop_back();
    EXPECT_EQ(seen.size(), 2u);  // open once in a turn
    EXPECT_EQ(flight.message, "Entered <color=#000000>Moon</color> transfer window");
}

TEST_F(NavigationTest, ShowsNoWayBesideAPlan) {
    navigation.SetTarget(&flight.moon);
    PutAround(flight.home, 0);
    // A node without any delta-v is already a plan. The window stays on the map, but the suggested
    // way gives room to it.
    flight.craft.plan.InsertNode(flight.craft.way.orbits.front(), 100, nullptr);
    const TestMap map = Draw();
    EXPECT_EQ(map.windows.size(), 1u);
    EXPECT_EQ(map.orbits, 0);
}

// From a tilted orbit it opens twice a month, and until then the map shows where.
TEST_F(NavigationTest, ShowsTheWayHomeFromTheMoon) {
    navigation.SetTarget(&flight.home);
    const double month = flight.moon.orbit.period;
    int later = 0;
    for (const double tilt : {0., 20., 60., 120., 160.})
        for (int tenth = 0; tenth < 10; ++tenth) {
            SCOPED_TRACE(testing::Message() << tilt << " degrees, after " << tenth << " tenths of a month");
            // The clock comes first, because PutAround stamps the craft's location with it.
            flight.clock.worldTime = month * tenth / 10;
            PutAround(flight.moon, 1, tilt * degrees);
            TestMap map = Draw();
            if (navigation.state == State::UpcomingPlanetaryTransferWindow) {
                ++later;
                EXPECT_EQ(map.windows, std::vector<std::string>{"<color=#000000>Earth</color> transfer window"});
                // With two openings a month the wait is about half a month at most; 0.6 leaves
                // some room.
                EXPECT_LT(map.middle, flight.clock.worldTime + month * 0.6);
                // Goes to the middle of the announced window and draws again: now there must be a
                // way, and the wait is just for the place to leave the orbit.
                flight.clock.worldTime = map.middle;
                map = Draw();
            }
            EXPECT_EQ(map.orbits, 2);
            EXPECT_TRUE(navigation.state == State::UpcomingEjectionWindow ||
                        navigation.state == State::InsideEjectionWindow);
        }
    // Keeps the branch above from going untested if no orbit ever had to wait.
    EXPECT_GT(later, 10);
}

TEST_F(NavigationTest, TellsOfNoWindowOnceTheWayLeadsHome) {
    navigation.SetTarget(&flight.home);
    PutAround(flight.moon, 0);
    Draw();
    for (double direction = 0; direction < 2 * pi; direction += 0.1) {
        PutAround(flight.moon, direction);
        Location leaving = flight.craft.now;
        // Escape takes sqrt(2), about 1.41 times the speed of a round orbit, so 1.6 leaves the
        // Moon in every direction.
        leaving.vel *= 1.6;
        flight.craft.Move(leaving);
        flight.message.clear();
        const TestMap map = Draw();
        EXPECT_EQ(navigation.state, State::NoTransfer) << direction;
        EXPECT_EQ(flight.message, "") << direction;
        EXPECT_EQ(map.orbits + map.windows.size(), 0u);
    }
}

TEST_F(NavigationTest, TellsOnceThatItIsTimeToMeetAVessel) {
    TestCraft other;
    const double radius = flight.home.radius + 60e3, speed = std::sqrt(flight.home.mass / radius);
    other.Move({0, &flight.home, false, {radius, 0, 0}, {0, 0, speed}});
    navigation.SetTarget(&other);
    int told = 0;
    // Two turns, because the second time through the window must stay silent.
    for (int turn = 0; turn < 2; ++turn)
        for (double direction = 0; direction < 2 * pi; direction += 0.02) {
            flight.message.clear();
            PutAround(flight.home, direction);
            Draw();
            told += !flight.message.empty();
        }
    EXPECT_EQ(told, 1);

    navigation.SetTarget(nullptr);
    navigation.SetTarget(&other);
    for (double ahead = -3000; ahead <= 3000; ahead += 100) {
        flight.message.clear();
        // On the target's own height, up to 3 km behind or ahead of it and almost as fast. The
        // craft gets close without a transfer, so there is nothing to tell.
        flight.craft.Move({0, &flight.home, false, {radius, 0, ahead}, {0, 0.5, speed + 0.1}});
        Draw();
        EXPECT_EQ(flight.message, "") << "the way leads close by, from " << ahead << " m";
    }
}

// The lower one of two ships is a turn ahead after 8.6 turns.
TEST_F(NavigationTest, TellsInHowManyTurnsTheWayToAVesselOpens) {
    TestCraft other;
    const double radius = flight.home.radius + 60e3, speed = std::sqrt(flight.home.mass / radius);
    other.Move({0, &flight.home, false, {radius, 0, 0}, {0, 0, speed}});
    navigation.SetTarget(&other);
    std::set<std::string> seen;
    for (double direction = 0; direction < 2 * pi; direction += 0.1) {
        PutAround(flight.home, direction);
        const TestMap map = Draw();
        // Has to stop here if there is no window, since front() of an empty vector is undefined.
        ASSERT_EQ(map.windows.size(), 1u) << direction;
        seen.insert(map.windows.front());
    }
    // The wait runs from nothing up to 8.6 turns, and whole turns from 0 to 8 make nine different
    // labels.
    EXPECT_EQ(seen.size(), 9u);
    EXPECT_TRUE(seen.contains("transfer window\nIn 8 orbits"));
}

TEST_F(NavigationTest, LetsGoOfATargetThatIsReachedOrGone) {
    PutAround(flight.home, 0);
    navigation.SetTarget(&flight.moon);
    navigation.RunUpdate();
    EXPECT_TRUE(navigation.target.Value());
    // Being in orbit around the target counts as having reached it.
    PutAround(flight.moon, 0);
    navigation.RunUpdate();
    EXPECT_FALSE(navigation.target.Value());

    auto other = std::make_unique<TestCraft>();
    navigation.SetTarget(other.get());
    // Letting go of the Moon may have counted already; from here on just the vessel's end does.
    flight.craft.targetsLost = 0;
    // The navigation must notice that its target is destroyed, or it would keep a pointer to freed
    // memory.
    other.reset();
    EXPECT_FALSE(navigation.target.Value());
    EXPECT_EQ(flight.craft.targetsLost, 1);
    EXPECT_EQ(Draw().orbits, 0);
}
