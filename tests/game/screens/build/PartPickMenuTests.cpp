#include "game/screens/build/menus/PartPickMenu.h"

#include "game/screens/build/PickLists.h"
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
        EXPECT_NEAR(list.PercentPosition().y, 0.3f, 0.01f) << frame;
        bay.Run(1 / 60.0);
    }
}
