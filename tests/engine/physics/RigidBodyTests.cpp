#include "engine/physics/RigidBody.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "tests/engine/TestScene.h"

namespace {
class RigidBodyTest : public SceneTest {
protected:
    RigidBodyTest() { Physics::Start(); }
    RigidBody& AddBox(const Double3& place, const Double3& size) {
        SceneObject& object = scene.Add("box");
        object.transform.SetPosition(place);
        object.Add<BoxCollider>([&](BoxCollider& made) { made.size = size; });
        return object.Add<RigidBody>();
    }
};
}

TEST_F(RigidBodyTest, FallsOnGround) {
    SceneObject& ground = scene.Add("ground");
    ground.transform.SetPosition({0, -0.5, 0});
    ground.Add<BoxCollider>([](BoxCollider& made) { made.size = {100, 1, 100}; });
    RigidBody& box = AddBox({0, 2, 0}, {1, 1, 1});
    for (int i = 0; i < 500; ++i) {
        box.AddForce({0, -9.8, 0}, ForceMode::Acceleration);
        Frame::Run(0.02);
    }
    EXPECT_NEAR(box.transform().position().y, 0.5, 0.01);
    EXPECT_LT(box.velocity().magnitude(), 1e-3);
}
