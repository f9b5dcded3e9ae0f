#include "tests/engine/graphics/TestPicture.h"

TEST_F(PictureTest, SunlitSideIsBrighter) {
    AddBox({0, 0, 5});
    Light& sun = scene.Add("Sun").Add<Light>();
    sun.transform().LookAlong({0, 0, 1});
    const glm::vec4 lit = PixelAt(32, 32);
    sun.transform().LookAlong({0, 0, -1});
    const glm::vec4 dark = PixelAt(32, 32);
    EXPECT_GT(lit.x, dark.x * 2);
    EXPECT_GT(dark.x, 0.05);
    EXPECT_EQ(PixelAt(2, 2).w, 0) << "the background is clear";
}
