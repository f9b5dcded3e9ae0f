#include "game/terrain/TerrainColliderManager.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "game/planets/Planet.h"
#include "game/world/WorldSimulation.h"
#include "game/world/WorldView.h"

namespace {
constexpr double lowAltitude = 500, plateSize = 600, plateThickness = 40;  // metres
constexpr int patience = 50;                                               // physics steps

// It never moves over the ground: moving ground is no good to stand on.
struct Plate {
    Ref<SceneObject> object;
    Double3 place;   // on the planet
    int wanted = 0;  // the physics step in which somebody last was near
    void Position() const {
        object->SetActive(WorldView::main->viewLocation.surfaceRelative);
        object->transform.SetPose(WorldView::FromPlanet_Pos(place), FromTo(Double3::up, place));
    }
};
std::vector<Plate> plates;

void ForgetUnwanted() {
    const int oldest = WorldSimulation::PhysicsFrame - patience;
    for (const Plate& plate : plates)
        if (plate.wanted < oldest && plate.object) plate.object->Destroy();
    std::erase_if(plates, [&](const Plate& plate) { return plate.wanted < oldest || !plate.object; });
}

// Neighbours share a plate: on one of its own each, everybody would touch them all.
Plate& PlateNear(const Double3& place) {
    for (Plate& plate : plates)
        if (plate.object && (place - plate.place).IsShorterThan(plateSize / 4)) return plate;
    SceneObject& object = WorldView::main->object().scene().Add("Ground");
    object.layer = Layer::TerrainCollider;
    object.Add<BoxCollider>([](BoxCollider& box) {
        box.size = {plateSize, plateThickness, plateSize};
        box.centre = {0, -plateThickness / 2, 0};
    });
    plates.push_back({object, place});
    plates.back().Position();
    return plates.back();
}
}

void TerrainColliderManager::UpdateCollider(const Component&, const Double3& from, const Double3& to) {
    const Location& view = WorldView::main->viewLocation;
    const Double3 here = (from + to) * 0.5;
    if (!view.surfaceRelative || here.IsLongerThan(view.planet->radius + lowAltitude)) return;
    const double bed = std::min(0.0, Location{0, view.planet, true, here, {}}.GetTerrainHeight());
    PlateNear(here.normalized() * (view.planet->radius + bed)).wanted = WorldSimulation::PhysicsFrame;
}

void TerrainColliderManager::UpdatePlanet(Planet&) {
    for (const Plate& plate : plates)
        if (plate.object) plate.object->Destroy();
    plates.clear();
}

void TerrainColliderManager::Position() {
    ForgetUnwanted();
    for (const Plate& plate : plates) plate.Position();
}
