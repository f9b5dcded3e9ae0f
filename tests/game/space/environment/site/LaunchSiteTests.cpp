#include "game/space/environment/site/LaunchSite.h"

#include "engine/graphics/Light.h"
#include "engine/physics/Physics.h"
#include "game/space/environment/site/SelectableBuilding.h"
#include "game/space/environment/site/SiteOutline.h"
#include "tests/engine/TestScene.h"

using LaunchSiteTest = SceneTest;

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
        const auto ground = Physics::FirstRayHit(place.position() + place.up(), place.up() * -1, 5);
        ASSERT_TRUE(ground) << id;
        EXPECT_NEAR(ground->distance, 1, 0.01) << id;
    }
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
        EXPECT_EQ(Light::All().size(), lamps + 1) << height;
    }
}

TEST(LaunchSite, GrassKnowsWhereItMustNotGrow) {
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
