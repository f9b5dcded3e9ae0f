/*
 * Follows the bones of an astronaut while control of them passes between animation and physics,
 * and checks that people thrown about end up on their feet. The first test compares the way of
 * each bone in a step with the speed it had. The second takes a limp one through the load states
 * and back. The third leaves the throwing and judging to Falls and expects an empty list of those
 * who don't stand.
 */
#include <gmock/gmock.h>

#include "engine/physics/Ragdoll.h"
#include "tests/game/ships/astronauts/Falls.h"

using AstronautFalls = SavesTest;

// Whoever moves his bones: what changes hands goes on as fast as it was.
TEST_F(AstronautFalls, NoBoneJumps) {
    Outside world;
    Astronaut_EVA& astronaut = world.PutOnGround(3);
    const auto& bones = astronaut.ragdoll->bones;
    std::vector<Double3> places(bones.size());
    std::vector<double> speeds(bones.size());  // metres a step
    const auto look = [&](int step) {
        const bool isLimp = astronaut.State().ragdollState == RagdollState::Ragdoll;
        for (std::size_t i = 0; i < bones.size(); ++i) {
            const Double3 place = bones[i]->transform.position();
            const double way = (place - std::exchange(places[i], place)).magnitude();
            const RigidBody& body = *astronaut.ragdoll->bodies[i];
            const double speed = isLimp ? body.VelocityAt(place).magnitude() * Clock::stepLength : way;
            // The way of this step may be explained by the speed before it or, if he is limp, by
            // the speed after it, so a bone that is stopped or struck doesn't count as jumping.
            // exchange keeps the new speed for the next step.
            const double explained = std::max(isLimp ? speed : 0, std::exchange(speeds[i], speed));
            // The first look has no earlier place and the second no valid earlier speed, so both
            // only fill the arrays.
            if (step < 2) continue;
            EXPECT_LT(way, explained + (isLimp ? 0.02 : 0.05)) << bones[i]->name << " in step " << step;
        }
    };
    astronaut.SetVelocity({3, 0, 6});
    bool hasFallen = false;
    for (int step = 0; step < 500; ++step) {
        Frame::Run(Clock::stepLength);
        look(step);
        // Without this a throw that never made him fall would pass the test.
        hasFallen |= !astronaut.hasControl;
    }
    EXPECT_TRUE(hasFallen);
    EXPECT_TRUE(astronaut.hasControl);
}

TEST_F(AstronautFalls, OutOfSightHeLiesAsHeLay) {
    Outside world;
    Astronaut_EVA& astronaut = world.PutOnGround(2);
    astronaut.SetVelocity({5, 2, 3});
    astronaut.EnterRagdoll();
    world.Fly(0.6);
    const auto headFromHips = [&] {
        const auto& bones = astronaut.skeleton->bones;
        return bones[3]->transform.position() - bones[0]->transform.position();
    };
    const Double3 place = astronaut.Position(), head = headFromHips();
    // All three switches happen without a step in between, so nothing but the switching itself can
    // move him or change his pose.
    for (const auto state :
         {PhysicsLoadState::Unloaded, PhysicsLoadState::Loaded_Rails, PhysicsLoadState::Loaded_Physics})
        astronaut.physics->SwitchState(state);
    EXPECT_LT((astronaut.Position() - place).magnitude(), 0.05);
    EXPECT_LT((headFromHips() - head).magnitude(), 0.01);
    EXPECT_TRUE(world.FlyUntil([&] { return astronaut.hasControl.Value(); }, 12));
}

TEST_F(AstronautFalls, EverybodyGetsUpAgain) {
    EXPECT_THAT(Falls(1).Run(), testing::IsEmpty());
    EXPECT_THAT(Falls(2, 1.62).Run(), testing::IsEmpty());  // on the Moon
}
