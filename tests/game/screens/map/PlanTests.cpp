// What the map and the panels beside it work out of ways and plans.
#include <cmath>

#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "game/screens/flight/targets/MinimapPath.h"
#include "game/screens/map/FlightTrackerMenu.h"
#include "game/screens/map/PlanetSelectMenu.h"
#include "game/screens/map/burns/ClosestApproachDrawer.h"
#include "game/space/orbits/Orbit.h"
#include "game/space/orbits/OrbitIntersection.h"
#include "tests/game/space/planets/TestSystem.h"
#include "tests/game/space/world/TestWorld.h"
#include "tests/game/tools/ui/UiTest.h"

namespace {
using testing::ElementsAre;

// Over the equator, at its lowest point at time 0
Orbit PassingBy(Planet& planet, double lowest, double ecc) {
    const double speed = std::sqrt(planet.mass * (1 + ecc) / lowest);
    return Orbit(Location{0, &planet, false, {lowest, 0, 0}, {0, 0, speed}});
}
Orbit OrbitBetween(Planet& planet, double lowest, double highest) {
    return PassingBy(planet, lowest, (highest - lowest) / (highest + lowest));
}
}

TEST(Minimap, ShowsWhatMattersOfTheWay) {
    TestSystem system;
    Planet& earth = system.home;
    const double ground = earth.radius;
    Orbit toMoon = OrbitBetween(earth, ground + 60e3, 19e6), past = PassingBy(earth, ground + 60e3, 1.4);
    toMoon.SetEncounter(&system.moon, toMoon.period * 0.45, true);
    past.SetEncounter(&system.moon, 8000, true);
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
    };
    for (const auto& [name, orbit, peri, apo, isFlipped] : cases) {
        SCOPED_TRACE(name);
        const auto path = MinimapPath::Find(orbit, ground, 100);
        ASSERT_TRUE(path);
        EXPECT_EQ(path->periText, peri);
        EXPECT_EQ(path->apoText, apo);
        EXPECT_EQ(path->isFlipped, isFlipped);
        EXPECT_GT(path->width_Max, 0);
        const double size = std::max(2 * path->width_Max, path->max_Y - path->min_Y), scale = 250 / size;
        for (const Double2& point : path->BuildPoints(orbit, scale)) {
            EXPECT_LE(std::abs(point.x), 1.001 * path->width_Max * scale);
            EXPECT_GE(point.y, path->min_Y * scale - 0.5);
            EXPECT_LE(point.y, path->max_Y * scale + 0.5);
        }
    }
    EXPECT_FALSE(MinimapPath::Find(OrbitBetween(earth, ground - 200e3, ground), ground, 0)) << "it never leaves it";
    for (const double aside : {0.0, 0.01, 1.0}) {
        SCOPED_TRACE(aside);
        const Orbit up(Location{0, &earth, false, {ground + 50, 0, 0}, {20, 0, aside}});
        const auto path = MinimapPath::Find(up, ground, 0);
        ASSERT_TRUE(path);
        EXPECT_NEAR(path->max_Y, -ground, 1) << "from the ground up, not from the planet's middle";
        for (const Double2& point : path->BuildPoints(up, 1)) EXPECT_TRUE(point.y < -ground + 1) << point.y;
    }
}

TEST(ClosestApproach, IsWhereWaysMeetAndOnlyAroundOnePlanet) {
    TestSystem system;
    const double moonPath = system.moon.orbit.sma;
    const Orbit transfer = OrbitBetween(system.home, 380e3, 21e6);
    const auto found = ClosestApproachDrawer::Find(transfer, system.moon.orbit, 0);
    ASSERT_TRUE(found);
    EXPECT_NEAR(found->own.magnitude(), moonPath, 0.06 * moonPath) << "on the moon's way";
    EXPECT_NEAR(found->target.magnitude(), moonPath, 0.06 * moonPath);
    // It passes twice: on its way up, and on its way down.
    const auto [cross, up, down] = OrbitIntersection::GetCrossings(transfer, system.moon.orbit);
    for (const double passage : {up, down}) {
        const Location moon = system.moon.orbit.GetLocation(transfer.GetNextTimeAtTrueAnomaly(0, passage));
        EXPECT_LE(found->Distance(), Double3::Distance(transfer.GetPositionAtTrueAnomaly(passage), moon.pos) + 1);
    }

    // Two that leave side by side
    Planet& home = system.home;
    const Location leaving{0, &home, false, {home.radius + 300e3, 0, 0}, {2800, 0, 2200}};
    Location beside = leaving;
    beside.pos.z += 20;
    const auto apart = ClosestApproachDrawer::Find(Orbit(leaving), Orbit(beside), 0);
    EXPECT_TRUE(!apart || std::isfinite(apart->Distance()));

    EXPECT_FALSE(ClosestApproachDrawer::Find(transfer, system.home.orbit, 0)) << "around different bodies";
    const Orbit low = OrbitBetween(system.home, 380e3, 380e3), high = OrbitBetween(system.home, 500e3, 500e3);
    const auto circles = ClosestApproachDrawer::Find(low, high, 0);
    EXPECT_TRUE(!circles || std::isfinite(circles->Distance())) << "two circles are as near everywhere";
}

TEST(FlightTracker, ListsVesselsPlanetByPlanetAndDebrisLast) {
    TestWorld world;
    BuildSave piece;
    piece.parts.emplace_back().n = "Short_Tank";
    piece.nodes.emplace_back();
    Rocket &debris = world.Launch(piece), &first = world.Launch("First orbit"), &second = world.Launch("First orbit"),
           &atStar = world.Launch("First orbit");
    atStar.location->SetValue({0, world.planetarium.rootPlanet, false, {1e9, 0, 0}, {}});
    EXPECT_THAT(FlightTrackerMenu::GetSortedPlayers(), ElementsAre(&atStar, &first, &second, &debris));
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
    Planetarium::main = &planets;
    PlanetSelectMenu& menu = PlanetSelectMenu::AddTo(*canvas);
    const Planet* chosen = nullptr;
    for (int opening = 0; opening < 2; ++opening) menu.Open([&](Planet& planet) { chosen = &planet; });
    RunFrames(2);
    EXPECT_THAT(Canvas::VisibleTexts(),
                ElementsAre("● Earth", "● Moon", "● Asteroids", "● Eros", "● Ida", "● Mars", "Cancel"));
    Tap(Canvas::Find("● Moon")->centre);
    EXPECT_EQ(chosen, &planets.GetPlanet("Moon"));
    EXPECT_FALSE(Canvas::Find("● Moon")) << "the menu has closed";
    Planetarium::main = nullptr;
}
