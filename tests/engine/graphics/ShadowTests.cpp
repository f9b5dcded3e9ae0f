#include "engine/graphics/Lighting.h"
#include "engine/graphics/Quality.h"
#include "tests/engine/graphics/TestPicture.h"

namespace {
// A board floats two units above the ground under a sun at the zenith; the camera looks at the ground beside both.
class ShadowTest : public PictureTest {
protected:
    ShadowTest() {
        Lighting::Reset();
        Lighting::ambient = {};
        AddBox({0, -1, 0}, {50, 1, 50});
        AddBox({0, 2, 0}, {1, 0.05f, 1});
        scene.Add("Sun").Add<Light>().transform().LookAlong({0, -1, 0}, {0, 0, 1});
        camera.transform().SetPosition({0, 6, -8});
        camera.transform().LookAlong({0, -6, 8});
    }
    ~ShadowTest() override {
        Quality::shadowDistance = 500;
        Quality::shadowCascades = 4;
        Quality::shadows = Shadows::Soft;
    }
    // Light on the ground at x, in front of the board so that it is seen.
    float LightAt(double x) {
        const Double3 pixel = camera.WorldToScreen({x, 0, -0.4});
        return PixelAt(int(pixel.x), int(pixel.y)).x;
    }
};
}

TEST_F(ShadowTest, FallStraightUnderTheirThings) {
    for (const int cascades : {0, 2, 4})
        for (const Shadows edges : {Shadows::Hard, Shadows::Soft}) {
            SCOPED_TRACE(std::to_string(cascades) + (edges == Shadows::Soft ? " soft" : " hard"));
            Quality::shadowCascades = cascades;
            Quality::shadows = edges;
            EXPECT_LT(LightAt(0), 0.15);  // in so small a picture, some light leaks in
            EXPECT_GT(LightAt(2), 0.5);
        }
}

TEST_F(ShadowTest, EndAtTheirDistanceAndWhenSwitchedOff) {
    Quality::shadowDistance = 5;
    EXPECT_GT(LightAt(0), 0.5);
    Quality::shadowDistance = 500;
    Quality::shadows = Shadows::Off;
    EXPECT_GT(LightAt(0), 0.5);
}

// Towards the sun, with only the ground in sight
TEST_F(ShadowTest, GroundIsLitAlikeUpToTheBorderOfThePicture) {
    scene.Find("Sun")->transform.LookAlong({0.3, -0.4, -1}, {0, 1, 0});
    camera.transform().SetPosition({20, 6, -8});
    for (const auto& [x, y, inner, higher] :
         {std::array{32, 0, 32, 3}, {32, 63, 32, 60}, {0, 32, 3, 32}, {63, 32, 60, 32}}) {
        const float inside = PixelAt(inner, higher).x;
        EXPECT_GT(inside, 0.1f);
        EXPECT_NEAR(PixelAt(x, y).x, inside, 0.1f * inside) << x << ", " << y;
    }
}
