/*
 * Checks a launch site as it stands on a planet and in the hub: where its launch places lie, what
 * ground and walls bodies meet, and when night and lamps switch. On the planet up is towards
 * negative z, and rays or a walking astronaut feel for the ground and for obstacles. In the hub y
 * is height, and lights, buildings and a shader global are asked. PadWalk carries the walking
 * tests: its Go sends a walker straight at a target and reports how near he came.
 */
#include "game/space/environment/site/LaunchSite.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/physics/Physics.h"
#include "game/space/environment/site/SelectableBuilding.h"
#include "game/space/environment/site/SiteOutline.h"
#include "tests/engine/TestScene.h"
#include "tests/game/ships/astronauts/Outside.h"

using LaunchSiteTest = SceneTest;
using LaunchSiteWalkTest = SavesTest;

// 544 and -140.25 are 0.85 times the 640 and -165 that other tests here give the pad in site
// units. -318561.9 is the radius 318550 plus 11.9, or 14 such units: 6 up to the grass and 8 more
// to the top of the pad.
TEST_F(LaunchSiteTest, LaunchPlacesLieWhereMapsOfThePlanetShowThem) {
    const struct {
        const char* id;
        Double3 position, turn;
    } places[] = {
        {"LaunchPad_1", {544, -140.25, -318561.9}, {270, 0, 0}},
        {"LaunchPad_2", {544, 140.25, -318561.9}, {270, 0, 0}},
        {"Runway_1", {-476, 348.5, -318555.185}, {90, 0, 180}},
        {"Runway_2", {-476, 442, -318555.185}, {90, 0, 180}},
        {"LandingZone_1", {680, -374, -318555.355}, {270, 0, 0}},
        {"LandingZone_2", {807.5, -280.5, -318555.355}, {270, 0, 0}},
    };
    const SceneObject& site = LaunchSite::AddToPlanet(scene.Add("Earth"), 318550);
    for (const auto& [id, position, turn] : places) {
        const Transform& place = site.FindChild(id)->transform;
        EXPECT_LT(Double3::Distance(place.position(), position), 1e-6) << id << " " << place.position().ToString();
        EXPECT_LT(AngleBetween(place.rotation(), FromEuler(turn)), 1e-6) << id;
    }
}

TEST_F(LaunchSiteTest, NothingDropsWhereItIsPlacedForLaunch) {
    const SceneObject& site = LaunchSite::AddToPlanet(scene.Add("Earth"), 318550);
    RunFrames(1);
    for (const char* id : {"LaunchPad_1", "LaunchPad_2", "Runway_1", "Runway_2", "LandingZone_1", "LandingZone_2"}) {
        const Transform& place = site.FindChild(id)->transform;
        // Begun 1 above the place along its own up, the ray meets level ground after 1. A longer
        // way would mean a drop, a shorter one a craft set into the ground. The test stops on a
        // miss, since the hit is read next.
        const auto ground = Physics::FirstRayHit(place.position() + place.up(), place.up() * -1, 5);
        ASSERT_TRUE(ground) << id;
        EXPECT_NEAR(ground->distance, 1, 0.01) << id;
    }
}

TEST_F(LaunchSiteTest, RoversMeetNoStepOnTheirWayToALaunchPlace) {
    const struct {
        const char* what;
        Double2 from, to;  // east and north, in the site's units
    } ways[] = {{"side of a runway", {60, 370}, {60, 410}},
                {"end of a runway", {-680, 410}, {-630, 410}},
                {"landing zone", {720, -440}, {800, -440}},
                {"ramp to a pad", {480, -165}, {620, -165}}};
    // With radius 0, z holds nothing but the heights of the site itself.
    LaunchSite::AddToPlanet(scene.Add("Earth"), 0);
    RunFrames(1);
    for (const auto& [what, from, to] : ways) {
        const double grass = 6 * LaunchSite::unit;
        double last = grass, highestStep = 0;
        // Two thousand samples: on the ramp's 140 units they lie 0.07 units apart, so a gentle
        // slope adds little from one to the next, while an upright edge shows at its whole height.
        for (double share = 0; share < 1; share += 0.0005) {
            const Double2 at = (from + (to - from) * share) * LaunchSite::unit;
            // The ray ends level with the grass, so a miss means there is no paving and the height
            // of the grass counts.
            const auto paving = Physics::FirstRayHit({at.x, at.y, -30}, Double3::forward, 30 - grass);
            const double height = paving ? 30 - paving->distance : grass;
            highestStep = std::max(highestStep, std::abs(height - last));
            last = height;
        }
        EXPECT_LT(highestStep, 0.02) << what;
    }
}

TEST_F(LaunchSiteTest, WhoLeavesItAtNightSeesByDayAgain) {
    SceneObject& site = LaunchSite::AddToHub(scene);  // no sun shines here
    RunFrames(1);
    EXPECT_EQ(Graphics::globals.Number("_Night"), 1);
    // Night is a global that outlives the site, so switching the site off must clear it at once,
    // with no further frame.
    site.SetActive(false);
    EXPECT_EQ(Graphics::globals.Number("_Night"), 0);
}

