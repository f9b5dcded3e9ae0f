// Switches, sliders, sticks and fields under the player's finger.
#include <gmock/gmock.h>

#include "engine/canvas/TextField.h"
#include "game/tools/ui/dialogs/ArrowPopup.h"
#include "game/tools/ui/dialogs/InfoMenu.h"
#include "game/tools/ui/dialogs/TextInputMenu.h"
#include "game/tools/ui/input/InputAxis.h"
#include "game/tools/ui/input/Joystick.h"
#include "game/tools/ui/widgets/PrefabWithoutScript.h"
#include "tests/game/tools/ui/UiTest.h"

namespace {
using testing::ElementsAre;

class WidgetTest : public UiTest {
protected:
    // Pinned at the lower left corner, so that a place within the area is also the place on the
    // screen that a finger has to touch.
    RectTransform& Place(float width, float height) {
        RectTransform& area = Make::Area(Make::Content(*base));
        area.Pin(Corner::bottomLeft, {0, 0}, {width, height});
        return area;
    }
};

TEST_F(WidgetTest, ASwitchTurnsOnlyWhenItMay) {
    ToggleButton& toggle = Make::Toggle(Place(104, 60));
    std::vector<bool> told;
    toggle.onValueChanged.Add([&](bool on) { told.push_back(on); });
    Tap({50, 30});
    // From here on the switch is refused, so the second tap must neither turn it back nor tell
    // anyone.
    toggle.canToggle = [] { return false; };
    Tap({50, 30});
    EXPECT_THAT(told, ElementsAre(true));
    // The colour takes a moment to follow. Amber at the end shows that the switch has stayed on.
    Wait(0.3);
    EXPECT_EQ(toggle.object().FindChild("Track")->Get<ImageElement>()->colour, Look::amber);
}

TEST_F(WidgetTest, ASliderFollowsTheWayOfTheFinger) {
    TextElement& text = Make::Text(Make::Content(*base), "");
    UISlider& slider = Make::Slider(Place(400, 60), &text);
    slider.Set(0.25f);
    std::vector<float> told;
    slider.onSlide = [&](float value) { told.push_back(value); };
    // The slider is 400 pixels wide and adds the finger's way to the value it had. From 0.25, the
    // way from 300 to 700 adds 1 and makes 1.25, shown as 1. Back at 600 it is 1, and at 400 it is
    // 0.25 + 100 / 400 = 0.5.
    Touch({300, 30});
    EXPECT_FLOAT_EQ(slider.FillAmount(), 0.25f) << "it does not jump to the finger";
    Touch({700, 30});
    EXPECT_FLOAT_EQ(slider.FillAmount(), 1);
    Touch({600, 30});
    EXPECT_FLOAT_EQ(slider.FillAmount(), 1) << "the way past the end has to be gone back";
    Touch({400, 30});
    EXPECT_FLOAT_EQ(slider.FillAmount(), 0.5f);
    EXPECT_EQ(text.text, "50%");
    Lift();
    EXPECT_FLOAT_EQ(told.back(), 0.5f);
    // Lifted without having moved, the finger sets the value by its place: 300 / 400 = 0.75.
    Tap({300, 30});
    EXPECT_FLOAT_EQ(told.back(), 0.75f) << "a click means the place itself";
}

TEST_F(WidgetTest, AStickIsGentleAroundTheMiddle) {
    Joystick& stick = Make::Stick(Place(280, 280));
    stick.outerRadius = 100;
    const struct {
        // Pulls are in pixels from the middle, with an outer radius of 100. At 29 nothing happens
        // yet, 31 gives less than a tenth instead of 0.31, and 500 gives no more than 1.
        Vector2 pull, axis;
    } cases[] = {{{29, 0}, {0, 0}}, {{0, 31}, {0, 0.0948f}}, {{-100, 0}, {-1, 0}}, {{0, 500}, {0, 1}}};
    Touch({140, 140});
    for (const auto& [pull, axis] : cases) {
        Touch(Vector2(140, 140) + pull);
        EXPECT_NEAR(stick.axis.Value().x, axis.x, 0.001);
        EXPECT_NEAR(stick.axis.Value().y, axis.y, 0.001);
    }
    // The stick is still held at 1 from the last case. With 0.5 from the other source the axis
    // stays at 1 and does not reach 1.5.
    InputAxis steering;
    steering.AddSource([&] { return stick.axis.Value().y; });
    steering.AddSource([] { return 0.5f; });
    steering.UpdateValue();
    EXPECT_EQ(steering, 1);
    Lift();
    EXPECT_EQ(stick.axis.Value(), Vector2(0, 0));
    // The value falls to zero at once, but the rod needs time to glide back to the middle.
    Wait(0.5);
    EXPECT_NEAR(stick.joystickRod->WorldRect().centre().y, 140, 0.5);
}

TEST_F(WidgetTest, WhatOneFingerHoldsASecondOneLeavesAlone) {
    UISlider& slider = Make::Slider(Place(400, 60));
    RectTransform& beside = Place(280, 280);
    // Clear of the slider, which ends at 400. The stick's middle is now at 740, where its case
    // puts the finger.
    beside.SetAnchoredPosition({600, 0});
    Joystick& stick = Make::Stick(beside);
    stick.outerRadius = 100;
    const struct {
        const char* name;
        Vector2 place;
        std::function<float()> value;
    } cases[] = {{"slider", {100, 30}, [&] { return slider.FillAmount(); }},
                 {"stick", {740, 140}, [&] { return stick.axis.Value().x; }}};
    for (const auto& [name, place, value] : cases) {
        SCOPED_TRACE(name);
        Touch(place);
        Touch(place + Vector2(60, 0));
        const float pulled = value();
        EXPECT_GT(pulled, 0);
        // The second finger lands where the first one began and moves only half as far. Had it
        // taken over, the value would differ from what was pulled.
        Touch(place, 1);
        Touch(place + Vector2(30, 0), 1);
        Lift(1);
        EXPECT_FLOAT_EQ(value(), pulled);
        Lift();
    }
}

TEST_F(WidgetTest, TheGamepadsRingStandsOnWhatItsButtonDoes) {
    TextInputMenu::Open({.title = "Name", .confirmText = "OK", .onConfirm = [](const std::string&) {}});
    EXPECT_EQ(manager->currentScreen->buttonToSelect->GetBelow<TextElement>()->text, "OK");
    // The dialog needs these frames before the stick is moved, so that the name field has the
    // focus to lose.
    RunFrames(2);
    script.SetAxis("Vertical", -1);  // away from the name that is being typed
    RunFrames(2);
    // Focus::Selected() hands out another base type, so the cast brings both sides to Component
    // before they are compared.
    EXPECT_EQ(dynamic_cast<Component*>(Focus::Selected()), manager->currentScreen->buttonToSelect->Get<UIButton>());
}

TEST_F(WidgetTest, AnEmptyNameTakesTheProposal) {
    std::string name;
    TextInputMenu::Open({.title = "Name",
                         .confirmText = "OK",
                         .onConfirm = [&](const std::string& text) { name = text; },
                         .backText = "Orion",
                         .useBackAsDefault = true});
    RunFrames(2);
    // Spaces alone count as empty, so the proposal in backText is confirmed in their place.
    script.Type("  ");
    RunFrames(1);
    Tap(Canvas::Find("OK")->centre);
    EXPECT_EQ(name, "Orion");
    // Only the base screen is left, so confirming has also closed the dialog.
    EXPECT_EQ(manager->StackCount(), 1);
}

TEST_F(WidgetTest, ReturnConfirmsANameAndEscapeDoesWithoutIt) {
    std::vector<std::string> names;
    // Return comes first and adds the one name. Escape must then close the dialog without adding
    // another, so the same check holds in both rounds. "Vega" alone also shows that typing
    // replaces the text given and does not append to it.
    for (const int key : {Key::Return, Key::Escape}) {
        TextInputMenu::Open({.title = "Name",
                             .confirmText = "OK",
                             .onConfirm = [&](const std::string& text) { names.push_back(text); },
                             .text = "Orion"});
        RunFrames(2);
        script.Type("Vega");
        RunFrames(1);
        Press(key);
        EXPECT_THAT(names, ElementsAre("Vega"));
        EXPECT_EQ(manager->StackCount(), 1);
    }
}

TEST_F(WidgetTest, LiveRowsFollowTheirValues) {
    RectTransform& panel = Place(440, 900);
    Make::InColumn(panel);
    InfoMenu& menu = panel.object().Add<InfoMenu>();
    bool isOn = false;
    int changes = 0, closed = 0;
    // The rows keep these functions and ask them again later, so what they refer to has to outlive
    // the menu's rows.
    menu.Open([&] {
        menu.DrawStat(
            "State:", [&] { return isOn ? "running" : "still"; }, true, HelpType::None);
        menu.DrawCheckbox(
            "Engine On", [&] { return isOn; }, [&](bool) { ++changes; });
        EXPECT_THROW(menu.DrawBullet("Lighter"), std::runtime_error);
    });
    menu.onClose.push_back([&] { ++closed; });
    // Changed behind the menu's back: one frame has to bring both the text and the switch up to
    // date.
    isOn = true;
    RunFrames(1);
    EXPECT_THAT(Canvas::VisibleTexts(), testing::Contains("running"));
    EXPECT_TRUE(panel.object().GetBelow<ToggleButton>()->state());
    EXPECT_EQ(changes, 0) << "only the player's changes count";
    menu.Clear();
    // Clearing an empty menu must not tell the listeners a second time that it has closed.
    menu.Clear();
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(panel.object().childCount(), 0);
}

TEST_F(WidgetTest, ANoteFitsIntoItsFrame) {
    RectTransform& panel = Place(440, 900);
    Make::InColumn(panel);
    InfoMenu& menu = panel.object().Add<InfoMenu>();
    menu.Open([&] { menu.DrawInfo([] { return "Cannot deploy parachute in vacuum"; }, false, InfoType::Warning); });
    // The frame takes its width from the menu's wish, and only the next layout gives the note its
    // share of it.
    panel.SetWidth(menu.WantedWidth());
    RunFrames(1);
    const TextElement& note = *panel.object().GetBelow<TextElement>();
    EXPECT_GE(note.rect().width(), note.PreferredWidth());
}

TEST_F(WidgetTest, APopupStandsBesideItsElement) {
    RectTransform& holder = Place(0, 0);
    const auto add = [&](Vector2 size) -> RectTransform& { return Make::Area(holder, size); };
    RectTransform &tracked = add({100, 100}), &arrow = add({20, 20}), &panel = add({300, 200});
    // The popup gets its parts while it is being made, as it is expected to stand in place without
    // a frame in between.
    holder.object().AddChild("Popup").Add<ArrowPopup>([&](ArrowPopup& popup) {
        popup.space = 10;
        popup.trackedObject = tracked;
        popup.arrow = arrow;
        popup.menu = panel;
    });
    EXPECT_FLOAT_EQ(arrow.localPosition().y, 74) << "half in the panel";
    // The panel is 200 high, so its lower edge is at 174 - 100 = 74, right at the arrow's middle.
    // At a height of 300 that edge stays, and the middle rises to 74 + 150 = 224.
    EXPECT_FLOAT_EQ(panel.localPosition().y, 174);
    panel.SetHeight(300);
    RunFrames(1);
    EXPECT_FLOAT_EQ(panel.localPosition().y, 224);
}

// Has one reference of each kind that copying must tell apart: to a part below the root, to the
// root itself, to something outside, and to nothing.
struct Row : PrefabWithoutScript {
    Ref<TextElement> name;
    Ref<RectTransform> self, outside, nothing;
    FIELDS(Row, name, self, outside, nothing)
};

TEST_F(WidgetTest, CopiesOfATemplateKnowTheirOwnParts) {
    Row row;
    RectTransform& root = Place(100, 100);
    row.root = root.object();
    row.name = Make::Text(Make::Area(root), "Name");
    row.self = root;
    row.outside = *canvas;
    const Row copy = Instantiate(row, canvas->object());
    EXPECT_NE(copy.root, row.root);
    // References into the template have to lead into the copy, or changing a copy would change the
    // template. Those that lead out of it stay as they are.
    EXPECT_TRUE(copy.name->object().IsBelow(*copy.root));
    EXPECT_EQ(copy.self, copy.root->Get<RectTransform>());
    EXPECT_EQ(copy.outside, canvas);
    EXPECT_EQ(copy.nothing, nullptr);
}
}
