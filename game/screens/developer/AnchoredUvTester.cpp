/*
 * Turns a ball a little each frame, then lays the tile frame anew below the camera and hands its
 * axes and offset to the material. The turn must come first, so that the eye is measured against
 * the ball as it will be drawn.
 */
#include "game/screens/developer/AnchoredUvTester.h"

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "game/space/environment/sky/SkyMeshes.h"

COMPONENT(AnchoredUvTester)

namespace {
constexpr double turnSpeed = 10;  // degrees a second
}

AnchoredUvTester& AnchoredUvTester::AddTo(SceneObject& place, double radius) {
    AnchoredUvTester& made = place.Add<AnchoredUvTester>();
    made.radius = radius;
    made.material = std::make_shared<Material>("AnchoredTiles");
    SkyMeshes::AddDrawing(place, "Ball", SkyMeshes::Ball(0), {made.material, made.material, made.material}, radius);
    return made;
}

void AnchoredUvTester::OnLateFrame() {
    Transform& ball = transform();
    ball.SetRotation(AngleAxis(turnSpeed * Clock::unscaledFrameStep, Double3(1, 2, 0).normalized()) * ball.rotation());
    const Double3 eye = ball.PointToLocal(Camera::All().front()->transform().position());
    frame.MoveTo(eye, radius);
    const Double2 place = frame.PlaceOf(eye);
    material->Set("_Right", ball.rotation() * frame.right());
    material->Set("_Forward", ball.rotation() * frame.forward());
    // Only the fraction is passed on, which keeps the float small and precise far from the origin:
    // 1234.75 and -0.25 both give 0.75. This suits a pattern that repeats with every whole unit.
    material->Set("_Offset", Vector2(float(place.x - std::floor(place.x)), float(place.y - std::floor(place.y))));
}
