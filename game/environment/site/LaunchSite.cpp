/*
 * Puts the launch site together from named shapes for a planet, the hub and the building bay. The
 * three share AddYard, which brings soot, trees, lamps and a marker for each building, and differ
 * in offsets, in the model of the hall and in whether launch places are added. Positions in the
 * tables are in units of the models; AddToPlanet scales the whole site to metres, the other two
 * leave it unscaled.
 */
#include "game/environment/site/LaunchSite.h"

#include "engine/graphics/Renderer.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/environment/site/NearbyOnly.h"
#include "game/environment/site/SelectableBuilding.h"
#include "game/environment/site/SiteLamps.h"
#include "game/world/WorldView.h"

// Ids become the names of child objects. In flight, 640 units east are 544 m. AddSoot counts on
// the first entry being a pad.
const std::vector<LaunchSite::Place> LaunchSite::launchPlaces = {
    {"LaunchPad_1", {640, 14, -165}, {0, 0, 0}},    {"LaunchPad_2", {640, 14, 165}, {0, 0, 0}},
    {"Runway_1", {-560, 6.1, 410}, {0, 180, 0}},    {"Runway_2", {-560, 6.1, 520}, {0, 180, 0}},
    {"LandingZone_1", {800, 6.3, -440}, {0, 0, 0}}, {"LandingZone_2", {950, 6.3, -330}, {0, 0, 0}},
};

const std::vector<LaunchSite::Building> LaunchSite::buildings = {
    {"BuildingHall", {-230, 190, 0}},
    {"Lookout", {106, 62, -150}},
    {"Hangars", {184, 42, 350}},
};

COMPONENT(SelectableBuilding)

Location SelectableBuilding::GetLocation() const {
    // Planet and frame are taken over from the current view; only position and velocity are the
    // building's own.
    Location place = WorldView::main->viewLocation;
    place.pos = WorldView::ToPlanet_Pos(transform().position());
    place.vel = {};
    return place;
}

namespace {
SceneObject& AddModel(SceneObject& site, const char* shape, const Double3& position) {
    SceneObject& model = site.AddChild(shape);
    model.transform.SetLocalPosition(position);
    AddShape(model, Shapes::Get(shape));
    return model;
}

// Black near the grates of both pads, clean further out
void AddSoot(Renderer& yard) {
    // The pads share their x and lie at z = -165 and 165, so one absolute z serves for both.
    // Moving just one of them would leave its soot behind.
    const Double3& pad = LaunchSite::launchPlaces[0].position;
    // Starts from the block that the renderer has, so that its other values are kept.
    PropertyBlock look = yard.block();
    look.Set("_Soot", glm::vec4(float(pad.x), float(std::abs(pad.z)), 9, 34));
    yard.SetBlock(std::move(look));
}

SceneObject& AddYard(SceneObject& site, const Double3& position) {
    SceneObject& yard = AddModel(site, "Yard", position);
    AddSoot(*yard.Get<Renderer>());
    AddModel(yard, "Trees", {}).Add<NearbyOnly>();
    SiteLamps::AddTo(yard, Shapes::Get("Yard"));
    for (const LaunchSite::Building& building : LaunchSite::buildings) {
        // Hangs below the yard, so that markers shift with it whatever offset the scene gives it.
        SceneObject& marker = yard.AddChild(building.name);
        marker.transform.SetLocalPosition(building.marker);
        marker.Add<SelectableBuilding>().codeName = building.name;
    }
    return yard;
}

// These hang on the site and not on the yard, so the yard's offset isn't added. In flight their
// heights already contain it: a runway at 6.1 lies just above a yard at 6.
void AddLaunchPlaces(SceneObject& site) {
    for (const LaunchSite::Place& place : LaunchSite::launchPlaces)
        site.AddChild(place.id).transform.SetLocalPose(place.position, FromEuler(place.turn));
}
}

SceneObject& LaunchSite::AddToPlanet(SceneObject& planet, double radius) {
    // In units of the models: 5.1 m once the site is scaled.
    const Double3 aboveSea(0, 6, 0);
    SceneObject& site = planet.AddChild("Launch Site");
    // The position is in metres of the planet, as the scale acts only on what lies below the site.
    // The turn brings the site's y axis to the planet's -z, which is outward there.
    site.transform.SetLocalPose({0, 0, -radius}, FromEuler({270, 0, 0}));
    site.transform.SetLocalScale(Double3::one * unit);
    AddYard(site, aboveSea);
    AddModel(site, "Hall", hallPlace + aboveSea);
    AddLaunchPlaces(site);
    return site;
}

SceneObject& LaunchSite::AddToHub(Scene& scene) {
    SceneObject& site = scene.Add("Launch Site");
    AddYard(site, {});
    AddModel(site, "Hall", hallPlace);
    AddModel(site, "Backdrop", {});
    return site;
}

SceneObject& LaunchSite::AddToBay(Scene& scene) {
    // Moves the yard so that the hall's place falls on the origin, where the inside model stands:
    // (230, -0.4, 0). The yard lies 0.4 lower than the hall.
    const Double3 outside = Double3(0, -0.4, 0) - hallPlace;
    SceneObject& site = scene.Add("Launch Site");
    // The morning sun always reaches the rocket, through whatever stands between.
    for (Renderer* wall : AddModel(site, "Hall_Inside", {}).GetAllBelow<Renderer>()) wall->castsShadows = false;
    AddYard(site, outside);
    AddModel(site, "Backdrop", outside);
    AddLaunchPlaces(site);
    return site;
}
