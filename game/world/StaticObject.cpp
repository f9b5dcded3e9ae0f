/*
 * Keeps a list of the static objects that exist and, for a given view, activates those near it and
 * poses them in the scene.
 */
#include "game/world/StaticObject.h"

#include "game/planets/Planet.h"
#include "game/world/WorldView.h"

DEFINE_FIELDS(StaticObject, loadDistance, holder, location, rotation)
COMPONENT(StaticObject)

namespace {
std::vector<StaticObject*> all;
}

void StaticObject::OnCreated() { all.push_back(this); }
void StaticObject::OnDestroyed() { std::erase(all, this); }

void StaticObject::PositionAll(const Location& view) {
    // Walks a copy, since an object created or destroyed on the way would change `all` under the
    // loop.
    for (StaticObject* object : std::vector(all)) object->Position(view);
}

void StaticObject::Position(const Location& view) {
    // The planet is compared first: positions count from a planet's centre, so distances mean
    // nothing between two planets.
    const bool near =
        location->planet == view.planet &&
        (view.GetPos_TargetRelative(location->surfaceRelative) - location->pos).IsShorterThan(loadDistance);
    holder->SetActive(near);
    if (!near) return;
    // Ground that was drawn finer or coarser when this was set down lifts or lowers it here.
    const bool frame = view.surfaceRelative;
    holder->transform.SetPose(WorldView::FromPlanet_Pos(location->ToTargetRelative_Pos(frame)),
                              FromEuler(location->ToTargetRelative_Rotation(frame, Double3(rotation))));
}
