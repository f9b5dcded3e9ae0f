/*
 * Checks how the menu from which parts are picked behaves in a running bay: that a list returns to
 * its scroll position, and that its categories take a tap before the tools of a selected part do.
 */
#include "game/screens/build/menus/PartPickMenu.h"

#include "game/screens/build/PickLists.h"
#include "game/screens/build/menus/PartSideMenu.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/widgets/ScrollElement.h"
#include "tests/game/screens/build/TestBay.h"

using PartPickMenuTest = BuildTest;

TEST_F(PartPickMenuTest, EachListIsAtOnceWhereItWasLeft) {
    TestBay bay;
    bay.Resize(1800, 600);
    PartPickMenu& menu = *bay.builder().pickMenu;
    ScrollElement& list = *menu.window()->object().GetBelow<ScrollElement>();
    const std::vector<PickList>& lists = PickListCollection::Get().pickLists;
    bay.Run(0.1);
    list.SetPercentPosition({0.5f, 0.3f});
    for (int i = 1; i < 3; ++i) menu.LoadParts(lists[i]);
    bay.Run(0.1);
    menu.LoadParts(lists[0]);
    for (int frame = 0; frame < 3; ++frame) {
        // The check comes before the next frame runs, so the position has to be back as soon as
        // LoadParts returns.
        EXPECT_NEAR(list.PercentPosition().y, 0.3f, 0.01f) << frame;
        bay.Run(1 / 60.0);
    }
}

TEST_F(PartPickMenuTest, ItsCategoriesOpenAboveTheToolsOfAPart) {
    TestBay bay;
    bay.Pull("Capsule", {900, 500});
    bay.builder().SetPartSelected(*bay.Find("Capsule"));
    bay.Run(0.05);
    // Taken before the categories open, which then lie over this place.
    const Vector2 tool = Canvas::Find("crew")->centre;  // beside the second category
    Canvas::Find("Categories")->element->Get<UIButton>()->onClick({});
    bay.Run(0.05);
    EXPECT_FALSE(Canvas::Find("Lander_Cabin"));
    bay.Drag(tool, tool);
    EXPECT_TRUE(Canvas::Find("Lander_Cabin"));
    EXPECT_EQ(PartSideMenu::main->CurrentState(), SideMenuState::Closed);
}
