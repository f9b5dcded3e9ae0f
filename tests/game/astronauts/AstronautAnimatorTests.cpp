/*
 * Drives an astronaut's animator with made-up states and looks at where the bones end up or which
 * animation state follows. The tests write speed, height and ground contact into the state, call
 * RunUpdate to let the animator react, and run frames so that the model moves. Bone places are
 * then compared from frame to frame, which finds sliding feet and sudden jumps. Flag planting runs
 * as a routine of its own and reports through an event.
 */
#include "game/astronauts/animation/AstronautAnimator.h"

#include <random>

#include "game/astronauts/animation/AnimationReceiver.h"
#include "tests/game/astronauts/TestFigure.h"

using AstronautAnimatorTest = FigureTest;

// Where heel and ball of a boot touch the ground, from its ankle
constexpr Double3 solePoints[] = {{0, -0.1, -0.06}, {0, -0.1, 0.14}};

TEST_F(AstronautAnimatorTest, FeetThatBearDontSlide) {
    const struct {
        const char* name;
        double gravity;
    } worlds[] = {{"Earth", 1}, {"Mars", 0.38}, {"Moon", 0.165}};
    for (const auto& [name, gravity] : worlds) {
        SCOPED_TRACE(name);
        const double speed = AstronautDesign::Get().walkSpeed.At(float(gravity)), frame = 1 / 120.0;
        moves.SetGravity(float(gravity));
        moves.state.isGrounded = true;
        moves.state.walkSpeed = float(speed);
        moves.PlayIdleWalk(0);
        Double3 before[4];
        double worst = 0, bearing = 0;
        for (int i = 0; i < 600; ++i) {
            moves.RunUpdate();
            RunFrames(1, frame);
            int point = 0;
            for (const char* foot : {"footRight", "footLeft"})
                for (const Double3& sole : solePoints) {
                    const Transform& bone = AstronautFigure::FindBone(model, foot)->transform;
                    const Double3 place = bone.PointToWorld(sole);
                    // Stores the new place and returns the one from the frame before. Two feet
                    // with two points each fill the four places in the same order every frame.
                    const Double3 last = std::exchange(before[point++], place);
                    // The first second is left out while the walk settles. A point counts only if
                    // it was within 5 mm of the ground in both frames.
                    if (i < 120 || place.y > 0.005 || last.y > 0.005) continue;
                    // The figure walks on the spot, so a foot that bears must move back as fast as
                    // the astronaut would go forward. At a speed of 1 it moves by -1/120 in a
                    // frame, and the drift is 0.
                    const double drift = (place.z - last.z) / frame + speed;
                    worst = std::max(worst, std::abs(drift));
                    ++bearing;
                }
        }
        // Without points that bear, worst would stay 0 and the next check would prove nothing.
        EXPECT_GT(bearing, 50);
        EXPECT_LT(worst, 0.15);
    }
}

