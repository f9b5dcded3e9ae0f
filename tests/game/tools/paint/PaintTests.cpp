/*
 * Follows colours through conversion, the file of custom colours and the saved form of a part. Two
 * collections on one file play the runs before and after a restart, and a part is created again
 * from its save to compare the skins.
 */
#include "game/ships/blueprint/PartSave.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/shapes/SkinModule.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/paint/ColorPalettes.h"
#include "tests/engine/TestScene.h"

TEST(Paint, ColoursKeepTheirLookBetweenBothWaysOfWritingThem) {
    for (const char* hex : {"#000000", "#E9E6DF", "#C9452F", "#3E7FC1", "#6E9B6A", "#FF00FF"}) {
        // Goes through ColorExtended and back, so the small tolerance allows for float rounding in
        // both directions.
        const Colour colour = Colour::FromHex(hex), back = ColorExtended::FromColour(colour, 0, 0).ToColour();
        EXPECT_NEAR(back.r, colour.r, 1e-5) << hex;
        EXPECT_NEAR(back.g, colour.g, 1e-5) << hex;
        EXPECT_NEAR(back.b, colour.b, 1e-5) << hex;
    }
}

TEST(Paint, CustomColoursAreFoundAgainAfterARestart) {
    const FilePath file = StorageRoots::GetSettingsFolder().GetFile("Colours.json");
    const ColorExtended mixed{1 / 3.0f, 0.123456f, 0.987654f, 0.35f, 0.95f};
    // Both work on the same file. Nothing here saves explicitly, so Add itself must write what the
    // other one loads.
    CustomColorCollection before(file), after(file);
    before.Add(mixed);
    before.Add({0, 0, 1, 0, 0});
    after.Load();
    EXPECT_EQ(after.colors, before.colors);
    // The thirds and long fractions of mixed are not kept in full, so the entry is found by its
    // rounded form.
    after.Remove(mixed.Rounded());
    ASSERT_EQ(after.colors.size(), 1u);

    file.WriteText("[\"0.1,0.2\"]");
    CustomColorCollection broken(file);
    broken.Load();
    EXPECT_TRUE(broken.colors.empty());
    // Adding writes the file again, so the unreadable text must first have been put aside under
    // the name with .broken.
    broken.Add(mixed);
    EXPECT_EQ(FilePath(file.ToPathString() + ".broken").ReadText(), "[\"0.1,0.2\"]") << "nothing is lost";
}

namespace {
class SkinTest : public SceneTest {
protected:
    SkinTest() {
        base.Add<ColorPalettes>();
        base.Add<PartsLoader>().LoadAllPartsNow();
    }
    // Initialised before the constructor body runs, which already adds components to it.
    SceneObject& base = scene.Add("Base");
};
}

TEST_F(SkinTest, PaintReturnsExactlyAndBadValuesCostThemselvesAlone) {
    Part& part = PartsLoader::main->CreatePart("Short_Tank");
    SkinModule& skin = *part.GetModule<SkinModule>();
    const ColorExtended start = skin.color1;
    EXPECT_EQ(start, ColorPalettes::main->standardColors_Parts[1]);
    skin.patternTexture = ColorPalettes::main->Pattern("Pattern_3");
    skin.color1 = {1 / 3.0f, 0.1f, 0.7f, 0.9f, 0};
    PartSave saved(part);
    SkinModule& copy = *saved.CreatePart().GetModule<SkinModule>();
    EXPECT_EQ(copy.color1, skin.color1);
    EXPECT_EQ(copy.patternTexture, skin.patternTexture);

    (*saved.d)["color_1"] = "red";
    (*saved.d)["pattern_tex"] = "Flowers";
    // Each bad value falls back by itself: color_1 to the part's starting colour and the pattern
    // to Pattern_0, while color2 keeps what was saved.
    SkinModule& mended = *saved.CreatePart().GetModule<SkinModule>();
    EXPECT_EQ(mended.color1, start);
    EXPECT_EQ(mended.color2, skin.color2);
    EXPECT_EQ(mended.patternTexture->name, "Pattern_0");
}
