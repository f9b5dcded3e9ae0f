/*
 * Checks when a camera that has no texture to draw into draws its scene again while game time
 * stands still. A callback before each drawing raises a counter, and the fixture sets it to zero
 * just after a drawing, so that a test can tell a drawing that was due anyway from one that a
 * change brought about. The tests cover the steady pace, changes that must show in the very next
 * frame, and an interface bar that moves over the kept picture.
 */
#include "tests/engine/graphics/TestPicture.h"

namespace {
// A paused game in which all has settled. Its only colour is blue.
class StillSceneTest : public PictureTest {
protected:
    StillSceneTest() {
        Window::Resize({64, 64});
        camera.target = nullptr;
        camera.background = Colour(0, 0, 1);
        camera.beforeDrawing.Add([this] { ++drawn; });
        Clock::timeScale = 0;
        RunUntilJustDrawn();
    }
    // Lets 70 frames pass, then runs single frames until one is drawn, giving up after 60. The
    // next regular drawing is then about a tenth of a second off, beyond the few frames of 0.01 s
    // that the tests run.
    void RunUntilJustDrawn() {
        RunFrames(70);
        drawn = 0;
        for (int i = 0; i < 60 && drawn == 0; ++i) Frame::Run(1 / 60.0);
        drawn = 0;
    }
    int drawn = 0;
};
}

TEST_F(StillSceneTest, IsDrawnTenTimesASecondUntilTimeGoesOn) {
    RunFrames(60);
    EXPECT_EQ(drawn, 10);
    Clock::timeScale = 1;
    RunFrames(60);
    // The counter was not reset: 10 from the still second and one for each of the 60 frames with
    // time running.
    EXPECT_EQ(drawn, 70);
}

TEST_F(StillSceneTest, IsDrawnAtOnceWhenItMayLookDifferent) {
    const struct {
        const char* name;
        std::function<void()> change;
    } cases[] = {
        {"the view turns", [&] { camera.transform().SetRotation(FromEuler(Double3(0, 0.1, 0))); }},
        {"the view moves", [&] { camera.transform().SetPosition(Double3(0, 0.01, 0)); }},
        {"the view narrows", [&] { camera.fieldOfView -= 1; }},
        {"the window grows", [] { Window::Resize(glm::ivec2(128)); }},
        {"another camera sees it", [&] { scene.Add("Second").Add<Camera>(); }},
        {"a loading screen hid it", [] { Graphics::isCovered = true, Frame::Run(0.01), Graphics::isCovered = false; }},
    };
    // Each case first runs a frame without a change, to show that no drawing was due. Changes are
    // not undone, so a case starts from what those before it left. The loading screen runs a frame
    // of its own, so its count of one covers two frames.
    for (const auto& [name, change] : cases) {
        SCOPED_TRACE(name);
        Frame::Run(0.01);
        EXPECT_EQ(drawn, 0);
        change();
        Frame::Run(0.01);
        EXPECT_EQ(drawn, 1);
        RunUntilJustDrawn();
    }
}

TEST_F(StillSceneTest, TheInterfaceMovesAboveItAndLeavesNoTrace) {
    int left = 0;
    Overlay::draw = [&] {
        const auto x = float(left);
        const OverlayVertex corners[] = {{{x, 0}}, {{x + 8, 0}}, {{x + 8, 64}}, {{x, 64}}};
        const std::uint32_t triangles[] = {0, 1, 2, 0, 2, 3};
        OverlayMesh bar;
        bar.Set(corners, triangles);
        Overlay().Draw(bar, {});
    };
    const auto colourAt = [](int x) { return Graphics::Screen().Read().At(x, 32); };
    const glm::u8vec4 blue(0, 0, 255, 255);
    Frame::Run(0.01);
    // With left at 20 the bar covers 20 to 28, so pixel 24 is white, while pixel 14 lies where the
    // bar was a frame ago, from 10 to 18. The frame before the loop draws the bar at 0 for the
    // first comparison.
    for (left = 10; left <= 40; left += 10) {
        Frame::Run(0.01);
        EXPECT_EQ(colourAt(left + 4), glm::u8vec4(255));
        EXPECT_EQ(colourAt(left - 6), blue) << "where it was";
    }
    // Five frames of 0.01 s end before the next regular drawing, so the blue behind the bar came
    // back without drawing the scene again.
    EXPECT_EQ(drawn, 0);
}
