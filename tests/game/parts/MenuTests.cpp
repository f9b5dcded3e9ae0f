/*
 * Checks the rows that engines and tanks put into a part menu. A module's Draw calls the menu's
 * Draw methods, which here append text to a list and keep the click handlers instead of showing
 * anything. A test compares the rows or calls a handler to press a button. What gets drawn depends
 * on the menu's type, so that is set before Draw.
 */
#include "game/flight/controls/PlayerController.h"
#include "game/parts/menu/PartMenu.h"
#include "tests/game/parts/TestRocket.h"

namespace {
// Writes down what a player reads.
class PaperMenu final : public PartMenu {
public:
    explicit PaperMenu(MenuType kind) { type = kind; }
    std::vector<std::string> rows;
    std::vector<std::function<void()>> clicks;

    void DrawDescription(const std::string& text) override { rows.push_back(text); }
    // The value is asked for at once, so a row keeps the text of the moment it was drawn.
    void DrawStat(const std::string& label, Text value, HelpType) override { rows.push_back(label + " " + value()); }
    void DrawSpace(int) override { rows.push_back("-"); }
    void DrawSlider(const Modules&, Slider slider) override {
        rows.push_back(slider.label + " <" + slider.text(slider.get()) + ">");
    }
    void DrawButton(const Modules&, Button button) override {
        rows.push_back("[" + button.text() + "]");
        clicks.push_back(button.onClick);
    }
    void DrawCheckbox(const Modules&, Checkbox checkbox) override {
        rows.push_back(checkbox.label + (checkbox.get() ? " x" : " o"));
    }
};

using Rows = std::vector<std::string>;
using PartMenuTest = SceneTest;
}

TEST_F(PartMenuTest, EnginesShowAndTakeWhatFitsThePlace) {
    TestRocket rocket(scene);
    EngineModule& engine = *rocket.AddEngine(38, 180).GetModule<EngineModule>();
    engine.throttleLimit = 0.5;
    // Consumption counts the throttle limit: 38 / 180 × 0.5 = 0.106, shown as 0.11, while thrust
    // stays at the full 38t.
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
    PlayerController::player = rocket.rocket;
    ResourceModule& a = *rocket.AddTank(9).GetModule<ResourceModule>();
    ResourceModule& b = *rocket.AddTank(9).GetModule<ResourceModule>();
    rocket.Finish();
    a.SetResourcePercent(0.5);
    // Clicks after drawing, so the returned rows show the label from before the press. The menu
    // must have at least one button.
    const auto press = [](ResourceModule& tank) {
        PaperMenu menu(PartMenu::World);
        tank.Draw({&tank}, menu);
        menu.clicks.back()();
        return menu.rows;
    };
    EXPECT_EQ(press(a), (Rows{"Liquid fuel: 4.50t (50%)", "-", "[Transfer fuel Out]"}));
    EXPECT_EQ(press(b).back(), "[Transfer fuel In]");
    // The presses so far chose a as the source and b as the target. This one ends the transfer, so
    // b offers Out again.
    EXPECT_EQ(press(a).back(), "[Stop fuel transfer]");
    EXPECT_EQ(press(b).back(), "[Transfer fuel Out]");
    EXPECT_EQ(press(b).back(), "[Cancel fuel transfer]");
}
