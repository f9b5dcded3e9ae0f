// Small parts of parts, one promise each
#include <gtest/gtest.h>

#include "game/ships/parts/gear/CoverCheck.h"
#include "game/ships/parts/gear/LandingLegSuspension.h"
#include "game/ships/parts/mechanisms/AnimationModule.h"
#include "game/ships/parts/shapes/meshes/LatheMesh.h"
#include "tests/game/ships/parts/GearRig.h"

TEST(AnimationModule, MovesAtAnEvenPaceAndComesBackWhereItWas) {
    GearWorld world(0, 0);
    SceneObject& door = world.scene.Add("door");
    AnimationModule& animation = door.Add<AnimationModule>([&](AnimationModule& made) {
        made.animationDuration = 2;
        made.animationDatas.push_back({.transform = door, .rotationAngle = 90});
    });
    // Brings the door to its start position, which the end of the next frame reports as the first
    // completion.
    animation.Initialize();
    int ends = 0;
    animation.onAnimationComplete.Add([&] { ++ends; });
    Frame::Run(0.02);
    animation.targetTime = 1;
    // 50 steps of 0.02 are one second, half of the duration of 2, so the door stands at 45 of its
    // 90 degrees.
    for (int i = 0; i < 50; ++i) Frame::Run(0.02);
    EXPECT_NEAR(ToEuler(door.transform.rotation()).y, 45, 1);
    // One step more than the second half needs, so that rounding in the sum of the steps cannot
    // leave the door short of its end.
    for (int i = 0; i < 51; ++i) Frame::Run(0.02);
    EXPECT_NEAR(ToEuler(door.transform.rotation()).y, 90, 1e-3);
    EXPECT_EQ(ends, 2) << "once at the start, once now";
    // Loaded values take effect without a frame in between, and a text that is no number does not
    // prevent it.
    animation.SetValues({"0", "x"});
    EXPECT_NEAR(ToEuler(door.transform.rotation()).y, 0, 1e-3);
}

TEST(LatheMesh, IsAClosedBody) {
    GearWorld world(0, 0);
    LatheMesh& lathe = world.scene.Add("lathe").Add<LatheMesh>();
    lathe.points = {{1, 0}, {1, 2}};
    const MeshData cylinder = lathe.GenerateMesh();
    // Two rings of 12 points and a centre point for each end: 26 in all.
    EXPECT_EQ(cylinder.positions.size(), 2 * 12 + 2u);
    // Each of the 12 sides has two triangles in the wall and one in each end, which makes 144
    // indices.
    EXPECT_EQ(cylinder.subMeshes[0].size(), 3 * 4 * 12u);
    lathe.BuildCollider();
    // The sphere reaches in to z = 0.9. The flat sides of a 12-sided body of radius 1 are about
    // 0.97 from its axis, so it touches whichever way they face.
    EXPECT_TRUE(Physics::SphereTouches({0, 1, 1.4}, 0.5));
}

TEST(CoverCheck, SeesItsOwnRocketOnly) {
    GearWorld world(0, 0);
    Part& tank = world.rig.AddPart("Short_Tank", {0, 20, 0}, 0);
    CoverCheck& check = tank.object().Add<CoverCheck>();
    check.rocket = world.rocket();
    check.rayStart = {0, 1.1f, 0};
    EXPECT_FALSE(check.IsCovered());
    world.rig.AddPart("Short_Tank", {0, 21.5, 0}, 0);
    EXPECT_TRUE(check.IsCovered());
    // Starts the ray just above the ground: -15.6 times 1.25 is 19.5 below the tank, which is at
    // 20, and so at a height of 0.5.
    check.rayStart = {0, -20 / 1.25f + 0.4f, 0}, check.rayDirection = {0, -1, 0};
    EXPECT_FALSE(check.IsCovered()) << "that is the ground";
}

TEST(LandingLegSuspension, HoldsABodyOffTheGround) {
    GearWorld world(9.8, 0);
    Part& tank = world.rig.AddPart("Short_Tank", {}, 0);
    tank.mass = 2;
    SceneObject &low = world.rig.object.AddChild("low"), &high = world.rig.object.AddChild("high");
    // The distance from high to low is the length of the unloaded leg, here 1.
    low.transform.SetLocalPosition({0, -1, 0});
    world.rig.object.Add<LandingLegSuspension>([&](LandingLegSuspension& leg) {
        leg.rocket = world.rocket();
        leg.moving = world.rig.object.AddChild("foot");
        leg.idlePosition = low, leg.maxPosition = leg.rayStart = leg.forcePoint = high;
        leg.minDot = 0.5f;
        leg.springConstant = 50, leg.damperConstant = 400;
    });
    world.Begin({0, 0.9, 0}, 0);
    world.rocket().rb->SetTurning(false);  // it is a single leg
    world.Run(4);
    // The spring gives way until it carries the weight: 2 * 9.8 / 50 = 0.392, so the body rests at
    // about 0.61.
    EXPECT_NEAR(world.rocket().rb->transform().position().y, 1 - 2 * 9.8 / 50, 0.05);
    EXPECT_LT(world.rocket().rb->velocity().magnitude(), 0.01);
}
