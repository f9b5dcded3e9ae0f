/*
 * Makes sure that a build which gives way to another is kept as a blueprint, and only if there is
 * something new in it. The tests change a build through the builder, let something replace it, and
 * compare the newest entry of the blueprints with a save taken just before. Parts set aside from
 * the build count as well.
 */
#include "game/screens/build/menus/BlueprintList.h"

#include "game/screens/build/menus/BuildPauseMenu.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/ships/saves/Blueprints.h"
#include "game/ships/saves/ReadyRockets.h"
#include "game/tools/paint/ColorPalettes.h"
#include "game/tools/ui/Make.h"
#include "tests/game/screens/build/RandomPlayer.h"

TEST_F(BuildTest, WhateverTakesTheirPlaceNoBuildIsLost) {
    ReadyRockets::PutOut();
    const std::vector<std::string> ready = Blueprints::All().GetEntries();
    ASSERT_FALSE(ready.empty());
    TestBay bay;
    Scenes::Active().Add("palettes").Add<ColorPalettes>();
    BlueprintList list;
    // Each load replaces the rocket before it, untouched, and the one after the loop replaces the
    // last of them. A copy kept by mistake would show up as an additional entry.
    for (const std::string& name : ready) list.Load(name);
    list.Load("First orbit");
    EXPECT_EQ(Blueprints::All().GetEntries(), ready) << "there was nothing new to keep";

    const struct {
        const char *name, *takenOff;
        std::function<void()> takePlace;
    } ways[] = {
        {"another blueprint", "Booster", [&] { list.Load("Moon lander"); }},
        {"an empty bay", "Wing",
         [&] {
             BuildPauseMenu::OpenClearBuildAreaMenu();
             bay.Run(0.1);
             // What is found is the text; the click belongs to the button above it. The menu needs
             // the frames before this to appear.
             Canvas::Find("Clear")->element->GetAbove<UIButton>(true)->onClick({});
         }},
    };
    for (const auto& [name, takenOff, takePlace] : ways) {
        SCOPED_TRACE(name);
        list.Load("First orbit");
        bay.builder().SetPartSelected(*bay.Find(takenOff));
        bay.builder().DestroyAllSelected();
        // Taken after the part is gone and before the build is replaced: this is what the kept
        // blueprint must contain.
        const BuildSave changed = BuildInBay::Create({});
        takePlace();
        // The place must really have been taken, or the comparison below would only find the old
        // build still standing there.
        EXPECT_NE(bay.builder().build_Holder.parts().size(), changed.parts.size());
        // The newest entry is expected in front. The space after the name tells the kept copy from
        // the ready-made "First orbit" itself.
        const std::string kept = Blueprints::All().GetEntries().front();
        EXPECT_TRUE(kept.starts_with("First orbit ")) << kept;
        list.Load(kept);
        EXPECT_EQ(Difference(BuildInBay::Create({}), changed), "");
    }
}

TEST_F(BuildTest, WhatOnlyWaitsAsideIsKeptToo) {
    TestBay bay;
    Scenes::Active().Add("icons").Add<IconRenderer>();
    bay.Pull("Capsule", {700, 500});
    bay.Pull("Medium_Tank", {1300, 500});
    bay.Pull("Short_Tank", {1000, 300});
    bay.builder().SetPartSelected(*bay.Find("Capsule"));
    bay.builder().DestroyAllSelected();
    // With the capsule gone, the two tanks are no longer in the build but in inactive_Holder. They
    // alone must be reason enough to keep something.
    ASSERT_EQ(bay.builder().inactive_Holder.parts().size(), 2u);
    EXPECT_TRUE(BlueprintList::KeepBuild());
    EXPECT_EQ(Blueprints::All().GetEntries().size(), 1u);
}