// Whatever changes, between two frames no bone goes farther than its speed explains, and 2 cm.
TEST_F(AstronautAnimatorTest, NoBoneJumps) {
    std::minstd_rand random(7);
    const auto between = [&](double low, double high) { return std::uniform_real_distribution(low, high)(random); };
    const char* const bones[] = {"hips", "head", "handRight", "handLeft", "footRight", "footLeft"};
    std::map<std::string, Double3> places, ways;
    moves.SetGravity(1);
    moves.PlayIdleWalk(0);
    RunFrames(2);
    for (int i = 0; i < 6000; ++i) {
        // A new random state every 20 frames often cuts into movements that are still blending.
        if (i % 20 == 0) {
            moves.state.walkSpeed = float(between(0, 3));
            moves.state.verticalVelocity = float(between(-8, 3));
            moves.state.groundHeight = float(between(0, 4));
            moves.state.isGrounded = between(0, 1) < 0.6;
            moves.state.isSwimming = between(0, 1) < 0.1;
            moves.state.jetpackMode = between(0, 1) < 0.3;
            // One draw decides: a tenth each for four animations, and in the other six tenths none
            // is started.
            const double deed = between(0, 1);
            if (deed < 0.1) moves.PlayJump();
            else if (deed < 0.2) moves.PlayLanding();
            else if (deed < 0.3) moves.PlaySpaceFloating();
            else if (deed < 0.4) moves.PlayIdleWalk(0.2f);
        }
        moves.RunUpdate();
        RunFrames(1);
        for (const char* bone : bones) {
            const Double3 place = PlaceOf(bone), way = place - places[bone];
            // The first way is measured from the origin and says nothing, so comparing starts with
            // the third frame.
            if (i > 1) {
                // Compares this frame's way with the last one. A bone that moved 0.02 may now
                // differ from that by less than 0.05.
                ASSERT_LT((way - ways[bone]).magnitude(), 0.5 * ways[bone].magnitude() + 0.04)
                    << bone << ", frame " << i;
            }
            places[bone] = place, ways[bone] = way;
        }
    }
}

TEST_F(AstronautAnimatorTest, FallsWhenTheGroundIsGone) {
    using enum AstronautAnimator::AnimState;
    // Most cases have a neighbour that differs in little: a jump rising at 1 goes on, one at 5.1
    // counts as thrown and falls; a hop goes on at walking speed 1 but falls at 0.1 or 2.6 above
    // the ground.
    const struct {
        const char* name;
        AstronautAnimator::AnimState before;
        float walkSpeed, rise, height;
        AstronautAnimator::AnimState after;
    } cases[] = {
        {"over an edge", Grounded, 1, 0, 0.2f, Falling},        {"a jump that still rises", Jumping, 1, 1, 1, Jumping},
        {"a jump past its top", Jumping, 1, -0.1f, 1, Falling}, {"a jump thrown up", Jumping, 1, 5.1f, 1, Falling},
        {"a hop", JumpWalk, 1, -0.9f, 0.5f, JumpWalk},          {"a hop on the spot", JumpWalk, 0.1f, 0, 0.5f, Falling},
        {"a hop into a crater", JumpWalk, 1, 0, 2.6f, Falling}, {"in orbit", SpaceFloating, 9, -9, 99, SpaceFloating},
    };
    for (const auto& [name, before, walkSpeed, rise, height, after] : cases) {
        SCOPED_TRACE(name);
        moves.PlayIdleWalk(0);
        moves.animationState = before;
        // Replaces the whole state, so nothing set for the case before remains.
        moves.state = {.walkSpeed = walkSpeed, .verticalVelocity = rise, .groundHeight = height};
        moves.RunUpdate();
        EXPECT_EQ(moves.animationState, after);
    }
}

TEST_F(AstronautAnimatorTest, PlantsAFlagWhereItWillStand) {
    Double3 foot;
    int released = 0;
    model.object().Get<AnimationReceiver>()->OnReleaseFlag.Add([&] {
        // Noted at the moment of release, because the flag in the hand is hidden again by the time
        // the test looks.
        foot = moves.flagAnimationObject->transform.position();
        ++released;
    });
    moves.state.isGrounded = true;
    moves.PlayIdleWalk(0);
    Routine planting = moves.Start(moves.PlayPlantFlagIE());
    // After 100 frames the planting is still under way and the flag shows; 200 more are enough to
    // finish it.
    RunFrames(100);
    EXPECT_TRUE(moves.flagAnimationObject->IsActive());
    RunFrames(200);
    EXPECT_EQ(released, 1);
    EXPECT_NEAR((foot - Double3(-0.017, 0, 0.699)).magnitude(), 0, 0.02);
    EXPECT_FALSE(moves.flagAnimationObject->IsActive());
    EXPECT_FALSE(planting.IsRunning());
    EXPECT_FALSE(moves.state.isPlantingFlag);
}
