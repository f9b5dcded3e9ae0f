/*
 * Plays fingers, frames and a mouse wheel to a button and to the background behind it, and checks
 * what they make of them. Record notes the button's events in told in the order they come, so most
 * tests compare whole sequences and not just counts. The helpers Touch and Lift run a frame each.
 * Where a test needs a cancelled touch, a long frame or two fingers in the same frame, it speaks
 * to script directly and runs the frame itself.
 */
#include "game/tools/ui/widgets/UIButton.h"

#include <gmock/gmock.h>

#include "tests/game/tools/ui/UiTest.h"

namespace {
using testing::ElementsAre;

class UIButtonTest : public UiTest {
protected:
    // Writes down what the button says, without the holds.
    void Record(UIButton& button) {
        button.onDown.Add([this] { told.push_back("down"); });
        button.onUp.Add([this] { told.push_back("up"); });
        button.onClick.Add([this] { told.push_back("click"); });
        // Listening here changes what the button does: once a long click has a listener, a slow
        // press no longer ends in a click.
        button.onLongClick.Add([this] { told.push_back("long click"); });
        button.onClickDisabled.Add([this] { told.push_back("click in vain"); });
    }
    std::vector<std::string> told;
    // The middle of a button of the default size, 200 x 100, pinned at the corner.
    const Vector2 place{100, 50};
};

TEST_F(UIButtonTest, TellsTapsFromPressesAndDrags) {
    const struct {
        const char* name;
        double seconds;
        std::vector<Vector2> way;
        std::vector<std::string> told;
    } cases[] = {{"tap", 0.1, {}, {"down", "up", "click"}},
                 {"long press", 1, {}, {"down", "long click", "up"}},
                 {"dragged away", 0.1, {{400, 300}}, {"down", "up"}},
                 {"dragged away and back", 0.05, {{400, 300}, place}, {"down", "up", "click"}}};
    UIButton& button = AddButton({0, 0});
    Record(button);
    for (const auto& [name, seconds, way, expected] : cases) {
        SCOPED_TRACE(name);
        // One button serves all cases, so what the last one left has to go first.
        told.clear();
        Touch(place);
        EXPECT_TRUE(button.isPressed);
        for (const Vector2& next : way) Touch(next);
        Wait(seconds);
        Lift();
        EXPECT_EQ(told, expected);
        EXPECT_FALSE(button.isPressed);
    }
    // A press that begins on the button belongs to it even while it is dragged off, so the
    // background has no start of its own.
    EXPECT_TRUE(background->inputStart.empty());
}

TEST_F(UIButtonTest, AFingerThatTheSystemTakesAwayIsNoClick) {
    Record(AddButton({0, 0}));
    Touch(place);
    // The second argument marks the touch as taken away. The button still has to say "up", or
    // whoever acts on "down" would never stop.
    script.Lift(0, true);
    RunFrames(1);
    EXPECT_THAT(told, ElementsAre("down", "up"));
}

TEST_F(UIButtonTest, ASlowPressIsAClickUnlessItMovesOrLiftsTheButton) {
    UIButton& button = AddButton({0, 0});
    int clicks = 0;
    button.onClick.Add([&] { ++clicks; });
    const auto pressSlowly = [&](bool away) {
        Touch(place);
        // Leaves the button and comes back before the wait. A quick press may do that and still
        // click, as the test above shows, but a slow one may not.
        if (away) Touch({400, 300}), Touch(place);
        Wait(0.6);
        Lift();
    };
    pressSlowly(false);
    EXPECT_EQ(clicks, 1);
    pressSlowly(true);
    EXPECT_EQ(clicks, 1) << "as after a scrolled list";
    // An empty listener is enough: the same slow press that clicked at first is now a long click,
    // and the count stays at 1.
    button.onLongClick.Add([] {});
    pressSlowly(false);
    EXPECT_EQ(clicks, 1);
}

TEST_F(UIButtonTest, ATapCountsHoweverSlowTheFrames) {
    UIButton& button = AddButton({0, 0});
    Record(button);
    Touch(place);
    script.Lift(0);
    // The lift arrives in a single frame of 0.3 seconds. Were that frame's length held against the
    // finger, the tap could turn into a long click, which Record would note.
    RunFrames(1, 0.3);
    EXPECT_THAT(told, ElementsAre("down", "up", "click"));
}

TEST_F(UIButtonTest, EveryPressEndsOnce) {
    const struct {
        const char* name;
        std::function<void(UIButton&)> meanwhile;
    } cases[] = {{"disabled", [](UIButton& button) { button.SetEnabled(false); }},
                 {"disabled and enabled again",
                  [](UIButton& button) {
                      button.SetEnabled(false);
                      button.SetEnabled(true);
                  }},
                 {"hidden", [](UIButton& button) { button.object().SetActive(false); }},
                 {"destroyed", [](UIButton& button) { button.object().Destroy(); }},
                 {"two fingers", [&](UIButton&) {
                      Touch(place, 1);
                      Lift(1);
                  }}};
    for (const auto& [name, meanwhile] : cases) {
        SCOPED_TRACE(name);
        int downs = 0, ups = 0;
        // Held as a Ref because one case destroys the button, and the clean-up below has to ask
        // whether it is still there.
        const Ref<UIButton> button = AddButton({0, 0});
        button->onDown.Add([&] { ++downs; });
        button->onUp.Add([&] { ++ups; });
        Touch(place);
        meanwhile(*button);
        Wait(0.5);
        Lift();
        // Enabling the button again under a resting finger may start a second press, so the number
        // of downs is left open. What counts is that each has its up.
        EXPECT_GE(downs, 1);
        EXPECT_EQ(ups, downs);
        // The listeners refer to this round's counters, and the next button goes to the same
        // place, so this one must be gone before the round ends.
        if (button) button->object().Destroy();
        RunFrames(1);
    }
}

TEST_F(UIButtonTest, FadesAndAnswersTapsWhileItIsDisabled) {
    UIButton& button = AddButton({0, 0});
    Record(button);
    button.SetEnabled(false);
    RunFrames(1);
    EXPECT_FLOAT_EQ(button.object().GetBelow<TextElement>()->colour.a, Look::faded);
    Tap(place);
    EXPECT_THAT(told, ElementsAre("click in vain"));
}

TEST_F(UIButtonTest, TheTopmostOneIsHit) {
    UIButton& below = AddButton({0, 0});
    // Covers 50 to 250 across, the other one 0 to 200, so a tap at 100 lies on both. Without
    // priorities the one made later wins.
    UIButton& above = AddButton({50, 0});
    std::string hit;
    below.onClick.Add([&] { hit = "below"; });
    above.onClick.Add([&] { hit = "above"; });
    Tap(place);
    EXPECT_EQ(hit, "above");
    below.layoutPriority = 1;
    below.object().SetActive(false);
    below.object().SetActive(true);
    Tap(place);
    EXPECT_EQ(hit, "below");
    above.rect().parent()->object().SetActive(false);
    Tap(place);
    EXPECT_EQ(hit, "below") << "nothing is there to be hit";
}

TEST_F(UIButtonTest, TwoFingersOnTheBackgroundZoomAlsoWhenOneLandsOnAPanel) {
    // Reaches from 950 to 1800 across, so the finger at 1000 lands on the panel and the one at 800
    // beside it.
    Make::Panel(*canvas, {Corner::right, {0, 0}, {850, 1000}});
    script.Touch(0, {800, 500});
    script.Touch(1, {1000, 500});
    RunFrames(1);
    EXPECT_EQ(background->inputStart.size(), 2u);
    EXPECT_FLOAT_EQ(background->zoom->factor, 1) << "still fingers";
    // The distance grows from 200 to 220 pixels while the mean stays at 900, so there is zoom but
    // no drag.
    script.Touch(0, {790, 500});
    script.Touch(1, {1010, 500});
    RunFrames(1);
    EXPECT_LT(background->zoom->factor, 1) << "apart: closer";
    EXPECT_EQ(background->drag->delta, Vector2(0, 0)) << "their mean does not move";
    Lift(0), Lift(1);
    Touch({800, 500});
    Touch({1000, 500}, 1);
    for (const int finger : {1, 0}) {
        Lift(finger);
        EXPECT_FALSE(background->inputEnd.front().isClick) << "who rests while the other one zooms taps nothing";
    }
    script.TurnWheel(1);
    RunFrames(1);
    // The factor holds for this frame alone: nothing of the earlier pinch is left in it.
    EXPECT_FLOAT_EQ(background->zoom->factor, 0.9f);
}
}