TEST_F(LaunchSiteTest, ABuildingIsKnownByItsWalls) {
    const struct {
        Double3 place;
        const char* building;
    } places[] = {{{-230, 100, 50}, "BuildingHall"},
                  {{106, 40, -150}, "Lookout"},
                  {{258, 20, 370}, "Hangars"},
                  {{-230, 0, 0}, "none"},
                  {{640, 10, -165}, "none"}};
    SceneObject& site = LaunchSite::AddToHub(scene);
    for (const auto& [place, building] : places) {
        std::string found = "none";
        for (const SelectableBuilding* one : site.GetAllBelow<SelectableBuilding>())
            if (one->Holds(place)) found = one->object().name;
        EXPECT_EQ(found, building) << place.ToString();
    }
}

TEST_F(LaunchSiteTest, LampsShineWhileTheSunIsLow) {
    LaunchSite::AddToHub(scene);
    Light& sun = scene.Add("Sun").Add<Light>();
    const struct {
        double height;
        std::size_t lamps;
    } hours[] = {{26, 0}, {6, 0}, {4, 10}, {-30, 10}, {26, 0}};  // for each pad three masts, a trench and a tower
    for (const auto& [height, lamps] : hours) {
        sun.transform().SetRotation(FromEuler({height, 270, 0}));
        RunFrames(1);
        // Two pads with five lamps make 10, and the sun is itself in the list, so 11 are expected
        // at a height of 4.
        EXPECT_EQ(Light::All().size(), lamps + 1) << height;
    }
}

namespace {
// Places beside the middle of the first pad: east and north, in the site's units.
class PadWalk : public Outside {
public:
    PadWalk() {
        SceneObject& planet = scene.Add("planet");  // so deep that the site lies on the ground of this world
        planet.Add<TestGround>().place = {0, 0, 6 * LaunchSite::unit};
        LaunchSite::AddToPlanet(planet, earth().radius);
    }
    // He never looks aside. How near he came to where he wanted, in the site's units
    double Go(const Double2& from, const Double2& to, double height) {
        const Location start{time.worldTime, &earth(), true, At(from, height + 0.1), {}};
        walker = Put("Amara", start, {270, 0, 0});
        walker->input.direction = {0, 0, 1};
        const Rotation facing = LookRotation((At(to, 0) - At(from, 0)).normalized(), {0, 0, -1});
        double nearest = 1e9;
        // Besides deciding when to stop, this turns him back to his course, so that a glancing
        // bump can't steer him round the thing, and keeps the nearest distance, which ignores
        // height.
        const auto look = [&] {
            walker->rb->transform().SetRotation(facing);
            const Double3 left = At(to, 0) - walker->location->pos;
            nearest = std::min(nearest, std::hypot(left.x, left.y) / LaunchSite::unit);
            return nearest < 0.1;
        };
        // Time for the way at 2.4 a second and 3 to spare. One who is blocked uses it all, and the
        // nearest distance still stands.
        FlyUntil(look, 3 + Double3::Distance(At(from, 0), At(to, 0)) / 2.4);
        return nearest;
    }
    Ref<Astronaut_EVA> walker;

private:
    Double3 At(const Double2& place, double height) {
        return Double3(640 + place.x, place.y - 165, 0) * LaunchSite::unit + padPosition() -
               Double3(0, 0, height * LaunchSite::unit);
    }
};
}

TEST_F(LaunchSiteWalkTest, WhatStandsAtThePadStopsWhoWalksIntoIt) {
    const struct {
        const char* what;
        Double2 from, middle;
        double ground, thick;  // how high he begins; how far its outside lies from its middle
    } things[] = {
        {"building", {-22, 20}, {-22, 30}, 8, 4},
        {"launch tower", {10, 18}, {0, 18}, 8, 5},
        {"water tower", {29, 21}, {29, 29}, 8, 1.5},
        {"mast", {-4, -36}, {-4, -43}, 8, 0.35},
        {"railing", {0, -38}, {0, -44.6}, 8, 0.1},
        {"slanting railing", {-28, 28}, {-31.6, 31.4}, 8, 0.1},
        {"truck", {-35, 18}, {-35, 25}, 8, 1.6},
        {"leg of a tank", {-14, 96}, {-22, 96}, 0, 0.4},
        {"wall of the pool", {160, -34}, {160, -27}, 0, 1},
    };
    PadWalk pad;
    // A walker who gets through would come nearer than the outside. For the building he starts 10
    // units from its middle and must stay more than 4 away.
    for (const auto& [what, from, middle, ground, thick] : things)
        EXPECT_GT(pad.Go(from, middle, ground), thick) << what;
}

TEST_F(LaunchSiteWalkTest, StairsLeadUpToThePad) {
    PadWalk pad;
    EXPECT_LT(pad.Go({8, -73}, {8, -40}, 0), 0.1);
    // Go measures without height, so someone walking beneath the pad would pass the first check.
    // This one tells them apart.
    EXPECT_GT(pad.walker->location->Height(), 8 * LaunchSite::unit);
}

TEST(LaunchSite, GrassKnowsWhereItMustNotGrow) {
    // 640, 0 lies midway between the pads at 165 south and 165 north, and must stay open.
    const struct {
        const char* what;
        double east, north;  // in the site's units
        bool covered;
    } places[] = {{"pad", 640, -165, true},   {"trench", 740, 165, true}, {"runway", -560, 410, true},
                  {"road", 60, 200, true},    {"hall", -230, 0, true},    {"between the pads", 640, 0, false},
                  {"far away", 1e5, 0, false}};
    for (const auto& [what, east, north, covered] : places)
        EXPECT_EQ(SiteOutline::Get().Covers(Double3(east, north, 0) * LaunchSite::unit), covered) << what;
}
