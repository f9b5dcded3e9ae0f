/*
 * Checks that camera.opening cuts a hole into what hides a thing, and leaves alone what stands
 * around or behind it.
 */
#include "engine/graphics/Lighting.h"
#include "tests/engine/graphics/TestPicture.h"

// A white board stands between the camera and a dark box on the ground.
class OpeningTest : public PictureTest {
protected:
    OpeningTest() {
        Lighting::Reset();
        thing.materials[0]->Set("_Color_1", glm::vec4(0.1f, 0.1f, 0.1f, 1));
        ground.castsShadows = false;
        scene.Add("Sun").Add<Light>();
        camera.transform().SetPosition({0, 2, 0});
        camera.background = Colour(1, 0, 0);
        camera.opening = {.thing = thing.object(), .middle = {0, 2, 20}, .foot = {0, 1, 20}, .up = {0, 1, 0}};
    }
    // The red background and the dark box have little green, the white board has much.
    static bool IsBright(const glm::vec4& pixel) { return pixel.y > 0.4f; }

    // These members are made before the constructor's body runs, which already uses them.
    Renderer& thing = AddBox({0, 2, 20});
    Renderer& board = AddBox({0, 2, 10}, {3, 3, 0.1f});
    Renderer& ground = AddBox({0, 0, 20}, {50, 1, 50});
};

TEST_F(OpeningTest, WhatStandsBeforeAThingMakesWayAroundItOnly) {
    EXPECT_TRUE(IsBright(PixelAt(32, 32)));
    camera.opening.reach = 3;
    EXPECT_FALSE(IsBright(PixelAt(32, 32)));
    EXPECT_TRUE(IsBright(PixelAt(32 + 14, 32)));
    // Now the board reaches about 3 / 29.9 · 55.4 = 5.6 pixels from the middle, so the pixel at 32
    // + 5 still falls on it.
    board.transform().SetPosition({0, 2, 30});
    EXPECT_FALSE(IsBright(PixelAt(32, 32)));
    EXPECT_TRUE(IsBright(PixelAt(32 + 5, 32))) << "behind the thing, the board stays whole";
}
