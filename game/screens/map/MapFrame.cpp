#include "game/screens/map/MapFrame.h"

#include "engine/input/Input.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/screens/map/FreeArea.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/burns/MapManeuvers.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Navigation.h"
#include "game/tools/ui/screens/ScreenInputs.h"

namespace {
constexpr float panSpeed = -3.5f;
constexpr double surfaceTurnRate = 300;                 // degrees a second
constexpr double nearDistance = 0.35, nearFocus = 1.3;  // radii: there, the ground is below

// The focus rests in the middle of what the panels leave free. Two fingers push the picture aside; zooming brings it
// back.
void MoveFraming(GameCamera& camera, const ScreenInputs& inputs, Vector2& rest) {
    const Vector2 before = std::exchange(rest, FreeArea::Middle());
    camera.targetFramingCenter += rest - before;
    if (inputs.drag && inputs.inputStay.size() >= 2) {
        const float screen = float(Screen::width() + Screen::height());
        camera.framingCenter = glm::clamp(camera.framingCenter + inputs.drag->delta / screen * panSpeed, 0.1f, 0.9f);
        camera.targetFramingCenter = camera.framingCenter;
    }
    if (!inputs.zoom) return;
    const float zoom = inputs.zoom->factor;
    const Vector2 aside = camera.targetFramingCenter - rest;
    const Vector2 left = zoom > 1 ? aside / ((zoom - 1) * 0.5f + 1) : aside * ((zoom - 1) * 0.1f + 1);
    camera.framingCenter = camera.targetFramingCenter = rest + left;
}

void AlignWithSurface(GameCamera& camera, const MapFocusManager::Focus& focus) {
    const double radius = focus.planet->radius;
    const bool isNear =
        camera.distance < radius * nearDistance * MapSpace::scale && focus.position.IsShorterThan(radius * nearFocus);
    const Double3 up = focus.position.IsLongerThan(0) ? focus.position : Double3::up;
    WorldCameraController::AlignWorldCameraWithSurface(camera.cameraSpace->transform, isNear, false, surfaceTurnRate,
                                                       up);
}
}

// The camera stands where it will be before anything is placed on the screen, and lines are ready when all of them are
// drawn: so nothing lags behind.
void MapFrame::RunUpdate() {
    GameCamera& camera = *GameManager::main->mapCamera;
    ScreenInputs& inputs = *GameManager::main->screenInputs_Map;
    MapFocusManager& focus = *MapFocusManager::main;
    const bool isInputUsed = MapManeuvers::RunUpdateMap_PreInput(*camera.cam, inputs);
    MoveFraming(camera, inputs, focus.restInView);
    focus.RunUpdate();
    AlignWithSurface(camera, focus.focusPosition);
    camera.RunUpdate_AndApplyInputs({.applyInputs = !isInputUsed});
    MapEnvironment::main->RunUpdate(focus.GetFocusPos_SolarSystem());
    if (!isInputUsed) focus.ProcessClick();
    MapManeuvers::RunUpdateMap_PostInput(*camera.cam, Navigation::main->target.Value().get());
    OrbitDrawer::main->CompleteDrawn();
    MapTextDrawer::main->CompleteDrawn();
}
