/*
 * Checks what the part menu says and what its controls do. The first tests draw single modules
 * into PaperMenu, which keeps the rows as text and the callbacks for the test to call, so they
 * need no screen. PartPanelTest then opens the real panel, taps and drags it, and looks at its
 * rectangle and visible texts. The place of the panel lives in the shared PartMenuSettings and in
 * a file, and several of these tests write to one or both.
 */
#include <gmock/gmock.h>

#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/parts/menu/PartMenuSettings.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/ui/MsgDrawer.h"
#include "tests/game/ships/parts/TestRocket.h"
#include "tests/game/tools/ui/UiTest.h"

namespace {
// Writes down what a player reads.
class PaperMenu final : public PartMenu {
public:
    // The kind is fixed before anything is drawn, as modules draw different rows for different
    // kinds.
    explicit PaperMenu(MenuType kind) { type = kind; }
    std::vector<std::string> rows;
    std::vector<std::function<void()>> clicks;
    std::vector<std::function<void(bool)>> sets;

    void DrawDescription(const std::string& text) override { rows.push_back(text); }
    // Texts are asked for once, while drawing. A row therefore shows the state of that moment and
    // does not follow later changes.
    void DrawStat(const std::string& label, Text value, HelpType) override { rows.push_back(label + " " + value()); }
    void DrawSpace(int) override { rows.push_back("-"); }
    void DrawSlider(const Modules&, Slider slider) override {
        rows.push_back(slider.label + " <" + slider.text(slider.get()) + ">");
    }
    void DrawButton(const Modules&, Button button) override {
        rows.push_back("[" + button.text() + "]");
        // Callbacks are kept in the order of drawing, without their labels, so back() is the
        // control that was drawn last.
        clicks.push_back(button.onClick);
    }
    void DrawCheckbox(const Modules&, Checkbox checkbox) override {
        rows.push_back(checkbox.label + (checkbox.get() ? " x" : " o"));
        sets.push_back(checkbox.set);
    }
};

using Rows = std::vector<std::string>;
using PartMenuTest = SceneTest;
}

TEST_F(PartMenuTest, EnginesShowAndTakeWhatFitsThePlace) {
    TestRocket rocket(scene);
    EngineModule& engine = *rocket.AddEngine(38, 180).GetModule<EngineModule>();
    // The limit shows in the consumption but not in the thrust: 38 * 0.5 / 180 is 0.106, shown as
    // 0.11, while the thrust stays at the full 38.
    engine.throttleLimit = 0.5;
    const Rows stats = {"Thrust: 38t", "Efficiency (ISP): 180s", "Consumption: 0.11t/s", "Engine type: Sea level"};
    const struct {
        PartMenu::MenuType type;
        Rows more;
    } cases[] = {
        {PartMenu::Description, {}},
        {PartMenu::Build, {"-", "Throttle limit: <50%>"}},
        {PartMenu::World, {"-", "Engine On: o", "Throttle limit: <50%>"}},
    };
    for (const auto& [type, more] : cases) {
        PaperMenu menu(type);
        engine.Draw({&engine}, menu);
        Rows expected = stats;
        expected.insert(expected.end(), more.begin(), more.end());
        EXPECT_EQ(menu.rows, expected);
    }
}

TEST_F(PartMenuTest, TanksTellWhereTheirFuelCanGo) {
    TestRocket rocket(scene);
    Craft::flown = rocket.rocket;
    Part &first = rocket.AddTank(9), &below = rocket.AddTank(9);
    rocket.Join(first, below);  // they share their fuel
    ResourceModule &a = *first.GetModule<ResourceModule>(), &joined = *below.GetModule<ResourceModule>();
    ResourceModule& b = *rocket.AddTank(9).GetModule<ResourceModule>();
    rocket.Finish();
    a.SetResourcePercent(0.5);
    // Draws the tank, then presses its last button. The rows returned were written before the
    // press, so each expectation below shows what the presses before it have led to.
    const auto press = [](ResourceModule& tank) {
        PaperMenu menu(PartMenu::World);
        tank.Draw({&tank}, menu);
        menu.clicks.back()();
        return menu.rows;
    };
    // This press makes a the source, which is why b then offers to take fuel in.
    EXPECT_EQ(press(a), (Rows{"Liquid fuel: 4.50t (50%)", "-", "[Transfer fuel Out]"}));
    EXPECT_EQ(press(b).back(), "[Transfer fuel In]");
    // Fuel is flowing from a to b by now, and this press ends it, so b is free to become a source
    // itself.
    EXPECT_EQ(press(a).back(), "[Stop fuel transfer]");
    EXPECT_EQ(press(b).back(), "[Transfer fuel Out]");
    // Pressing the source again withdraws it, which leaves nothing chosen for the next lines.
    EXPECT_EQ(press(b).back(), "[Cancel fuel transfer]");
    press(a);
    // The joined tank shares the fuel of a, so it acts as the source too and does not offer to
    // receive.
    EXPECT_EQ(press(joined).back(), "[Cancel fuel transfer]");
}

