/*
 * Puts the launch site together from shapes and from objects listed in a template, for a planet,
 * the hub or the bay. The three entry points share AddYard and differ in scale, origin and
 * surroundings. It also holds the methods of the selectable buildings, whose origin is the marker
 * on the roof.
 */
#include "game/space/environment/site/LaunchSite.h"

#include <cmath>

#include "engine/files/Files.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/space/environment/site/NearbyOnly.h"
#include "game/space/environment/site/SelectableBuilding.h"
#include "game/space/environment/site/SiteLamps.h"
#include "game/space/world/WorldView.h"

COMPONENT(SelectableBuilding)

Location SelectableBuilding::GetLocation() const {
    Location place = WorldView::main->viewLocation;
    place.pos = WorldView::ToPlanet_Pos(transform().position());
    place.vel = {};
    return place;
}

bool SelectableBuilding::Holds(const Double3& point) const {
    const Double3 place = transform().PointToLocal(point);
    // Measured from the marker on the roof: x and z reach half the size to each side, y the full
    // size down. There is no limit upwards, so a point above the roof counts as held.
    return std::abs(place.x) < size.x / 2 && std::abs(place.z) < size.z / 2 && place.y > -size.y;
}

namespace {
SceneObject& AddModel(SceneObject& site, const char* shape, const Double3& position) {
    SceneObject& model = site.AddChild(shape);
    model.transform.SetLocalPosition(position);
    AddShape(model, Shapes::Get(shape));
    return model;
}

// "Launch places" or "Buildings": what content/shapes/site/Launch_Site.json lists below that name
const SceneObject& Listed(const char* list) {
    static Ref<SceneObject> site;
    // Loaded at the first request and kept for later sites; places are copied from it, so the
    // original stays as it is.
    if (!site) site = Template::Load(Files::Content() / "shapes/site/Launch_Site.json");
    return *site->FindChild(list);
}

void AddPlaces(SceneObject& object, const char* list) {
    for (const SceneObject* place : Listed(list).children()) place->Copy(&object);
}

// Black near the grates of both pads, clean further out
void AddSoot(Renderer& yard) {
    const Double3 pad = Listed("Launch places").FindChild("LaunchPad_1")->transform.localPosition();
    // Changes a copy of the block and sets it again, which keeps the other properties in it.
    PropertyBlock look = yard.block();
    look.Set("_Soot", glm::vec4(float(pad.x), float(std::abs(pad.z)), 9, 34));
    yard.SetBlock(std::move(look));
}

SceneObject& AddYard(SceneObject& site, const Double3& position) {
    SceneObject& yard = AddModel(site, "Yard", position);
    // Needs the renderer, so the model has to be added first.
    AddSoot(*yard.Get<Renderer>());
    AddModel(yard, "Trees", {}).Add<NearbyOnly>();
    SiteLamps::AddTo(yard, Shapes::Get("Yard"));
    AddPlaces(yard, "Buildings");
    return yard;
}
}

SceneObject& LaunchSite::AddToPlanet(SceneObject& planet, double radius) {
    const Double3 aboveSea(0, 6, 0);
    SceneObject& site = planet.AddChild("Launch Site");
    // Turning by 270 degrees about x points the site's up to the planet's -z, away from its
    // middle, and the site's north to the planet's +y.
    site.transform.SetLocalPose({0, 0, -radius}, FromEuler({270, 0, 0}));
    // Positions below this are in site units: the 6 of aboveSea become 5.1 m.
    site.transform.SetLocalScale(Double3::one * unit);
    AddYard(site, aboveSea);
    AddModel(site, "Hall", hallPlace + aboveSea);
    AddPlaces(site, "Launch places");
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
    // Here the hall stands at the origin and the rest moves instead: minus hallPlace puts the yard
    // at x = 230.
    const Double3 outside = Double3(0, -0.4, 0) - hallPlace;
    SceneObject &site = scene.Add("Launch Site"), &hall = site.AddChild("Hall");
    // The morning sun always reaches the rocket, through whatever stands between.
    for (Renderer* wall : AddModel(hall, "Hall_Inside", {}).GetAllBelow<Renderer>()) wall->castsShadows = false;
    AddYard(hall, outside);
    AddModel(hall, "Backdrop", outside);
    AddPlaces(site, "Launch places");
    return site;
}
