/*
 * Checks the helpers around the camera: the field of view, screenshots, and the measuring of boxes
 * and colliders. The camera, the scene and RunFrames come from the PictureTest fixture.
 */
#include "engine/input/ScriptedInput.h"
#include "engine/physics/Collider.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/core/numbers/MathUtility.h"
#include "game/tools/core/scene/CameraDiagonalFov.h"
#include "game/tools/core/scene/HiResScreenshot.h"
#include "tests/engine/graphics/TestPicture.h"

namespace {
using CameraHelperTest = PictureTest;
}

TEST_F(CameraHelperTest, SeesTheSameAlongTheDiagonalOfAnyScreen) {
    ScriptedInput script;
    script.Resize(1920, 1080);
    camera.object().Add<CameraDiagonalFov>();
    RunFrames(1);
    EXPECT_NEAR(camera.fieldOfView, 60.9, 0.05);
}

TEST_F(CameraHelperTest, ScreenshotsGoToTheirFolderInFullSize) {
    const auto before = camera.target;
    HiResScreenshot& shots = camera.object().Add<HiResScreenshot>();
    shots.resWidth = 300, shots.resHeight = 200;
    shots.TakeHiResShot();
    RunFrames(2);
    const auto files = StorageRoots::GetSavingFolder().GetFolder("../Screenshots").GetFiles();
    ASSERT_EQ(files.size(), 1);
    EXPECT_EQ(Image::Read(files[0].ToPathString()).width, 300);
    // The shot has a size of its own, but the camera must end up with the target it had.
    EXPECT_EQ(camera.target, before);
}

TEST_F(CameraHelperTest, LabelsCoverTheWholeBoxTheyNameOnScreen) {
    camera.fieldOfView = 90;
    Bounds box;
    box.Add(Double3(-1, -1, 2));
    box.Add(Double3(1, 1, 4));
    // The near side is half as wide as the view there: 32 of 64 pixels
    const Rect shown = MathUtility::BoundsToScreenRect(camera, box);
    // At 90 degrees the view is 4 wide at distance 2, and the box 2 wide: 32 pixels, with 16 left
    // on either side.
    EXPECT_NEAR(shown.x, 16, 1e-3);
    EXPECT_NEAR(shown.width, 32, 1e-3);
}

TEST_F(CameraHelperTest, FindsTheLowestCornerOfAllColliders) {
    SceneObject& rocket = scene.Add("rocket");
    rocket.transform.SetPosition({100, 50, 0});
    // Without colliders the answer is zero, not the place of the rocket.
    EXPECT_EQ(MathUtility::GetLowestColliderCorner(rocket), Double3::zero);
    rocket.AddChild("tank").Add<BoxCollider>();
    SceneObject& leg = rocket.AddChild("leg");
    leg.transform.SetLocalPosition({2, -3, 0});
    leg.Add<BoxCollider>();
    // The corner is relative to the rocket, whose own place does not enter: (2, -3, 0) less half a
    // unit box. The tank reaches down to -0.5 only.
    EXPECT_LT(Double3::Distance(MathUtility::GetLowestColliderCorner(rocket), {1.5, -3.5, -0.5}), 1e-6);
}
