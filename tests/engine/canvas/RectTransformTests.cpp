/*
 * Checks how canvas units become pixels on screens of several shapes, and where rectangles lie
 * after a resize, a change of parent or a turn. WorldRect is in pixels from the lower left corner
 * of the screen, while sizes, margins and anchored positions are in units; the two agree only at a
 * scale of 1. ShowOn resizes, reads the input and lays out, in that order, since each step needs
 * the one before.
 */
#include "engine/canvas/Canvas.h"

#include "engine/input/ScriptedInput.h"
#include "tests/engine/TestScene.h"

namespace {
class RectTransformTest : public SceneTest {
protected:
    RectTransformTest() { ShowOn(1800, 900); }
    void ShowOn(int width, int height) {
        script.Resize(width, height);
        Input::Read();
        Canvas::LayOut();
    }
    RectTransform& Add(RectTransform& parent, Vector2 size = {100, 40}) {
        RectTransform& rect = parent.object().AddChild("").Add<RectTransform>();
        rect.SetSize(size);
        return rect;
    }
    static void ExpectRect(const Rect& rect, Rect wanted) {
        EXPECT_NEAR(rect.x, wanted.x, 1e-3);
        EXPECT_NEAR(rect.y, wanted.y, 1e-3);
        EXPECT_NEAR(rect.width, wanted.width, 1e-3);
        EXPECT_NEAR(rect.height, wanted.height, 1e-3);
    }

    ScriptedInput script;
    Canvas& canvas = Canvas::New(scene);
    RectTransform& root = canvas.rect();
};

TEST_F(RectTransformTest, CanvasMeasures1800UnitsAlongTheLongerSide) {
    // 2400 pixels for 1800 units make 4 / 3 pixels a unit, so 1080 pixels are 810 units. An
    // interface scale of 1.2 lowers the reference to 1800 / 1.2 = 1500 units, which makes each of
    // them larger.
    const struct {
        int width, height;
        float interfaceScale;
        Vector2 size;
    } cases[] = {{2400, 1080, 1, {1800, 810}}, {1080, 1920, 1, {1012.5f, 1800}}, {1920, 1080, 1.2f, {1500, 843.75f}}};
    for (const auto& [width, height, interfaceScale, size] : cases) {
        SCOPED_TRACE(width);
        canvas.referenceResolution = 1800 / interfaceScale;
        ShowOn(width, height);
        EXPECT_NEAR(root.width(), size.x, 1e-3);
        EXPECT_NEAR(root.height(), size.y, 1e-3);
        ExpectRect(root.WorldRect(), {0, 0, float(width), float(height)});
    }
}

TEST_F(RectTransformTest, CanvasKeepsItsLeastSizeOnScreensOfAnyShapeUntilUnitsWouldBeTooSmall) {
    canvas.referenceResolution = 2560;
    canvas.leastSize = {1440, 1440};
    canvas.leastScale = 0.5f;
    // The scale is the smallest of longer side / 2560, width / 1440 and height / 1440, but at
    // least 0.5. 3440 x 1440 would get 1.34 from its length and is held at 1440 / 1440 = 1; 800 x
    // 600 would get 0.31 and is raised to 0.5.
    const struct {
        int width, height;
        float scale;
    } cases[] = {
        {1920, 1080, 0.75f}, {1080, 1920, 0.75f}, {3440, 1440, 1}, {1500, 1440, 1500 / 2560.0f}, {800, 600, 0.5f}};
    for (const auto& [width, height, scale] : cases) {
        SCOPED_TRACE(width);
        script.Resize(width, height);
        Input::Read();
        EXPECT_FLOAT_EQ(canvas.scale(), scale);
    }
}

TEST_F(RectTransformTest, StaysPinnedToItsCornerAndKeepsItsMargins) {
    RectTransform& key = Add(root);
    key.Pin({1, 1}, {20, 30}, {96, 50});
    RectTransform& sheet = Add(root);
    // Margins go left, bottom, right, top: 1800 - 10 - 30 = 1760 wide and 900 - 20 - 40 = 840
    // high.
    sheet.Fill(10, 20, 30, 40);
    ExpectRect(key.WorldRect(), {1800 - 20 - 96, 900 - 30 - 50, 96, 50});
    ExpectRect(sheet.WorldRect(), {10, 20, 1760, 840});
    ShowOn(3600, 1200);  // 2 pixels a unit, 1800 x 600 units
    ExpectRect(key.WorldRect(), {3600 - 40 - 192, 1200 - 60 - 100, 192, 100});
    ExpectRect(sheet.WorldRect(), {20, 40, 3520, 1080});
}

TEST_F(RectTransformTest, MeasuresPositionsFromAnchorsAndFromTheParentsPivot) {
    RectTransform& panel = Add(root, {200, 100});
    panel.SetPivot({0, 1});
    RectTransform& child = Add(panel, {50, 20});
    child.SetAnchors({0.5f, 0}, {0.5f, 0});  // the middle of the lower edge: 100 right, 100 below the panel's pivot
    child.SetAnchoredPosition({7, 9});
    EXPECT_EQ(child.localPosition(), Vector2(107, -91));
    // Measured from the child's own pivot, here its middle.
    EXPECT_EQ(child.rect(), (Rect{-25, -10, 50, 20}));
    panel.SetSize({300, 100});
    // The middle of the lower edge went from 100 to 150, and the child follows with its 7
    // unchanged.
    EXPECT_EQ(child.localPosition(), Vector2(157, -91));
    EXPECT_EQ(child.anchoredPosition(), Vector2(7, 9));
}

TEST_F(RectTransformTest, KeepsItsPlaceOnScreenOrInItsParentWhenItMoves) {
    RectTransform& list = Add(root, {400, 400});
    RectTransform& holder = Add(root, {100, 100});
    holder.SetAnchoredPosition({-300, 50});
    RectTransform& row = Add(list);
    row.Pin({0, 1}, {10, 10}, {380, 90});
    const Rect seen = row.WorldRect();
    row.object().SetParent(&holder.object());
    ExpectRect(row.WorldRect(), seen);
    row.object().SetParent(&list.object(), Keep::WorldPose);
    // Back in the list it has its first numbers again; y is negative because 10 inwards from the
    // upper edge is down.
    EXPECT_EQ(row.anchoredPosition(), Vector2(10, -10));

    SceneObject& copy = row.object().Copy(&holder.object());
    // A copy keeps its numbers instead of its place on screen, so it hangs from the holder's upper
    // left corner at (550, 550).
    EXPECT_EQ(copy.Get<RectTransform>()->anchoredPosition(), Vector2(10, -10));
    ExpectRect(copy.Get<RectTransform>()->WorldRect(), {900 - 300 - 50 + 10, 450 + 50 + 50 - 10 - 90, 380, 90});
}

TEST_F(RectTransformTest, FindsPointsInTurnedAndScaledRectangles) {
    RectTransform& bar = Add(root, {200, 20});
    bar.transform().SetLocalRotation(AngleAxis(90, Double3::forward));
    // Turned upright, the bar reaches 100 up and down but only 10 to each side.
    EXPECT_TRUE(bar.Contains({900, 450 + 95}));
    EXPECT_FALSE(bar.Contains({900 + 95, 450}));
    bar.transform().SetLocalScale({0, 0, 0});  // a popup that has not grown yet
    // A scale of zero cannot be inverted, so even the centre has to count as outside.
    EXPECT_FALSE(bar.Contains({900, 450}));
}
}
