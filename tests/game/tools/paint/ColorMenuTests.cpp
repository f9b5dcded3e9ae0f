/*
 * Walks through the colour menu by tapping what is on the screen, first to wear a standard colour
 * and then to create, choose and apply a custom one. The callback given to Open_ForAstronaut
 * collects each chosen colour in worn.
 */
#include "game/tools/paint/ColorPalettes.h"
#include "game/tools/paint/ColorSelectMenu.h"
#include "tests/game/tools/ui/UiTest.h"

using ColorMenuTest = UiTest;

TEST_F(ColorMenuTest, APlayerMixesAColourThenWearsIt) {
    ColorPalettes& palettes = scene.Add("Palettes").Add<ColorPalettes>();
    // With custom colours left over, the first Swatch tap would not mean the last standard colour.
    palettes.customColors_Astronaut.colors.clear();
    ColorSelectMenu& menu = ColorSelectMenu::AddTo(*canvas);
    std::vector<ColorExtended> worn;
    const auto open = [&] { menu.Open_ForAstronaut([&](const ColorExtended& color) { worn.push_back(color); }); };
    const auto tap = [&](const char* name) {
        RunFrames(2);
        const auto seen = Canvas::Find(name);
        // A failed ASSERT leaves the lambda alone, not the whole test.
        ASSERT_TRUE(seen) << name;
        Tap(seen->centre);
        RunFrames(2);
    };
    open();
    tap("Swatch");  // the last standard one
    ASSERT_EQ(worn.size(), 1u);
    EXPECT_EQ(worn.back(), palettes.standardColors_Astronaut.back());

    open();
    tap("Create Color");
    tap("Create");
    ASSERT_EQ(palettes.customColors_Astronaut.colors.size(), 1u);
    tap("Swatch");  // the new one
    tap("Apply");
    ASSERT_EQ(worn.size(), 2u);
    EXPECT_EQ(worn.back(), (ColorExtended{0, 0, 1, 0, 0}));
}
