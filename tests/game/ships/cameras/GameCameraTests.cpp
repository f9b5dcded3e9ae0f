/*
 * Checks where the camera puts its focus on the screen and how far it may zoom and tilt. The
 * fixture gives the camera a render target and inputs; the tests then set its fields or inputs and
 * call its steps directly, without running frames.
 */
#include "game/ships/cameras/GameCamera.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/math/Motion.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "tests/engine/TestScene.h"

class GameCameraTest : public SceneTest {
protected:
    GameCameraTest() {
        camera.cam->target = std::make_shared<RenderTexture>(1600, 900);
        camera.Initialize(inputs, -1, 4, 200, {25, 0, 0});
    }
    // Signed angle around zero: an Euler angle of 275 reads as -85.
    double Pitch() { return DeltaAngle(0, ToEuler(camera.cameraHolder->transform.localRotation()).x); }
    GameCamera& camera = GameCamera::AddTo(scene, "Camera");
    ScreenInputs& inputs = scene.Add("Inputs").Add<ScreenInputs>();
};

TEST_F(GameCameraTest, ShowsItsFocusWhereItIsFramed) {
    camera.focusPoint = {100, 20, -7};
    camera.distance = 50;
    // Framing is a share of the target's size: (0.2, 0.8) must show the focus at pixel (320, 720).
    for (const Vector2 framing : {Vector2(0.5f, 0.5f), Vector2(0.5f, 0.35f), Vector2(0.2f, 0.8f)}) {
        camera.framingCenter = framing;
        camera.PositionCamera(false);
        const Double3 seen = camera.cam->WorldToScreen(camera.focusPoint);
        EXPECT_NEAR(seen.x, framing.x * 1600, 0.01);
        EXPECT_NEAR(seen.y, framing.y * 900, 0.01);
        EXPECT_NEAR(Double3::Distance(camera.cam->transform().position(), camera.focusPoint), 50, 1e-6);
    }
}

TEST_F(GameCameraTest, ZoomsAndTurnsWithinItsLimits) {
    camera.ApplyInputs(false);
    EXPECT_EQ(camera.distance, 4);  // none was chosen
    // Far more than the range allows, so the distance must stop at the 200 given to Initialize.
    inputs.zoom = ZoomData{1000};
    camera.ApplyInputs(false);
    EXPECT_EQ(camera.distance, 200);
    camera.ApplyRotation(0, 1000);
    EXPECT_NEAR(Pitch(), -85, 1e-6);
    camera.ApplyRotation(10, -1000);
    EXPECT_NEAR(Pitch(), 85, 1e-6);
}
