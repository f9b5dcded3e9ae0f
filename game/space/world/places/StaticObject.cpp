#include "game/space/world/places/StaticObject.h"

#include "game/space/world/WorldLoader.h"
#include "game/space/world/WorldView.h"

DEFINE_FIELDS(StaticObject, loadDistance, holder, location, rotation)
COMPONENT(StaticObject)

namespace {
std::vector<StaticObject*> all;
}

void StaticObject::OnCreated() { all.push_back(this); }
void StaticObject::OnDestroyed() { std::erase(all, this); }

void StaticObject::PositionAll(const Location& view) {
    for (StaticObject* object : std::vector(all)) object->Position(view);
}

// Ground that was drawn finer or coarser when this was put there lifts or lowers it.
void StaticObject::SetDown() {
    Location place = location->Value();
    Double3 turned(rotation);
    if (!WorldLoader::ConvertToCurrentTerrain(place, turned, stationaryData)) return;
    location->SetValue(place);
    rotation = Vector3(turned);
}

void StaticObject::Position(const Location& view) {
    const bool near =
        location->planet == view.planet &&
        (view.GetPos_TargetRelative(location->surfaceRelative) - location->pos).IsShorterThan(loadDistance);
    holder->SetActive(near);
    if (!near) return;
    SetDown();
    const bool frame = view.surfaceRelative;
    holder->transform.SetPose(WorldView::FromPlanet_Pos(location->ToTargetRelative_Pos(frame)),
                              FromEuler(location->ToTargetRelative_Rotation(frame, Double3(rotation))));
}
