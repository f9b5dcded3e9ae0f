/*
 * Checks that the side menu changes the selected part and that one undo takes the change back. For
 * each of two parts it opens a new bay, selects the part by a tap, opens its settings and moves
 * the slider, with the part's saved data as the measure.
 */
#include "game/build/menus/PartSideMenu.h"

#include "game/parts/menu/PartMenu.h"
#include "game/ui/Make.h"
#include "tests/game/build/TestBay.h"

using PartSideMenuTest = BuildTest;

namespace {
// Null when no build menu is open. Asked anew each time, since an undo may replace the menu along
// with its part.
UISlider* SliderInSight() {
    for (PartMenu* menu : BuildManager::main->mainScreen->object().GetAllBelow<PartMenu>(true))
        if (menu->type == PartMenu::Build && menu->IsOpen()) return menu->object().GetBelow<UISlider>(true);
    return nullptr;
}
}

TEST_F(PartSideMenuTest, SettingsOfTheSelectedPartAreChangedAndTakenBack) {
    for (const char* name : {"Fairing", "Interstage"}) {
        SCOPED_TRACE(name);
        TestBay bay;
        bay.Pull(name, {900, 500});
        bay.builder().ClearSelected();
        bay.Run(0.05);
        EXPECT_FALSE(Canvas::Find("part-info"));
        bay.builder().PartTappedOn(*bay.Find(name));
        bay.Run(0.05);
        const auto key = Canvas::Find("part-info");
        ASSERT_TRUE(key);
        // Looks the part up by name at each call, because the undo brings back another object.
        const auto saved = [&] { return PartSave(*bay.Find(name)).d; };
        const auto before = saved();

        key->element->Get<UIButton>()->onClick({});
        ASSERT_TRUE(SliderInSight());
        const float full = SliderInSight()->FillAmount();
        // Moves away from the nearer end: from 0.8 to the left, from 0.3 to the right. A slider
        // that is already at its end would otherwise stay put.
        SliderInSight()->OnMove({full > 0.5f ? -1.0f : 1.0f, 0});
        bay.Run(0.05);
        EXPECT_NE(saved(), before);
        bay.history().UndoLastStep();
        bay.Run(0.05);
        EXPECT_EQ(saved(), before);
        ASSERT_TRUE(SliderInSight()) << "it goes on with the part that came back";
        EXPECT_FLOAT_EQ(SliderInSight()->FillAmount(), full);

        bay.builder().ClearSelected();
        EXPECT_FALSE(SliderInSight());
        EXPECT_EQ(PartSideMenu::main->CurrentState(), SideMenuState::Closed);
    }
}
