/*
 * Drives the animator on a test figure and checks that the bones move smoothly and that its states
 * fit the ground and the speed. The first two tests write into moves.state, let RunUpdate choose
 * the animation and look at bones or state. The last two run the routine that plants a flag, once
 * to its end and once broken off early.
 */
#include "game/ships/astronauts/animation/AstronautAnimator.h"

#include <algorithm>
#include <map>
#include <random>

#include "game/ships/astronauts/animation/AnimationReceiver.h"
#include "tests/game/ships/astronauts/TestFigure.h"

using AstronautAnimatorTest = FigureTest;

// Whatever changes, no bone goes 2 cm farther in one frame than its speed before or after explains. Jumping up, feet
// get half as fast again within a frame.
TEST_F(AstronautAnimatorTest, NoBoneJumps) {
    // The fixed seed repeats the same changes in each run, so a failure comes back at the same
    // frame.
    std::minstd_rand random(7);
    const auto between = [&](double low, double high) { return std::uniform_real_distribution(low, high)(random); };
    const char* const bones[] = {"hips", "head", "handRight", "handLeft", "footRight", "footLeft"};
    std::map<std::string, std::vector<Double3>> places;
    double rise = 0, walk = 0;  // m/s, to which he gets by and by
    moves.SetGravity(1);
    moves.PlayIdleWalk(0);
    RunFrames(2);
    for (int i = 0; i < 6000; ++i) {
        // Every 20 frames, a third of a second, he gets a new mix of conditions, whether or not
        // they fit together. In about four cases out of ten an action is started as well.
        if (i % 20 == 0) {
            walk = between(0, 3);
            rise = between(-8, 3);
            moves.state.groundHeight = float(between(0, 4));
            moves.state.isGrounded = between(0, 1) < 0.6;
            moves.state.isSwimming = between(0, 1) < 0.1;
            moves.state.jetpackMode = between(0, 1) < 0.3;
            const double deed = between(0, 1);
            if (deed < 0.1) moves.PlayJump();
            else if (deed < 0.2) moves.PlayLanding();
            else if (deed < 0.3) moves.PlaySpaceFloating();
            else if (deed < 0.4) moves.PlayIdleWalk(0.2f);
        }
        // Speeds approach their goals in small steps, at most 9.8 / 60 = 0.163 m/s a frame here,
        // as gravity would change them. A sudden change of speed would be a jump of the input and
        // not of the animation.
        moves.state.verticalVelocity = float(MoveTowards(moves.state.verticalVelocity, rise, 9.8 / 60));
        moves.state.walkSpeed = float(MoveTowards(moves.state.walkSpeed, walk, 0.1));
        moves.RunUpdate();
        RunFrames(1);
        for (const char* bone : bones) places[bone].push_back(PlaceOf(bone));
    }
    for (const auto& [bone, at] : places)
        for (std::size_t i = 2; i + 1 < at.size(); ++i) {
            const auto way = [&](std::size_t frame) { return (at[frame] - at[frame - 1]).magnitude(); };
            // If a bone goes 4 cm in the frame before and 6 cm in the one after, it may go 1.5 * 6
            // + 2 = 11 cm in this one. The loop leaves out both ends because way(i - 1) needs
            // frame i - 2, and way(i + 1) the next one.
            ASSERT_LT(way(i), 1.5 * std::max(way(i - 1), way(i + 1)) + 0.02) << bone << ", frame " << i;
        }
}

TEST_F(AstronautAnimatorTest, FallsWhenTheGroundIsGone) {
    using enum AstronautAnimator::AnimState;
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
        // Replaces the whole state, so fields not named here, isGrounded among them, return to
        // their defaults and nothing is left from the case before.
        moves.state = {.walkSpeed = walkSpeed, .verticalVelocity = rise, .groundHeight = height};
        moves.RunUpdate();
        EXPECT_EQ(moves.animationState, after);
    }
}

TEST_F(AstronautAnimatorTest, PlantsAFlagWhereItWillStand) {
    Double3 foot;
    int released = 0;
    model.object().Get<AnimationReceiver>()->OnReleaseFlag.Add([&] {
        // The place is taken at the moment of release, since by the end of the routine the flag in
        // his hand is hidden again.
        foot = moves.flagAnimationObject->transform.position();
        ++released;
    });
    moves.state.isGrounded = true;
    moves.PlayIdleWalk(0);
    Routine planting = moves.Start(moves.PlayPlantFlagIE());
    RunFrames(100);
    EXPECT_TRUE(moves.flagAnimationObject->IsActive());
    RunFrames(200);
    EXPECT_EQ(released, 1);
    EXPECT_NEAR((foot - Double3(-0.017, 0, 0.699)).magnitude(), 0, 0.02);
    EXPECT_FALSE(moves.flagAnimationObject->IsActive());
    EXPECT_FALSE(planting.IsRunning());
    EXPECT_FALSE(moves.state.isPlantingFlag);
}

TEST_F(AstronautAnimatorTest, WhoIsKnockedOverBeforeTheFlagShowsHoldsNone) {
    moves.PlayIdleWalk(0);
    Routine planting = moves.Start(moves.PlayPlantFlagIE());
    RunFrames(5);
    planting.Stop();
    // Stopping the routine also skips whatever it would have done later. The frames after it show
    // that nothing else brings the flag out.
    RunFrames(60);
    EXPECT_FALSE(moves.flagAnimationObject->IsActive());
}
