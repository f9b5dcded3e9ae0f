/*
 * Drives a rover on four wheels under a chosen gravity and slope, and checks that it climbs,
 * steers, stays upright and stands still when it should. The constructor builds the rig, sets it
 * on the ground and lets it settle before a test takes over. Drive then sets the controls, runs
 * the world and notes the greatest lean. That maximum is kept from one call to the next, so a
 * check at the end covers the whole ride.
 */
#include <gtest/gtest.h>

#include "engine/math/Motion.h"
#include "tests/game/ships/parts/GearRig.h"

namespace {
// A plate with two wheels on its front edge and two on its back, and a cabin on top. It drives to the right.
struct Rover : GearWorld {
    // The extra load is added after the plate and before the cabin and wheels, so it is in place
    // when Begin starts the world.
    Rover(double gravity, double slope, const std::function<void(Rig&)>& load = {}) : GearWorld(gravity, slope) {
        rig.AddPart("Plate", {}, 0);
        if (load) load(rig);
        rig.AddPart("Lander_Cabin", {0, 0.125, 0}, 90);
        for (const int side : {-1, 1})
            for (const int end : {-1, 1}) {
                Part& part = rig.AddPart("Wheel", {0.9 * end, 0.06, 1.25 * side}, -90 * side);
                WheelModule& wheel = *part.GetModule<WheelModule>();
                // Wheels on opposite sides are turned opposite ways. Those whose forward axis
                // points to -x get their motor reversed, so that all four drive the rover the same
                // way.
                wheel.inverseMotor = part.transform().forward().x < 0;
                // The back wheels steer against the front ones, which makes the bend tighter.
                wheel.inverseSteer = end < 0;
            }
        // Measured straight up, a clearance of 0.5 from a slope is longer by 1/cos: at 15 degrees
        // about 0.518.
        Begin({0, 0.5 / std::cos(slope * degrees), 0}, slope);
        Run(3);
    }
    void Drive(double steering, double drive, double seconds) {
        rocket().rotation->rover = {steering, drive};
        Run(seconds, [&] { steepest = std::max(steepest, AngleBetween(body().up(), Double3::up)); });
    }
    Transform& body() { return rocket().rb->transform(); }
    double steepest = 0;
};
}

TEST(Rover, ClimbsASlopeAndStandsThere) {
    Rover rover(9.8, 15);
    rover.Drive(0, 1, 4);
    rover.Drive(1, 1, 2);  // slantwise
    EXPECT_GT(rover.body().position().x, 5);
    rover.Drive(0, 0, 5);
    const Double3 place = rover.body().position(), heading = rover.body().right();
    rover.Drive(0, 0, 10);
    EXPECT_LT((rover.body().position() - place).magnitude(), 0.001);
    EXPECT_LT(AngleBetween(rover.body().right(), heading), 0.01);
}

TEST(Rover, DrivesAFigureOfEightWithoutTurningOver) {
    for (const double gravity : {9.8, 1.62}) {
        SCOPED_TRACE(gravity);
        Rover rover(gravity, 0);
        const auto heading = [&] { return std::atan2(rover.body().right().z, rover.body().right().x) / degrees; };
        rover.Drive(0, 1, 3);
        const double first = heading();
        rover.Drive(1, 1, 2);
        // DeltaAngle takes the short way round, so the check still holds when the heading passes
        // from 180 to -180. A turn to the right counts as negative.
        EXPECT_LT(DeltaAngle(first, heading()), -15) << "to the right";
        const double second = heading();
        rover.Drive(-1, 1, 4);
        EXPECT_GT(DeltaAngle(second, heading()), 15) << "to the left";
        EXPECT_LT(rover.steepest, 8);
    }
}

// With a load high above its wheels
TEST(Rover, ATallOneSlidesInABendAndStaysUp) {
    Rover rover(9.8, 0, [](GearWorld::Rig& rig) { rig.AddPart("Plate", {0, 3.5, 0}, 0).mass = 8; });
    // Goes in bits of one second, 8 straight, 4 to the right and 4 to the left, so that the ride
    // can end early once the lean reaches 30. Such a ride then fails the limit of 15.
    for (int second = 0; second < 16 && rover.steepest < 30; ++second)
        rover.Drive(second < 8 ? 0 : second < 12 ? 1 : -1, 1, 1);
    EXPECT_LT(rover.steepest, 15);
}

// Wheels and port push the plate to and fro, and friction has to hold what they do together.
TEST(Rover, RestsOnANoseThatIsTooLow) {
    Rover rover(9.8, 0, [](GearWorld::Rig& rig) {
        rig.AddPart("Docking_Port", {1.1, -0.2, 0}, 0).transform().SetLocalRotation(FromEuler({180, 0, 0}));
    });
    rover.Drive(0, 0, 10);
    const Double3 place = rover.body().position();
    rover.Drive(0, 0, 10);
    EXPECT_LT((rover.body().position() - place).magnitude(), 0.001);
}
