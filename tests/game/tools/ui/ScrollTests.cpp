/*
 * Drags, flings and reorders lists with a scripted finger and measures where their upper edge ends
 * up. AddRows builds a list in a window of 400 by 400 and place reads its upper edge, which rises
 * as the list is scrolled towards its foot. Frames are run at set lengths or for set times, so
 * that movement after lifting the finger can be measured too.
 */
#include <gmock/gmock.h>

#include "game/tools/core/Platform.h"
#include "game/tools/ui/widgets/ReorderingGroup.h"
#include "game/tools/ui/widgets/ScrollElement.h"
#include "tests/game/tools/ui/UiTest.h"

namespace {
class ScrollTest : public UiTest {
protected:
    // 400 wide and high, at the lower left; rows of 100
    void AddRows(int count) {
        RectTransform& frame = Make::Area(Make::Content(*base), {400, 400});
        frame.Pin(Corner::bottomLeft, {0, 0}, {400, 400});
        list = Make::List(frame, 0);
        scroll = list->object().Get<ScrollElement>();
        // Each row is named by its number, which later shows the order.
        for (int i = 0; i < count; ++i) Make::ListRow(*list, 100).object().name = std::to_string(i);
        // A few frames let the layout settle before positions are read.
        RunFrames(5);
    }
    float place() const { return list->WorldRect().top(); }  // 400 when the list stands at its top

    Ref<RectTransform> list;
    Ref<ScrollElement> scroll;
};

TEST_F(ScrollTest, AFlungListRestsAtTheSamePlaceAtAnyFrameRate) {
    // Speed that dies away evenly carries the list on by speed times decay: 1200 * 0.1 = 120
    // pixels.
    constexpr float speed = 1200, decay = 0.1f;  // pixels and units a second; seconds
    for (const double rate : {30.0, 60.0, 144.0}) {
        SCOPED_TRACE(rate);
        AddRows(100);
        float finger = 100;
        Touch({200, finger});
        // A tenth of a second of dragging. At 60 frames a second that is 6 steps of 20 pixels, at
        // 30 it is 3 steps of 40.
        for (int i = 0; i < int(rate / 10); ++i) {
            script.Touch(0, {200, finger += float(speed / rate)});
            RunFrames(1, 1 / rate);
        }
        const float released = place();
        EXPECT_GT(released, 450);
        script.Lift(0);
        // Two seconds are twenty times the decay, so the list has come to rest.
        RunFrames(int(2 * rate), 1 / rate);
        EXPECT_NEAR(place() - released, speed * decay, 1);
        // Removes the whole frame at once, since the next round builds a new list in the same
        // corner.
        list->parent()->parent()->object().DestroyNow();
    }
}

TEST_F(ScrollTest, SpringsBackFromItsEnds) {
    AddRows(10);
    Touch({200, 380});
    // The finger pulls 360 pixels down although the list already stands at its top. It gives way,
    // but by no more than 100.
    for (float y = 380; y >= 20; y -= 20) Touch({200, y});
    EXPECT_LT(place(), 400);
    EXPECT_GE(place(), 300) << "the band is 100 long";
    Touch({200, 20});
    Lift();
    Wait(1);
    EXPECT_NEAR(place(), 400, 0.01);
}

TEST_F(ScrollTest, AShortListStaysWhereItIs) {
    // Two rows are 200 high in a window of 400, so there is nothing to scroll.
    AddRows(2);
    Touch({200, 350});
    Touch({200, 250});
    EXPECT_NEAR(place(), 400, 0.01);
    Lift();
}

TEST_F(ScrollTest, AListThatHasBecomeShortStandsAtItsTopAgain) {
    AddRows(10);
    scroll->SetPercentPosition({0, 0});  // its foot
    RunFrames(1);
    // Ten rows are 1000 high. With the foot at 0 the upper edge lies near 1000, far above where
    // two rows may stand.
    ASSERT_GT(place(), 900);
    const auto rows = list->object().children();
    for (int i = 2; i < 10; ++i) rows[i]->Destroy();
    RunFrames(3);
    EXPECT_NEAR(place(), 400, 0.01);
}

TEST_F(ScrollTest, ASwipeThatBeginsOnASliderScrollsUpwardsAndSlidesSideways) {
    Platform::Use("Mobile");
    AddRows(10);
    UISlider& slider = Make::Slider(*list->object().child(1).Get<RectTransform>());
    slider.Set(0.5f);
    int slides = 0;
    slider.onSlide = [&](float) { ++slides; };
    RunFrames(1);
    // The larger part of the way decides who gets the swipe. Upwards, the list follows by about 40
    // of the 60 pixels, and the slider keeps its 0.5.
    const struct {
        const char* name;
        Vector2 way;
        float value, scrolled;
    } cases[] = {{"sideways", {60, 10}, 0.7f, 0}, {"upwards", {10, 60}, 0.5f, 40}};
    for (const auto& [name, way, value, scrolled] : cases) {
        SCOPED_TRACE(name);
        slider.Set(0.5f);
        slides = 0;
        const float before = place();
        // Measured anew for each case, because the list may have moved in the one before.
        const Vector2 start = slider.button->rect().WorldRect().centre();
        Touch(start);
        for (const float share : {0.2f, 0.4f, 0.6f, 0.8f, 1.0f}) Touch(start + way * share);
        EXPECT_NEAR(slider.FillAmount(), value, 0.001);
        // Exactly one of the two may react: the slider reports slides just when the list is not
        // meant to scroll.
        EXPECT_EQ(slides > 0, scrolled == 0);
        EXPECT_NEAR(place() - before, scrolled, 15);
        Lift();
        Wait(1);
    }
    // The platform is static and goes back to the desktop for the tests that follow.
    Platform::Use("Steam_PC");
}

TEST_F(ScrollTest, AnEntryMovesToAnotherPlaceAmongAHundred) {
    AddRows(100);
    ReorderingGroup& group = list->object().Add<ReorderingGroup>();
    group.layoutMode = ReorderLayoutMode::Vertical;
    group.heldHolder = Make::Area(*list->parent());
    group.positionIndicator = Make::Area(*list->parent(), {400, 100});
    group.positionIndicator->object().SetActive(false);
    std::string moved;
    group.onReorder = [&](ReorderElement& entry) { moved = entry.object().name; };
    for (SceneObject* row : list->object().children()) group.Add(row->Add<ReorderElement>());
    RunFrames(1);

    // Row 0 covers the heights from 300 to 400. Holding the finger still for half a second picks
    // it up instead of scrolling.
    Touch({200, 350});
    Wait(0.5);
    // Ends at 150, in the third place from the top, so rows 1 and 2 move up and row 0 stands
    // before 3.
    for (float y = 340; y >= 150; y -= 10) Touch({200, y});
    Lift();
    EXPECT_EQ(moved, "0");
    RunFrames(1);
    std::vector<std::string> order;
    for (SceneObject* row : list->object().children()) order.push_back(row->name);
    ASSERT_EQ(order.size(), 100u);
    EXPECT_EQ(std::vector(order.begin(), order.begin() + 4), (std::vector<std::string>{"1", "2", "0", "3"}));
}
}
