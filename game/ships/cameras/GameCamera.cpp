/*
 * Turns, zooms and places a camera around its focus point. In an update the framing glides first,
 * then inputs change distance and angles, and only then is the camera placed, because its place
 * follows from all of these. PositionCamera steps back from the focus along the ray through the
 * framing centre, which is why the focus shows up there on the screen. Limits to the distance and
 * the lift above ground come last.
 */
#include "game/ships/cameras/GameCamera.h"

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/math/Motion.h"
#include "engine/scene/Scene.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"
#include "game/tools/ui/screens/ScreenInputs.h"

COMPONENT(GameCamera)

namespace {
constexpr double sensitivity = 0.8, stickSpeed = 180;  // degrees a second
constexpr float framingTime = 0.5f;
constexpr double aboveFloor = 0.5;

// Half in the water, it would show a strip of the other side.
double OutOfSurface(double height, double least) {
    constexpr double above = HeightSource::seaLevel + 0.2, below = HeightSource::seaLevel - 0.2;
    if (height >= above || height <= below) return height;
    // Within 0.2 of sea level the height jumps to the nearer edge of that strip. It goes down only
    // if the ground leaves room there, otherwise up.
    return height >= HeightSource::seaLevel || below < least ? above : below;
}

// Lower limit wins.
double Within(double value, double lowest, double highest) { return std::max(lowest, std::min(value, highest)); }
}

GameCamera& GameCamera::AddTo(Scene& scene, std::string name) {
    SceneObject& space = scene.Add(std::move(name));
    GameCamera& made = space.Add<GameCamera>();
    made.cameraSpace = space;
    made.cameraHolder = space.AddChild("Holder");
    made.shakeHolder = made.cameraHolder->AddChild("Shake");
    made.cam = made.shakeHolder->AddChild("Lens").Add<Camera>();
    return made;
}

void GameCamera::Initialize(ScreenInputs& inputs, double start, double lowest, double highest, const Double3& angles) {
    screenInputs = inputs;
    distance = start;
    minDistance = lowest;
    maxDistance = highest;
    cameraHolder->transform.SetLocalRotation(FromEuler(angles));
    minVerticalAngle = -85;
    maxVerticalAngle = 85;
}

void GameCamera::RunUpdate_AndApplyInputs(CameraUpdate how) {
    for (int axis = 0; axis < 2; ++axis)
        framingCenter[axis] = SmoothDamp(framingCenter[axis], targetFramingCenter[axis], framingCenterVelocity[axis],
                                         framingTime, float(Clock::frameStep));
    if (how.applyInputs) ApplyInputs(how.zeroDistance);
    PositionCamera(how.keepAboveGround);
}

void GameCamera::ApplyInputs(bool zeroDistance) {
    const double zoom = screenInputs && screenInputs->zoom ? screenInputs->zoom->factor : 1;
    // A zero distance is not kept: the next update without it starts again from minDistance.
    distance = zeroDistance ? 0 : Within(distance * zoom, minDistance, maxDistance);
    const Vector2 turn = RotationInput();
    ApplyRotation(turn.x, turn.y);
}

Vector2 GameCamera::RotationInput() const {
    // Just one pointer turns the camera. On a screen of 1920 by 1080 a drag of 30 pixels gives 10,
    // which sensitivity makes 8 degrees.
    if (screenInputs && screenInputs->inputStay.size() == 1)
        return screenInputs->inputStay[0].drag.delta * (1000.f / float(Screen::width() + Screen::height()));
    // Unscaled time keeps the stick's speed the same however fast the game runs.
    return Vector2(Input::Axis("Horizontal2"), Input::Axis("Vertical2")) * float(Clock::unscaledFrameStep * stickSpeed);
}

void GameCamera::ApplyRotation(double x, double y) {
    Transform& holder = cameraHolder->transform;
    Double3 angles = ToEuler(holder.localRotation());
    // Brings 350 degrees to -10, so that the limits on both sides of level apply.
    if (angles.x > 180) angles.x -= 360;
    angles.x = Within(angles.x - sensitivity * y, minVerticalAngle, maxVerticalAngle);
    angles.y += sensitivity * x;
    holder.SetLocalRotation(FromEuler(angles));
}

void GameCamera::PositionCamera(bool keepAboveGround) {
    const Vector2 pixels = cam->pixelSize();
    const Double3 view = cam->ScreenToRay(framingCenter * pixels).direction;
    const double away = std::min(distance, clipDistance);
    const Double3 place = focusPoint - view * away;
    cameraHolder->transform.SetPosition(keepAboveGround ? AboveGround(place, away) : place);
}

Double3 GameCamera::AboveGround(const Double3& place, double away) const {
    Location here = WorldView::main->viewLocation;
    here.time = TimewarpManager::WorldTime();
    here.pos = WorldView::ToPlanet_Pos(place);
    const Double3 up = here.pos.normalized();  // along the scene's axes
    // The clearance grows with distance: 100 away, the camera stays 2.2 above the terrain.
    const double least = here.ToTargetRelative(true).GetTerrainHeight() + 0.02 * away + 0.2, height = here.Height();
    const double free = std::max(height, least);
    // Moves by the difference between the allowed and the present height, so a camera that is free
    // already stays put.
    return place + up * ((here.planet->hasOceans ? OutOfSurface(free, least) : free) - height);
}

void GameCamera::PreventGroundClipping_Simple(double floor) {
    // Lifts the limit of the call before. An owner calls this after turning and before
    // PositionCamera, which applies the new one.
    clipDistance = std::numeric_limits<double>::max();
    const double climb = cameraHolder->transform.forward().y;
    if (std::abs(climb) < 1e-9) return;
    // A focus 10.5 above the floor and a look climbing by 0.5 give (10.5 - 0.5) / 0.5 = 20. A
    // negative result means that the floor is not behind the camera, and nothing is limited.
    const double toFloor = (focusPoint.y - floor - aboveFloor) / climb;
    if (toFloor >= 0) clipDistance = toFloor;
}
