/*
 * Renders an icon of a real part and checks its pixels, the traces left in the scene and the
 * cache. The fixture loads palettes and parts before it adds the renderer, since icons are asked
 * for by part name.
 */
#include "game/ships/icons/IconRenderer.h"

#include "engine/graphics/Lighting.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/tools/paint/ColorPalettes.h"
#include "tests/engine/graphics/TestPicture.h"

namespace {
class IconTest : public PictureTest {
protected:
    IconTest() {
        base.Add<ColorPalettes>();
        base.Add<PartsLoader>().LoadAllPartsNow();
        base.Add<IconRenderer>();
    }
    // Takes the place as a share of the picture, so the check doesn't depend on its size: 0.98 of
    // 60 is column 58.
    static int AlphaAt(const Image& picture, double x, double y) {
        return picture.At(int(x * picture.width), int(y * picture.height)).w;
    }
    SceneObject& base = scene.Add("Base");
};
}

TEST_F(IconTest, ShowsAPartOnASeeThroughGroundAndLeavesTheSceneAsItWas) {
    const Vector3 ambient = Lighting::ambient.values[0];
    const int objects = scene.rootCount();
    const Icon icon = IconRenderer::main->CreateIcon_UseCache("Short_Tank", false, {60, 40});
    ASSERT_TRUE(icon.texture);
    EXPECT_EQ(icon.name, "Short Tank");
    const Image picture = icon.texture->Read();
    EXPECT_EQ(AlphaAt(picture, 0.5, 0.5), 255);
    EXPECT_GT(picture.At(30, 20).x, 100) << "a white tank in the light";
    for (const double x : {0.02, 0.98}) EXPECT_EQ(AlphaAt(picture, x, 0.02), 0);

    EXPECT_EQ(Lighting::ambient.values[0], ambient);
    EXPECT_EQ(scene.rootCount(), objects);
    // The size is no part of the cache key: asking for 99 by 99 returns the texture made at 60 by
    // 40. The flag in between is part of it.
    EXPECT_EQ(IconRenderer::main->CreateIcon_UseCache("Short_Tank", false, {99, 99}).texture, icon.texture);
    EXPECT_NE(IconRenderer::main->CreateIcon_UseCache("Short_Tank", true, {60, 40}).texture, icon.texture);
}
