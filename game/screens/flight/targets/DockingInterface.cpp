/*
 * Turns the player and the chosen target into what the reticle and the docking camera's panel
 * show. DrawDockingTarget goes from the least to the most it can say: nothing for a target behind
 * the camera, then the distance with a planet's name, the distance alone, distance and speed, and
 * last the velocity split along the pilot's axes. DrawDockingCam is a path of its own and works
 * without a target too.
 */
#include "game/screens/flight/targets/DockingInterface.h"

#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/math/Directions.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/targets/DockingCameraView.h"
#include "game/screens/flight/targets/TargetReticle.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/players/Player.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/WorldView.h"

COMPONENT(DockingInterface)

namespace {
bool IsFlag(const ISelectable& one) {
    const auto* player = dynamic_cast<const Player*>(&one);
    return player && !player->physics;  // nothing else that can be flown stands still for ever
}

bool IsBehindCamera(const Double3& place) {
    const Transform& camera = GameManager::main->worldCamera().cam->transform();
    // Negative once the place lies more than a right angle off the view's direction; exactly
    // beside the camera, at 0, it still counts as in front.
    return Double3::Dot(camera.forward(), place - camera.position()) < 0;
}
}

DockingInterface& DockingInterface::AddTo(RectTransform& hud) {
    DockingInterface& made = hud.object().Add<DockingInterface>();
    made.arrowDrawer = TargetReticle::AddTo(hud);  // below all panels
    made.dockingCamera = DockingCameraView::AddTo(hud);
    return made;
}

void DockingInterface::SetCameraActive(bool on) { dockingCamera->ToggleCamera(on); }
void DockingInterface::SetTargetInfoActive(bool hasTarget) { dockingCamera->ToggleHasTarget(hasTarget); }
void DockingInterface::HideTarget() { arrowDrawer->ToggleShow(false); }

void DockingInterface::DrawDockingCam(const Player& player, const ISelectable* target) {
    // Stays empty without a target: the port is then chosen with no place to face, and the speed
    // and distance texts keep their last values.
    std::optional<Double3> place;
    if (target) {
        place = TargetPositions::GetTargetPosition(player, *target);
        dockingCamera->SetTexts(
            TargetUtility::GetRelativeVelocity(player.GetLocation(), target->GetLocation()).magnitude(),
            TargetPositions::GetTargetDistance(player, *target));
    }
    dockingCamera->DrawDockingCam(player, place);
}

void DockingInterface::DrawDockingTarget(const Player& player, const ISelectable& target, bool withArrows) {
    const Double3 from = TargetPositions::GetPlayerPosition(player, target),
                  to = TargetPositions::GetTargetPosition(player, target);
    const Location own = player.GetLocation(), there = target.GetLocation();
    const Double3 velocity = TargetUtility::GetRelativeVelocity(own, there);
    const double speed = velocity.magnitude(), distance = (from - to).magnitude();
    // Comes before the reticle is switched on, since a point behind the lens would be projected to
    // a mirrored place on the screen.
    if (IsBehindCamera(to)) return HideTarget();

    arrowDrawer->ToggleShow(true);
    const bool isNear = TargetUtility::IsSamePlanet(player, target);
    arrowDrawer->targetMiddle = isNear ? TargetPositions::InScene(there) : to;
    // With different planets the name stands in for the speed, and the later cases can count on
    // one common planet.
    if (!isNear) return arrowDrawer->DrawPlanetTarget(to, distance, TargetUtility::GetPlanet(target).DisplayName());
    if (IsFlag(player) || IsFlag(target)) return arrowDrawer->DrawDistance(to, distance);
    if (!withArrows) return arrowDrawer->DrawDistanceAndRelativeVelocity(to, distance, speed);
    // A turn alone takes the velocity into the view's frame: both already count against the same one.
    const Double3 seen = own.planet->ToTargetRelative_Pos(
        own.surfaceRelative, WorldView::main->viewLocation.surfaceRelative, velocity, own.time);
    const Double3 up = GameManager::main->worldCamera().cameraSpace->transform.up();
    arrowDrawer->DrawDistanceAndDockingVelocity(to, distance, GetDockingVelocity(to - from, up, seen));
}

Double3 DockingInterface::GetDockingVelocity(const Double3& way, const Double3& viewUp, const Double3& velocity) {
    // With way (0, 0, 1) and viewUp (0, 1, 0), left is (-1, 0, 0) and up is (0, 1, 0). A target
    // velocity of (3, -1, -5) then gives (-3, 1, -5): the player drifts left and up, and the gap
    // closes at 5 m/s. Up is built anew from left and ahead, so the three axes stay at right
    // angles when viewUp leans towards the target.
    const Double3 ahead = Unit(way), left = Unit(Double3::Cross(ahead, viewUp)), up = Unit(Double3::Cross(left, ahead));
    // The player drifts the other way than the target seems to.
    return {Double3::Dot(left, velocity), -Double3::Dot(up, velocity), Double3::Dot(ahead, velocity)};
}
