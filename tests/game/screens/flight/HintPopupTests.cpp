/*
 * Checks where a hint goes when panels take up the room around its key.
 */
#include "game/screens/flight/readouts/HintPopup.h"

#include "tests/game/tools/ui/UiTest.h"

class HintPopupTest : public UiTest {};

TEST_F(HintPopupTest, AHintWithoutRoomTriesTheOtherSidesOfItsKey) {
    RectTransform& hud = Make::Area(Make::Content(*base));
    RectTransform& key = Make::Area(hud);
    key.Pin(Corner::bottomLeft, {870, 470}, {60, 60});
    HintPopup::AddTo(hud, "Press here", key).Show();
    const auto placeOfHint = [&]() -> std::string {
        // The key spans 870 to 930 across and 470 to 530 upwards, so its middle is at 900 and its
        // top at 530.
        RunFrames(2);
        const auto words = Canvas::Find("Press here");
        if (!words) return "hidden";
        if (words->centre.y < 530) return "left";
        return words->centre.x > 900 ? "above, to the right" : "above, to the left";
    };
    EXPECT_EQ(placeOfHint(), "above, to the right");
    const struct {
        Vector2 panel;
        const char* hint;
    } cases[] = {{{1100, 560}, "above, to the left"}, {{700, 560}, "left"}, {{600, 460}, "hidden"}};
    for (const auto& [panel, hint] : cases) {
        // Panels pile up: none is removed between cases, so the last hint has all three against
        // it.
        Make::Panel(hud, {Corner::bottomLeft, panel, {100, 100}});
        EXPECT_EQ(placeOfHint(), hint);
    }
}
