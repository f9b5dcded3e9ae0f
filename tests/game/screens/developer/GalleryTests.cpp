#include "engine/graphics/textures/Image.h"
#include "tests/engine/graphics/TestPicture.h"

using GalleryTest = PictureTest;

// What the light makes of a few surfaces, measured in the picture that the site was designed with.
TEST_F(GalleryTest, PadInTheMorningHasTheLightItWasDesignedWith) {
    Window::Resize({364, 205});
    camera.SetEnabled(false);
    Scenes::Load("Gallery");
    RunFrames(1);
    const Image picture = Graphics::Screen().Read();
    Window::Resize({64, 64});

    const struct {
        const char* what;
        int x, y;  // from the top left, of 364 × 205
        glm::ivec3 colour;
    } places[] = {
        {"deck in the sun", 140, 140, {170, 164, 160}},       {"wall that faces the sun", 262, 175, {195, 180, 155}},
        {"white rocket", 181, 114, {219, 210, 194}},          {"grass", 62, 120, {157, 168, 124}},
        {"trench, far from the sky", 240, 160, {69, 79, 87}}, {"sky near the horizon", 325, 50, {169, 191, 202}},
    };
    for (const auto& [what, x, y, colour] : places) {
        const glm::ivec3 seen(picture.At(x, picture.height - 1 - y));
        const glm::ivec3 off = glm::abs(seen - colour);
        EXPECT_LT(std::max({off.x, off.y, off.z}), 25) << what << ": " << seen.x << " " << seen.y << " " << seen.z;
    }
}
