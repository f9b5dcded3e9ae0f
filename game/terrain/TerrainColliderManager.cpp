#include "game/terrain/TerrainColliderManager.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "game/planets/Planet.h"
#include "game/world/WorldView.h"

namespace {
constexpr double lowAltitude = 500, plateSize = 600, plateThickness = 40;  // metres

struct Plate {
    Ref<const Component> under;
    Ref<SceneObject> object;
    Double3 place;  // on the planet
    void Position() const {
        object->SetActive(WorldView::main->viewLocation.surfaceRelative);
        object->transform.SetPose(WorldView::FromPlanet_Pos(place), FromTo(Double3::up, place));
    }
};
std::vector<Plate> plates;

void ForgetEnded() {
    for (const Plate& plate : plates)
        if (!plate.under && plate.object) plate.object->Destroy();
    std::erase_if(plates, [](const Plate& plate) { return !plate.under || !plate.object; });
}

Plate& PlateUnder(const Component& under) {
    for (Plate& plate : plates)
        if (plate.under == &under) return plate;
    SceneObject& object = under.object().scene().Add("Ground");
    object.layer = Layer::TerrainCollider;
    object.Add<BoxCollider>([](BoxCollider& box) {
        box.size = {plateSize, plateThickness, plateSize};
        box.centre = {0, -plateThickness / 2, 0};
    });
    return plates.emplace_back(Plate{under, object, {}});
}
}

void TerrainColliderManager::UpdateCollider(const Component& under, const Double3& from, const Double3& to) {
    const Location& view = WorldView::main->viewLocation;
    const Double3 here = (from + to) * 0.5;
    if (!view.surfaceRelative || here.IsLongerThan(view.planet->radius + lowAltitude)) return;
    Plate& plate = PlateUnder(under);
    const Double3 below = here.normalized() * view.planet->radius;
    // It stays where it is for as long as it can: moving ground is no good to stand on.
    if ((below - plate.place).IsShorterThan(plateSize / 4)) return;
    plate.place = below;
    plate.Position();
}

void TerrainColliderManager::UpdatePlanet(Planet&) {
    for (const Plate& plate : plates)
        if (plate.object) plate.object->Destroy();
    plates.clear();
}

void TerrainColliderManager::Position() {
    ForgetEnded();
    for (const Plate& plate : plates) plate.Position();
}
