/*
 * Samples a clip on a small scene at times out of order, so each pose has to follow from the time
 * alone.
 */
#include "engine/animation/Clip.h"

#include "engine/math/Rotation.h"
#include "tests/engine/TestScene.h"

namespace {
using ClipTest = SceneTest;

TEST_F(ClipTest, ShowsAnyMomentAtOnce) {
    SceneObject& capsule = scene.Add("Capsule");
    SceneObject& door = capsule.AddChild("door");
    Clip clip;
    clip.rotations = {{"door", {{0, {0, 0, 0}}, {2, {0, 90, 0}}}}};
    // No child is called missing, so that track moves nothing, yet its key at 4 sets the length.
    clip.positions = {{"", {{1, {1, 0, 0}}, {3, {5, 0, 0}}}}, {"missing", {{4, {}}}}};
    EXPECT_EQ(clip.length(), 4);
    // At 2 the place is half way from 1 to 5; outside the keys the nearest one holds.
    const struct { double time, angle, place; } cases[] = {{2, 90, 3}, {0, 0, 1}, {1, 45, 1}, {100, 90, 5}};
    for (const auto& [time, angle, place] : cases) {
        clip.Sample(capsule, time);
        EXPECT_NEAR(AngleBetween(NoRotation(), door.transform.localRotation()), angle, 1e-6);
        EXPECT_NEAR(capsule.transform.localPosition().x, place, 1e-9);
    }
}
}
