/*
 * Hangs a shin below a fixed thigh by a joint and turns it steadily against the joint's limits.
 * The angle at which it stops must be the limit, and the shin's origin must stay at the pivot
 * meanwhile. Each case builds both bodies and takes them away again.
 */
#include "engine/physics/BodyJoint.h"

#include "tests/engine/physics/TestBodies.h"

using BodyJointTest = BodiesTest;

TEST_F(BodyJointTest, TurnsWithinItsLimits) {
    const struct {
        const char* name;
        Double3 lowest, highest, push;  // rad/s
        double angle;                   // at which it stops, about x
    } cases[] = {
        {"a knee bends back", {0, 0, 0}, {130, 0, 0}, {5, 0, 0}, 130},
        {"but not forward", {0, 0, 0}, {130, 0, 0}, {-5, 0, 0}, 0},
        {"an elbow the other way", {-100, 0, 0}, {0, 0, 0}, {-5, 0, 0}, -100},
    };
    for (const auto& [name, lowest, highest, push, angle] : cases) {
        SCOPED_TRACE(name);
        RigidBody& thigh = AddBody({0, 10, 0}, {0.1, 0.4, 0.1});
        thigh.SetKinematic(true);
        SceneObject& shin = scene.Add("shin");
        shin.transform.SetPosition({0, 9.8, 0});
        AddBox(shin, {0.1, 0.4, 0.1}, {0, -0.25, 0});
        RigidBody& body = shin.Add<RigidBody>();
        shin.Add<BodyJoint>([&, &lowest = lowest, &highest = highest](BodyJoint& knee) {
            knee.connectedBody = thigh;
            // Counted from the middle of the thigh: 10 - 0.2 = 9.8, just where the shin has its
            // origin.
            knee.place = {0, -0.2, 0};
            knee.lowest = lowest;
            knee.highest = highest;
        });
        // Unstopped, 5 rad/s for a second would turn the shin by 286 degrees, far beyond either
        // limit.
        for (int i = 0; i < 50; ++i) {
            body.SetAngularVelocity(push);
            Frame::Run(Clock::stepLength);
        }
        const Double3 down = shin.transform.rotation() * -Double3::up;
        EXPECT_NEAR(std::atan2(-down.z, -down.y) / degrees, angle, 8);
        EXPECT_NEAR((shin.transform.position() - Double3(0, 9.8, 0)).magnitude(), 0, 0.02);
        thigh.object().DestroyNow();  // the joint goes with it
        Frame::Run(Clock::stepLength);
        shin.DestroyNow();
    }
}
