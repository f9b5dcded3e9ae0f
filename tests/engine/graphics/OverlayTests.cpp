/*
 * Checks how flat drawings are laid over the picture: blending and clipping, masks by stencil
 * levels, and the blurred backdrop. A test puts its drawing into Overlay::draw, which runs within
 * a frame, and then reads the screen. Places are in screen pixels, counted upwards.
 */
#include "engine/graphics/effects/Overlay.h"

#include "engine/graphics/Material.h"
#include "tests/engine/graphics/TestPicture.h"

namespace {
class OverlayTest : public PictureTest {
protected:
    static void SetRectangle(OverlayMesh& mesh, Vector2 from, Vector2 to, glm::u8vec4 colour) {
        const OverlayVertex corners[] = {{from, {0, 0}, colour},
                                         {{to.x, from.y}, {1, 0}, colour},
                                         {to, {1, 1}, colour},
                                         {{from.x, to.y}, {0, 1}, colour}};
        const std::uint32_t triangles[] = {0, 1, 2, 0, 2, 3};
        mesh.Set(corners, triangles);
    }
    static int RedAt(int x, int y) { return Graphics::Screen().Read().At(x, y).x; }
};
}

TEST_F(OverlayTest, BlendsAsDrawingProgramsDoInsideItsClip) {
    Overlay::draw = [] {
        OverlayMesh white;
        SetRectangle(white, {10, 10}, {50, 50}, {255, 255, 255, 255});
        Overlay().Draw(white, {.clip = PixelRectangle{0, 0, 30, 64}, .opacity = 0.5f});
    };
    Frame::Run(0.02);
    // Half of 255, mixed in stored values; mixed in linear light it would be about 188.
    EXPECT_NEAR(RedAt(20, 20), 128, 1);
    EXPECT_EQ(RedAt(40, 20), 0) << "outside the clip";
    EXPECT_EQ(RedAt(20, 55), 0) << "above the rectangle";
}

TEST_F(OverlayTest, MasksShowOnlyWhatLiesInThem) {
    Overlay::draw = [] {
        OverlayMesh mask, wide;
        SetRectangle(mask, {10, 10}, {30, 30}, {255, 255, 255, 255});
        SetRectangle(wide, {0, 0}, {64, 64}, {200, 0, 0, 255});
        Overlay overlay;
        using Action = OverlayStencil::Action;
        // Shows nothing itself, but raises the level from 0 to 1 inside the rectangle, where the
        // next drawing then appears. Lower takes the level back, so the last drawing finds no
        // place at level 1.
        overlay.Draw(mask, {.stencil = {.action = Action::Raise, .level = 0, .showsMask = false}});
        overlay.Draw(wide, {.stencil = {.level = 1}});
        overlay.Draw(mask, {.stencil = {.action = Action::Lower, .level = 1, .showsMask = false}});
        overlay.Draw(wide, {.stencil = {.level = 1}, .opacity = 0.5f});
    };
    Frame::Run(0.02);
    EXPECT_EQ(RedAt(20, 20), 200);
    EXPECT_EQ(RedAt(40, 40), 0);
}

TEST_F(OverlayTest, TheBackdropIsTheBlurredSceneWithoutTheInterface) {
    Window::Resize({256, 128});
    camera.target = nullptr;
    camera.orthographicSize = 1;
    camera.background = Colour(0, 0, 0);
    // Reaches from x = 0 to 4, so its left edge runs down the middle of the picture.
    Renderer& wall = AddBox({2, 0, 5}, {2, 2, 1});  // white on the right half
    wall.materials[0]->Set("_EmissionColor", Colour(1, 1, 1));
    OverlayMesh cover;
    SetRectangle(cover, {0, 0}, {256, 128}, {0, 0, 255, 255});
    std::vector<glm::vec4> seen;
    Overlay::draw = [&] {
        // The cover is drawn before the backdrop is asked for, and its red is 0: if it slipped in,
        // the right half would be dark.
        Overlay().Draw(cover, {});
        seen = dynamic_cast<const RenderTexture&>(Overlay::Backdrop()).ReadNumbers();
    };
    RunFrames(2);
    // The backdrop is read as 32 pixels wide, one for 8 of the screen; row 8 is half-way up.
    const auto at = [&](int x) { return seen[std::size_t(8 * 32 + x)].x; };
    EXPECT_NEAR(at(2), 0, 0.01);
    EXPECT_NEAR(at(30), 1, 0.01);
    EXPECT_NEAR((at(15) + at(16)) / 2, 0.735, 0.02) << "half the light, as screens store it";
    EXPECT_GT(at(14), 0.1) << "16 pixels wide";
    EXPECT_EQ(RedAt(200, 64), 0) << "covered";
    Window::Resize({64, 64});
}
