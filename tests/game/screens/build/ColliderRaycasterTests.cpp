/*
 * Sends one ray past two balls and into a third, and checks that only the near misses are
 * reported, the closest first, with the gap, its direction and the place on the ray.
 */
#include "game/screens/build/placing/ColliderRaycaster.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "tests/engine/TestScene.h"

TEST_F(SceneTest, ARaySaysHowCloselyItPasses) {
    Physics::Start();
    const auto ball = [&](const Double3& place) -> Collider* {
        SceneObject& object = scene.Add("ball");
        object.transform.SetPosition(place);
        return &object.Add<SphereCollider>([](SphereCollider& made) { made.radius = 1; });
    };
    // The ray runs along z. The ball at x 1.3 with radius 1 leaves a gap of 0.3, and its normal
    // points back to the ray, towards -x. The one at y 1.5 leaves 0.5 and comes second although it
    // was handed in first; the ray passes it near z 8.
    const auto hits = ColliderRaycaster::Raycast({{0, 0, -10}, Double3::forward},
                                                 {ball({0, 1.5, 8}), ball({1.3, 0, 0}), ball({0, 0, 30})});
    ASSERT_EQ(hits.size(), 2u);  // it runs right into the third
    EXPECT_NEAR(hits[0].distance, 0.3, 0.05);
    EXPECT_NEAR(hits[0].normal.x, -1, 0.05);
    EXPECT_NEAR(hits[1].rayPoint.z, 8, 0.8);
    Physics::Stop();
}