// One alone at a ship's side would turn it over.
TEST_F(PartMenuTest, ParachutesOfOneGroupAreArmedAndCutTogether) {
    using enum DeploymentState;
    TestRocket rocket(scene);
    std::vector<ParachuteModule*> all;
    // Two parachutes in group 0 and one in no group: -1 must not count as a group.
    for (const int group : {0, 0, -1}) {
        Part& part = rocket.Add();
        part.symmetryIndex = group;
        all.push_back(&part.object().Add<ParachuteModule>([&](ParachuteModule& made) { made.part = &part; }));
    }
    rocket.Finish();
    PaperMenu menu(PartMenu::World);
    all[0]->Draw({all[0]}, menu);
    EXPECT_EQ(menu.rows.back(), "[Cut (2x)]");
    // Only the first parachute was drawn, yet its checkbox has to arm the second as well and leave
    // the third alone.
    menu.sets.back()(true);
    for (const ParachuteModule* one : all) EXPECT_EQ(one->armed, one != all[2]);
    // All three are opened by hand, so that the cut has something to act on and the third could
    // show a cut that went too far.
    for (ParachuteModule* one : all) one->deploymentState = DrogueDeployed;
    menu.clicks.back()();
    for (const ParachuteModule* one : all) EXPECT_EQ(one->deploymentState, one == all[2] ? DrogueDeployed : CutFalling);
}

// The panel itself, of a rocket that floats in space
class PartPanelTest : public UiTest {
protected:
    // The settings are shared by the whole program, so the place is cleared before and after each
    // test. Otherwise a panel dragged in one test would open elsewhere in the next.
    PartPanelTest() { PartMenuSettings::GetInstance().worldPosition = Vector2(0); }
    ~PartPanelTest() override { PartMenuSettings::GetInstance().worldPosition = Vector2(0); }
    // With fuel
    Part& AddEngine() {
        Part& engine = rocket.AddEngine(38, 180);
        rocket.Join(rocket.AddTank(9), engine);
        return engine;
    }
    Rect Seen() const { return menu.object().Get<RectTransform>()->WorldRect(); }

    // The rocket is declared before the menu, so it is made first and outlives it.
    TestRocket rocket{scene};
    PartMenu& menu = PartMenu::AddTo(Make::Content(*base), PartMenu::World);
};

TEST_F(PartPanelTest, LikePartsShareTheirRows) {
    Part &first = AddEngine(), &second = AddEngine();
    rocket.Finish();
    rocket.Burn();  // the first step finds the fuel
    first.displayName = "Big engine";
    // Without control the tap below would be refused, as the next test shows.
    rocket.rocket.hasControl = true;
    menu.Open({&first, &second}, false);
    RunFrames(1);
    const auto texts = Canvas::VisibleTexts();
    // Two engines but one switch: like modules are drawn as one row, and tapping it has to reach
    // both of them.
    EXPECT_EQ(std::ranges::count(texts, "Engine On:"), 1);
    EXPECT_THAT(texts, testing::IsSupersetOf({"Big engine", "Mass:", "1.00t"}));
    Tap(menu.object().GetBelow<ToggleButton>()->button->rect().WorldRect().centre());
    EXPECT_TRUE(first.GetModule<EngineModule>()->engineOn);
    EXPECT_TRUE(second.GetModule<EngineModule>()->engineOn);
}

TEST_F(PartPanelTest, RefusesWithoutControlAndOnRails) {
    Part& engine = AddEngine();
    rocket.Finish();
    rocket.Burn();  // the first step finds the fuel
    TimewarpManager time;
    std::string said;
    const Component& listener = menu;
    MsgDrawer::onShow.Add(&listener, [&](const std::string& text, bool) { said = text; });
    const struct {
        bool hasControl, realtime;
        const char* answer;
    } cases[] = {{false, true, "No control!"}, {true, false, "Cannot use parts during timewarp"}, {true, true, ""}};
    // The case that succeeds has to come last: nothing switches the engine off again, so a refusal
    // after it would find the engine on.
    for (const auto& [hasControl, realtime, answer] : cases) {
        // An answer left from the case before would look like a refusal in this one.
        said.clear();
        rocket.rocket.hasControl = hasControl;
        time.realtimePhysics = realtime;
        menu.Open({&engine}, false);
        RunFrames(1);
        Tap(menu.object().GetBelow<ToggleButton>()->button->rect().WorldRect().centre());
        EXPECT_EQ(said, answer);
        EXPECT_EQ(engine.GetModule<EngineModule>()->engineOn, said.empty());
    }
}

