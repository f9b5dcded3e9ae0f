/*
 * Builds small trees of panels, runs a layout and compares the places of elements with sums done
 * by hand. Places are taken from the parent's upper left corner downwards, so they do not depend
 * on where the parent itself ends up. Changed settings show in the places only after the next
 * Canvas::LayOut, so each check of a place follows one.
 */
#include "engine/canvas/Layout.h"

#include <array>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/TextElement.h"
#include "engine/input/ScriptedInput.h"
#include "tests/engine/TestScene.h"

namespace {
class LayoutTest : public SceneTest {
protected:
    LayoutTest() {
        script.Resize(1800, 900);
        Input::Read();
    }
    RectTransform& Add(RectTransform& parent, Vector2 size = {100, 40}) {
        RectTransform& rect = parent.object().AddChild("").Add<RectTransform>();
        rect.SetSize(size);
        return rect;
    }
    // From the upper left corner of the parent: left, top, width, height
    static std::vector<float> PlaceOf(const RectTransform& rect) {
        // World y grows upwards, so the distance from the top is the parent's top less the
        // element's own.
        const Rect own = rect.WorldRect(), frame = rect.parent()->WorldRect();
        return {own.x - frame.x, frame.top() - own.top(), own.width, own.height};
    }
    static void ExpectPlace(const RectTransform& rect, const std::vector<float>& wanted) {
        const auto place = PlaceOf(rect);
        for (int i = 0; i < 4; ++i) EXPECT_NEAR(place[i], wanted[i], 1e-3) << "number " << i;
    }

    ScriptedInput script;
    RectTransform& root = Canvas::New(scene).rect();
};

TEST_F(LayoutTest, NestedPanelsGrowWithTheirContentAtOnce) {
    RectTransform& panel = Add(root);
    Column& column = panel.object().Add<Column>();
    // Left, bottom, right, top: the title starts 12 below the upper edge.
    column.padding = {20, 10, 20, 12};
    column.spacing = {0, 8};
    panel.object().Add<FitToContent>();
    RectTransform& title = Add(panel, {180, 50});
    RectTransform& line = Add(panel);
    Row& row = line.object().Add<Row>();
    row.spacing = {12, 0};
    RectTransform& left = Add(line, {96, 96});
    RectTransform& right = Add(line, {150, 60});

    Canvas::LayOut();
    ExpectPlace(title, {20, 12, 180, 50});
    // Lies under the title at 12 + 50 + 8 = 70. Its size comes from its own children, and the
    // panel has to know it within the same layout.
    ExpectPlace(line, {20, 70, 96 + 12 + 150, 96});
    ExpectPlace(right, {108, 0, 150, 60});
    EXPECT_EQ(panel.size(), Vector2(20 + 258 + 20, 12 + 50 + 8 + 96 + 10));

    column.padding.left = 65;
    // A hidden child takes no room and leaves no gap, so the row shrinks from 258 to 150 and the
    // title with its 180 becomes the widest.
    left.object().SetActive(false);
    Canvas::LayOut();
    ExpectPlace(line, {65, 70, 150, 60});
    ExpectPlace(right, {0, 0, 150, 60});
    EXPECT_EQ(panel.size(), Vector2(65 + 180 + 20, 12 + 50 + 8 + 60 + 10));

    const auto moves = [&] {
        return std::array{panel.transform().version(), title.transform().version(), line.transform().version(),
                          right.transform().version()};
    };
    // A layout that finds nothing to change must leave the transforms untouched, or their versions
    // would rise.
    const auto before = moves();
    Canvas::LayOut();
    EXPECT_EQ(moves(), before);
}

TEST_F(LayoutTest, RowSharesSpareRoomAndAlignsWhatIsLeft) {
    RectTransform& bar = Add(root, {500, 100});
    Row& row = bar.object().Add<Row>();
    RectTransform& name = Add(bar, {100, 30});
    RectTransform& value = Add(bar, {60, 30});
    RectTransform& hint = Add(bar, {40, 40});
    hint.object().Add<LayoutItem>().ignored = true;
    // To the right and half way up: 500 - 100 - 60 = 340 stays free before the first child and
    // (100 - 30) / 2 = 35 above it. The ignored hint keeps to the middle of the bar.
    row.childAlignment = {1, 0.5f};
    Canvas::LayOut();
    ExpectPlace(name, {340, 35, 100, 30});
    ExpectPlace(value, {440, 35, 60, 30});
    ExpectPlace(hint, {230, 30, 40, 40});

    name.object().Add<LayoutItem>().stretch = 1;
    value.object().Add<LayoutItem>().width = 80;
    row.stretchHeight = true;
    Canvas::LayOut();
    // The item's width of 80 replaces the 60 set before, and the one stretching child takes the
    // rest, 500 - 80 = 420.
    ExpectPlace(name, {0, 0, 420, 100});
    ExpectPlace(value, {420, 0, 80, 100});
}

TEST_F(LayoutTest, GridKeepsItsColumns) {
    RectTransform& menu = Add(root, {430, 300});
    Grid& grid = menu.object().Add<Grid>();
    grid.columns = 4;
    grid.cellSize = {96, 90};
    grid.spacing = {10, 6};
    std::vector<RectTransform*> keys;
    for (int i = 0; i < 7; ++i) keys.push_back(&Add(menu));
    Canvas::LayOut();
    ExpectPlace(*keys[3], {318, 0, 96, 90});
    // The third key of the second row: 2 * (96 + 10) = 212 across and 90 + 6 = 96 down.
    ExpectPlace(*keys[6], {212, 96, 96, 90});
    // Now the cells share the menu's width, (430 - 3 * 10) / 4 = 100, instead of using the 96 of
    // cellSize.
    grid.stretchWidth = true;
    Canvas::LayOut();
    ExpectPlace(*keys[6], {220, 96, 100, 90});
    menu.object().Add<FitToContent>();
    grid.stretchWidth = false;
    Canvas::LayOut();
    EXPECT_EQ(menu.size(), Vector2(4 * 96 + 3 * 10, 2 * 90 + 6));
}

// 35 high text in a font whose lines are 1.2 of its size
TEST_F(LayoutTest, TextsGrowHighWhereTheyAreNarrow) {
    const float line = 35 * 1.2f;
    RectTransform& card = Add(root, {300, 10});
    card.object().Add<Column>().padding = {20, 20, 20, 20};
    // Only the height follows the content. The width stays 300 and leaves 300 - 2 * 20 = 260 for
    // the text, which needs two lines there.
    card.object().Add<FitToContent>().width = false;
    TextElement& hint = Add(card).object().Add<TextElement>();
    hint.wrap = true;
    hint.text = "Press to fire the next stage";
    Canvas::LayOut();
    ExpectPlace(hint.rect(), {20, 20, 260, 2 * line});
    EXPECT_NEAR(card.height(), 2 * line + 40, 0.01f);
    hint.text = "Press";
    // Must answer for the new text at once, before any layout.
    EXPECT_NEAR(hint.PreferredHeight(260), line, 0.01f);
    Canvas::LayOut();
    EXPECT_NEAR(card.height(), line + 40, 0.01f);
}
}
