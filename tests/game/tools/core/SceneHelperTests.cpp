/*
 * Checks helpers for placing, copying and layering scene objects, for progress over time, and for
 * reusing items. The scene tests build small object trees and compare points with a tolerance
 * where rotations or scales bring rounding. The progress test steps the clock by hand, so its
 * frames have exact lengths. The pool test needs no scene and counts how often the factory runs.
 */
#include "engine/canvas/Canvas.h"
#include "game/tools/core/ItemPool.h"
#include "game/tools/core/scene/CoroutineUtility.h"
#include "game/tools/core/scene/HierarchyUtility.h"
#include "game/tools/core/scene/TransformUtility.h"
#include "tests/engine/TestScene.h"

namespace {
using SceneHelperTest = SceneTest;
}

TEST_F(SceneHelperTest, ElementsLieWithOnePointAtAPointOfTheirParent) {
    SceneObject& panel = Canvas::New(scene).object().AddChild("panel");
    RectTransform& outer = panel.Add<RectTransform>();
    outer.SetSize({400, 200});
    outer.SetPivot({0, 0});
    RectTransform& stick = panel.AddChild("stick").Add<RectTransform>();
    stick.SetSize({100, 60});
    stick.SetPivot({0.2f, 0.7f});

    // Its lower right corner 10 left of and 20 above the middle of the panel
    TransformUtility::SetPositionByPivots(stick, {-10, 20}, {1, 0}, {0.5f, 0.5f});
    // Reading the offset back with the same pivots has to undo the setting, although the stick's
    // own pivot (0.2, 0.7) is neither of the two points.
    EXPECT_EQ(TransformUtility::GetPositionByPivots(stick, {1, 0}, {0.5f, 0.5f}), Vector2(-10, 20));
    const Double3 corner = TransformUtility::GetWorldPointInRect(stick, {1, 0});
    const Double3 middle = TransformUtility::GetWorldPointInRect(outer, {0.5f, 0.5f});
    // The world offset goes back into the panel's space first, because the canvas above may scale
    // it and {-10, 20} is meant in panel units.
    EXPECT_LT(Double3::Distance(panel.transform.VectorToLocal(corner - middle), {-10, 20, 0}), 1e-4);
}

TEST_F(SceneHelperTest, PosesGoThroughMatrices) {
    SceneObject& part = scene.Add("part");
    part.transform.SetLocalPose({1, 2, 3}, FromEuler({10, 200, 30}));
    // Uneven scales show whether the matrix carries scale along its own axes; a swapped axis would
    // move the point (1, 1, 1).
    part.transform.SetLocalScale({1, 2, 3});
    SceneObject& copy = scene.Add("copy");
    HierarchyUtility::ApplyMatrix(copy.transform, part.transform.localToWorld());
    EXPECT_LT(Double3::Distance(copy.transform.PointToWorld({1, 1, 1}), part.transform.PointToWorld({1, 1, 1})), 1e-9);
}

TEST_F(SceneHelperTest, LayersChangeForWholeTreesButNotForKeptObjects) {
    SceneObject& root = scene.Add("root");
    root.layer = 3;
    SceneObject& child = root.AddChild("child");
    // Layer 3 is the one to keep. The root has it and stays, but the walk still goes on to its
    // child.
    HierarchyUtility::SetLayerRecursivelyExcept(root, 5, 3);
    EXPECT_EQ(root.layer, 3);
    EXPECT_EQ(child.layer, 5);
}

TEST_F(SceneHelperTest, ProgressEndsAtExactlyOne) {
    std::vector<float> game, real;
    Tasks::Start(CoroutineUtility::Lerp(0.25f, [&](float progress) { game.push_back(progress); }));
    Tasks::Start(CoroutineUtility::LerpRealtime(0.25f, [&](float progress) { real.push_back(progress); }));
    RunFrames(1, 0.125);
    // With the game clock stopped only the realtime run goes on. Steps of 0.125 in 0.25 seconds
    // give 0, 0.5 and 1, and the spare frame must add no fourth report.
    Clock::timeScale = 0;
    RunFrames(3, 0.125);
    EXPECT_EQ(real, (std::vector<float>{0, 0.5f, 1}));
    Clock::timeScale = 1;
    RunFrames(2, 0.125);
    EXPECT_EQ(game.front(), 0);
    EXPECT_EQ(game.back(), 1);
}

TEST(ItemPool, GivesTheSameItemsAgainInTheSameOrder) {
    int made = 0;
    ItemPool<int> pool([&] { return ++made; }, [](int& item) { item *= 10; });
    pool.GetNext(), pool.GetNext(), pool.GetNext();
    pool.Reset();
    EXPECT_EQ(pool.GetNext(), 10);
    EXPECT_EQ(pool.GetNext(), 20);
    pool.Reset();
    // Reset runs the callback only on items handed out since the last Reset. All three became 10,
    // 20 and 30 the first time, then two were taken again, so the third stays at 30.
    EXPECT_EQ(pool.AllItems(), (std::vector{100, 200, 30}));
    EXPECT_EQ(made, 3);
}