TEST_F(PartPanelTest, StaysOnTheScreenAndWhereItWasPut) {
    Part& tank = rocket.AddTank(9);
    rocket.Finish();
    menu.Open({&tank}, false);
    RunFrames(1);
    const Rect first = Seen();
    EXPECT_FLOAT_EQ(first.x, 236);
    // Takes hold of the panel 30 below its top edge, since a drag has to begin on the panel.
    Touch({first.centre().x, first.top() - 30});
    // Without a limit the top would go to 1020 and the centre to 1790. The panel has to stop with
    // its edges at 1000 and 1800.
    Touch({1790, 990});
    Lift();
    EXPECT_FLOAT_EQ(Seen().right(), 1800);
    EXPECT_FLOAT_EQ(Seen().top(), 1000);
    menu.Close();
    menu.Open({&tank}, false);
    RunFrames(1);
    EXPECT_FLOAT_EQ(Seen().right(), 1800);
    tank.object().Destroy();
    // The panel is not told to close; it has to notice within these frames that its part is gone.
    RunFrames(2);
    EXPECT_FALSE(menu.IsOpen()) << "a part that is gone has no menu";
}

TEST_F(PartPanelTest, LeavesThePlaceOfTheTapThatOpensIt) {
    Part& tank = rocket.AddTank(9);
    rocket.Finish();
    PartMenuSettings::GetInstance().worldPosition = Vector2(0, 200);  // as in the middle of an upright phone
    // Sixteen rows make the panel tall, so that a tap in its middle is far from both of its ends.
    const auto fillHalfTheScreen = [&] {
        for (int row = 0; row < 16; ++row)
            menu.DrawStat(
                "Row", [] { return ""; }, HelpType::Mass);
    };
    for (const auto& [height, isHigh] : {std::pair(0.1f, false), {0.9f, false}, {0.5f, true}}) {
        menu.Close();
        if (isHigh) menu.Open(fillHalfTheScreen);
        else menu.Open({&tank}, false);
        RunFrames(1);
        const Rect seen = Seen();
        // The tap is measured from the panel as it stands now, so it lies inside at first and only
        // a move can pass the test. A height of 0.1 is near the bottom, 0.9 near the top.
        const Vector2 tap(seen.centre().x, seen.y + height * seen.height);
        menu.KeepClearOf(tap);
        RunFrames(1);
        EXPECT_FALSE(Seen().Contains(tap)) << height;
    }
}

TEST_F(PartPanelTest, IsThereAgainAfterARestartUnlessItsFileIsBroken) {
    const FilePath file = StorageRoots::GetSettingsFolder().GetFile("PartMenuPosition.json");
    Part& tank = rocket.AddTank(9);
    rocket.Finish();
    // Plays a restart: writes the text as the file, reads it into new settings, takes over their
    // place and opens the panel again. Returns the upper left corner of the panel.
    const auto placeAfterStart = [&](const std::string& text) {
        file.WriteText(text);
        // Starts from the defaults, so whatever cannot be read from the file leaves the default
        // place and not the one from before.
        PartMenuSettings read;
        JsonWrapper::TryPopulate(file, read);
        PartMenuSettings::GetInstance().worldPosition = read.worldPosition.Value();
        menu.Close();
        menu.Open({&tank}, false);
        RunFrames(1);
        return Vector2(Seen().x, Seen().top());
    };
    const Vector2 first = placeAfterStart("{}");
    Touch({Seen().centre().x, Seen().top() - 30});
    Touch({1200, 600});
    Lift();
    const Vector2 moved(Seen().x, Seen().top());
    EXPECT_GT(glm::length(moved - first), 100);
    // The end of the drag has written the file. It has to be read here, because each
    // placeAfterStart below overwrites it.
    const std::string kept = file.ReadText();
    // Three ways to be broken: no valid JSON, a text that is no position, and a position whose
    // numbers are not finite. Each has to lead to the place that an empty file gives.
    for (const char* broken : {"{broken", R"({"worldPosition":"left"})", R"({"worldPosition":"nan,nan"})"})
        EXPECT_LT(glm::length(placeAfterStart(broken) - first), 0.01) << broken;
    EXPECT_LT(glm::length(placeAfterStart(kept) - moved), 0.01) << kept;
}
