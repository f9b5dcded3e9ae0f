/*
 * Checks that a camera's ways between screen and world undo each other, in perspective and in
 * orthographic view, and in which order its drawing actions run.
 */
#include "tests/engine/graphics/TestPicture.h"

using CameraTest = PictureTest;

TEST_F(CameraTest, ScreenAndWorldLeadToEachOther) {
    // A million units out, floats lie 0.0625 apart; the tolerance of 1e-6 can hold only if
    // positions stay in doubles.
    camera.transform().SetPose({1e6, -20, 3}, FromEuler({20, 130, 5}));
    for (const double orthographicSize : {0.0, 8.0}) {
        camera.orthographicSize = orthographicSize;
        const Double3 place = camera.transform().PointToWorld({0.7, -0.4, 6});
        const Double3 screen = camera.WorldToScreen(place);
        EXPECT_NEAR(screen.z, 6, 1e-6);
        EXPECT_GT(screen.x, 32);
        EXPECT_LT(screen.y, 32);
        EXPECT_LT(Double3::Distance(camera.ScreenToWorld(screen), place), 1e-6);
        const Ray ray = camera.ScreenToRay({screen.x, screen.y});
        // For a direction of length one, this is the distance of the place from the ray.
        EXPECT_LT(Double3::Cross(place - ray.origin, ray.direction).magnitude(), 1e-5);
    }
    // 60° from edge to edge: at distance 10 the upper edge is 10 · tan 30° up.
    camera.orthographicSize = 0;
    camera.transform().SetPose({}, NoRotation());
    EXPECT_NEAR(camera.WorldToScreen({0, 10 * 0.57735027, 10}).y, 64, 1e-5);
}

TEST_F(CameraTest, ActionsRunAroundTheDrawing) {
    std::string order;
    camera.afterDrawing.Add([&] { order += "after "; });
    camera.beforeDrawing.Add([&] { order += "before "; });
    camera.BeforeNextDrawing([&] { order += "one "; });
    camera.BeforeNextDrawing([&] { order += "two "; });
    camera.Render();
    camera.Render();
    // The one-time actions run before the lasting ones and are gone at the second Render.
    EXPECT_EQ(order, "one two before after before after ");
}
