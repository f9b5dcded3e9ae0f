#include "game/space/world/WorldView.h"

#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"

namespace {
constexpr double gridStep = 1000;  // metres

// Halves go to the even neighbour.
Double3 RoundToGrid(const Double3& v, double step) {
    return {std::nearbyint(v.x / step) * step, std::nearbyint(v.y / step) * step, std::nearbyint(v.z / step) * step};
}
}

void WorldView::SetViewLocation(const Location& location) {
    viewLocation = location;
    UpdatePositionOffset();
}

void WorldView::UpdatePositionOffset() {
    const Double3 shift = RoundToGrid(viewLocation.pos - positionOffset, gridStep);
    if (shift == Double3::zero) return;
    positionOffset += shift;
    onPositionOffset(-shift);
}

Double3 WorldView::ToPlanet_Pos(const Double3& scenePosition) { return main->positionOffset + scenePosition; }
Double3 WorldView::ToPlanet_Vel(const Double3& sceneVelocity) { return main->velocityOffset + sceneVelocity; }
Double3 WorldView::FromPlanet_Pos(const Double3& planetPosition) { return planetPosition - main->positionOffset; }
Double3 WorldView::FromPlanet_Vel(const Double3& planetVelocity) { return planetVelocity - main->velocityOffset; }

Double3 WorldView::FromSolar_Pos(const Double3& solarPosition) {
    const Location& view = main->viewLocation;
    const Double3 fromPlanet = solarPosition - view.planet->solarSystemPosition;
    return FromPlanet_Pos(
        view.planet->ToTargetRelative_Pos(false, view.surfaceRelative, fromPlanet, TimewarpManager::WorldTime()));
}

Double3 WorldView::GetCameraSolarSystemPosition(const Double3& scenePosition) {
    const Location& view = main->viewLocation;
    const Double3 fromPlanet = ToPlanet_Pos(scenePosition);
    return view.planet->solarSystemPosition +
           view.planet->ToTargetRelative_Pos(view.surfaceRelative, false, fromPlanet, TimewarpManager::WorldTime());
}
