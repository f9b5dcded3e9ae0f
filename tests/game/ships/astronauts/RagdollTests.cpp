/*
 * Lets a ragdoll fall on a slab from four different pushes and checks that it comes to rest above
 * the ground with its limbs as long as before. The fixture applies gravity and damping step by
 * step, while the test switches between animator and ragdoll around each fall.
 */
#include "engine/physics/Ragdoll.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "tests/game/ships/astronauts/TestFigure.h"

class RagdollTest : public FigureTest {
protected:
    void Fall(double seconds, double linear, double angular) {
        for (double time = 0; time < seconds; time += Clock::stepLength) {
            // Given as an acceleration, so heavy and light limbs fall alike; it has to be added
            // again before each step.
            for (const auto& body : ragdoll.bodies) body->AddForce({0, -9.8, 0}, ForceMode::Acceleration);
            ragdoll.Damp({}, linear, angular);
            Frame::Run(Clock::stepLength);
        }
    }
    Ragdoll& ragdoll = *model.object().Get<Ragdoll>();
};

TEST_F(RagdollTest, LiesStillAfterAFallAndKeepsItsLimbs) {
    SceneObject& slab = scene.Add("slab");
    slab.Add<BoxCollider>([](BoxCollider& box) { box.size = {50, 1, 50}; });
    slab.transform.SetPosition({0, -0.5, 0});
    const auto armLength = [&] { return (PlaceOf("foreArmRight") - PlaceOf("upperArmRight")).magnitude(); };
    const double arm = armLength();
    const Double3 pushes[] = {{0, 0, 6}, {5, 2, 0}, {0, 4, -8}, {0, -10, 1}};
    for (const Double3& push : pushes) {
        SCOPED_TRACE(testing::Message() << push.x << " " << push.y << " " << push.z);
        // The animator lets go before the ragdoll takes over, and the end of the loop reverses
        // this, so each push starts from an animated pose.
        moves.ToggleAnimator(false);
        model.object().transform.SetPosition({0, 1, 0});
        ragdoll.SetOn(true);
        const Double3 before = PlaceOf("head");
        // No time passes in this frame, so a moved head could only come from the switch itself.
        Frame::Run(0);
        EXPECT_NEAR((PlaceOf("head") - before).magnitude(), 0, 1e-6) << "it begins where the bones are";
        for (const auto& body : ragdoll.bodies) body->SetVelocity(push);
        Fall(1, 0.02, 0.3);
        Fall(3, 0.7, 0.6);
        for (const auto& body : ragdoll.bodies) {
            EXPECT_LT(body->velocity().magnitude(), 0.5);
            EXPECT_GT(body->transform().position().y, 0);
        }
        EXPECT_LT(PlaceOf("hips").y, 0.5);
        EXPECT_NEAR(armLength(), arm, 1e-6);
        ragdoll.SetOn(false);
        moves.ToggleAnimator(true);
        RunFrames(1);
    }
}
