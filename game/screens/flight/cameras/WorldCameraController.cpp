/*
 * Places and turns the flight's camera once a frame. The focus point comes first, since the rise
 * over hills is measured from it. Then the choice between surface and stars sets what the camera
 * space turns towards, and only after that does the camera apply the player's inputs. The far
 * camera copies the finished rotation last, so that both layers of the picture fit together.
 */
#include "game/screens/flight/cameras/WorldCameraController.h"

#include "engine/frame/Clock.h"
#include "engine/math/Motion.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/cameras/FreeCameraDebug.h"
#include "game/ships/cameras/CameraShake.h"
#include "game/ships/cameras/HillsInSight.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"

COMPONENT(WorldCameraController)

namespace {
constexpr double turnRate = 10;       // degrees a second
constexpr double firstHeading = 320;  // north-west: pads, hall and hills in one picture
constexpr double roomToReturn = 1.1;  // between the heights where the view turns to the stars and back

// Where nothing else says which way to look.
Double3 HeadingAt(const Double3& up) {
    Double3 north = Double3::ProjectOnPlane(Double3::up, up);
    // At a pole the axis has no part along the ground, and there would be no direction to
    // normalise; another axis stands in.
    if (!north.IsLongerThan(1e-5)) north = Double3::ProjectOnPlane(Double3::forward, up);
    return AngleAxis(firstHeading, up) * north.normalized();
}

Rotation SurfaceFrame(const Double3& forward, const Double3& position) {
    const Double3 up = position.normalized(), ahead = Double3::ProjectOnPlane(forward, up);
    // Looking within about 3 degrees of straight up or down leaves too little heading to trust, so
    // the fixed one is used.
    return LookRotation(ahead.IsLongerThan(0.05) ? ahead.normalized() : HeadingAt(up), up);
}
}

// Where the player is shown. Going on rails or off them moves it by a part of a step after the view was chosen.
Double3 WorldCameraController::FocusPoint(const Player* player) {
    if (!player || !player->physics || !player->IsLoaded())
        return WorldView::FromPlanet_Pos(WorldView::main->viewLocation.pos);
    return player->physics->physicsObject->Position() + Double3(PlayerController::SwitchOffset());
}

void WorldCameraController::ProcessWorldCameraInputs() {
    GameCamera& camera = GameManager::main->worldCamera();
    const Location& view = WorldView::main->viewLocation;
    Player* player = PlayerController::ActivePlayer();
    camera.focusPoint = FocusPoint(player);
    RiseOverHills(camera);
    Shake(camera);

    // Brought into the view's own frame, turning with the surface or not, so that positions and
    // speeds mean the same in both.
    const Location location = player ? player->location->Value().ToTargetRelative(view.surfaceRelative) : view;
    // Its own last answer goes back in, which widens the limits while the surface view is on.
    surfaceView = SurfaceView_Game(player, player ? &location : nullptr, surfaceView);
    // The rate grows with timewarp, or the turn would lag behind: at fivefold warp it is 50
    // degrees a second.
    AlignWorldCameraWithSurface(camera.cameraSpace->transform, surfaceView, fixRotation,
                                turnRate * TimewarpManager::main->timewarpSpeed, location.pos);
    fixRotation = false;
    WorldView::main->up = camera.cameraSpace->transform.up();

    camera.RunUpdate_AndApplyInputs({.zeroDistance = FreeCameraDebug::IsOn(), .keepAboveGround = true});
    GameManager::main->cameras->scaledWorldCamera->transform().SetRotation(camera.cam->transform().rotation());
}

double WorldCameraController::TurnSinceStart(const Transform& cameraSpace) const {
    // A jump that is still to come will set the heading anew, and among the stars there is none to
    // compare.
    if (fixRotation || !surfaceView) return 0;
    const Double3 up = cameraSpace.up(), now = cameraSpace.forward(),
                  first = SurfaceFrame(Double3::forward, up) * Double3::forward;
    // The angle alone has no side. The cross product points along up for one way round and against
    // it for the other, which gives the sign.
    return std::copysign(AngleBetween(first, now), Double3::Dot(Double3::Cross(first, now), up));
}

// Only while a hill stands before what he looks at.
void WorldCameraController::RiseOverHills(const GameCamera& camera) {
    constexpr float gentle = 0.4f;  // seconds
    const Transform& chosen = camera.cameraHolder->transform;
    // What is left up to the camera's steepest angle: with a limit of 80 degrees and 70 chosen,
    // the rise aims at 10 at most.
    const double most = camera.maxVerticalAngle - DeltaAngle(0, ToEuler(chosen.localRotation()).x);
    const double missing = DegreesOverHills(camera.focusPoint, camera.focusPoint - chosen.forward() * camera.distance);
    rise = SmoothDamp(rise, float(std::min(missing, most)), riseSpeed, gentle, float(Clock::frameStep));
}

void WorldCameraController::Shake(GameCamera& camera) {
    const double strength = Clock::timeScale > 0 ? CameraShake::Now() : 0;
    const float time = float(std::fmod(Clock::unscaledTime * 20, 256));  // the noise repeats there
    // Noise about 0.5 becomes a swing to both sides of zero. Each axis reads a row of its own, so
    // they don't move in step.
    const auto swing = [&](float row) { return strength * (PerlinNoise(time, row) - 0.5); };
    // The rise is added on the shake holder and not on the camera holder, so the angle that the
    // player chose stays untouched.
    camera.shakeHolder->transform.SetLocalPose(Double3(swing(100.5f), swing(140.5f), swing(180.5f)) * 3,
                                               FromEuler({rise + 2 * swing(20.5f), 2 * swing(60.5f), 0}));
}

// With a descend height of 10 km: below 10 km it is the surface, above 80 km the stars, and
// between them the orbit decides. Once the surface view is on, these limits are 11 and 88 km.
bool WorldCameraController::SurfaceView_Game(Player* player, const Location* location, bool before) {
    const double room = before ? roomToReturn : 1;
    if (!player) {
        if (FreeCameraDebug::main && FreeCameraDebug::main->viewMode == FreeCameraDebug::GlobePlanetViewMode)
            return false;
        const Location& view = WorldView::main->viewLocation;
        return view.Height() < 8 * room * view.planet->timewarpHeight_Descend;
    }
    const double height = location->Height(), low = room * location->planet->timewarpHeight_Descend;
    if (height < low) return true;
    if (height > 8 * low) return false;
    if (!player->physics) return true;
    const Trajectory& trajectory = player->physics->GetTrajectory();
    if (trajectory.stationary || trajectory.orbits.empty()) return true;
    const Orbit& orbit = trajectory.orbits.front();
    // Keeps the surface view on orbits that dip low and stay within the planet's reach. With `low`
    // at 10 km, the periapsis may be up to 30 km above the radius.
    return orbit.periapsis <= 3 * low + location->planet->radius && orbit.apoapsis <= location->planet->SOI;
}

void WorldCameraController::AlignWorldCameraWithSurface(Transform& space, bool surfaceView, bool snap, double rate,
                                                        const Double3& up) {
    // Starts from the present forward direction, so following the ground only tilts the view and
    // keeps its heading.
    const Rotation target = surfaceView ? SurfaceFrame(space.forward(), up) : NoRotation();
    space.SetRotation(snap ? target : RotateTowards(space.rotation(), target, Clock::frameStep * rate));
}
