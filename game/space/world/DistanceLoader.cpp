/*
 * Sorts an object into physics, rails or unloaded by its distance from the view, and keeps it on
 * rails where the view's frame or the warp rules physics out.
 */
#include "game/space/world/DistanceLoader.h"

#include "game/space/planets/Planet.h"
#include "game/space/time/WorldClock.h"
#include "game/space/world/WorldLocation.h"

COMPONENT(DistanceLoader)

PhysicsLoadState DistanceLoader::GetNewState(const Location& view) const {
    if (view.planet != location->planet) return PhysicsLoadState::Unloaded;
    const Double3 position = location->ToTargetRelative_Pos(view.surfaceRelative);
    const Double3 way = position - view.pos;
    // With the default distances, 4 km away allows physics, 10 km means rails and 20 km unloads.
    if (way.IsLongerThan(loadDistance_Visuals)) return PhysicsLoadState::Unloaded;
    if (way.IsLongerThan(loadDistance_Physics)) return PhysicsLoadState::Loaded_Rails;
    // Near the ground, bodies need a frame in which the ground stands still.
    const bool low = position.IsShorterThan(view.planet->radius + Planet::surfaceRelative_Min);
    if (!view.surfaceRelative && low) return PhysicsLoadState::Loaded_Rails;
    return WorldClock::IsRealtime() ? PhysicsLoadState::Loaded_Physics : PhysicsLoadState::Loaded_Rails;
}
