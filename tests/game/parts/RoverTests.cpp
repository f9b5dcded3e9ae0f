/*
 * Drives a four-wheeled rover over a floor and prints its path for a person to read; nothing is
 * asserted. Building a Rover starts physics, loads the parts, puts them together and places the
 * rocket over the floor. Drive then sets the controls and steps the frames, and each call goes on
 * from where the last one ended. Every mix of gravity and slope gets a new Rover.
 */
#include <gtest/gtest.h>

#include "engine/frame/Frame.h"
#include "game/parts/heat/HeatManager.h"
#include "tests/game/parts/GearRig.h"

namespace {
// A plate with two wheels on its front edge and two on its back, and a cabin on top. It drives to the right.
struct Rover {
    explicit Rover(double gravity, double slope) {
        scene.Add("parts").Add<PartsLoader>().LoadAllPartsNow();
        GearRig::AddFloor(scene, slope);
        TestRocket rig(scene);
        GearRig::AddPart(rig, "Plate", {}, 0);
        GearRig::AddPart(rig, "Lander_Cabin", {0, 0.125, 0}, 90);
        for (const int side : {-1, 1})
            for (const int end : {-1, 1}) {
                Part& part = GearRig::AddPart(rig, "Wheel", {0.9 * end, 0.06, 1.25 * side}, -90 * side);
                WheelModule& wheel = *part.GetModule<WheelModule>();
                // The wheels of the two sides are turned opposite ways, so those that face
                // backwards get their motor reversed to push the same way as the rest.
                wheel.inverseMotor = part.transform().forward().x < 0;
                wheel.inverseSteer = end < 0;
            }
        rocket = rig.rocket;
        rocket->heatManager = rig.object.Add<HeatManager>();
        rocket->rotation = rig.object.Add<RocketControl>();
        rocket->UpdateCenterOfMass();
        // Dividing by the cosine keeps the distance at right angles to a slope through the origin
        // at 0.5: at 15 degrees the height is 0.518.
        rig.object.transform.SetPose({0, 0.5 / std::cos(slope * degrees), 0}, FromEuler({0, 0, slope}));
        GearRig& driver = rig.object.Add<GearRig>();
        driver.rocket = rocket;
        driver.gravity = gravity;
    }
    void Drive(double steering, double drive, double seconds, bool trace = false) {
        rocket->rotation->rover = {steering, drive};
        // The 0.001 keeps rounding in the summed time from adding a step, so 5 seconds are 250
        // steps.
        for (double time = 0; time < seconds - 0.001; time += 0.02) {
            Frame::Run(0.02);
            // Rounds the time to a step number and prints every 25th, which is twice a second.
            if (!trace || int(time * 50 + 0.5) % 25) continue;
            const Transform& at = rocket->rb->transform();
            std::printf("%5.2f at %7.3f %7.3f %7.3f v %.4f lean %.1f heading %.1f loads", time, at.position().x,
                        at.position().y, at.position().z, rocket->rb->velocity().magnitude(),
                        AngleBetween(at.up(), Double3::up), std::atan2(at.right().z, at.right().x) / degrees);
            for (WheelModule* wheel : rocket->GetModules<WheelModule>()) std::printf(" %.2f", wheel->rollingSpeed());
            std::printf("\n");
        }
    }

    // Declared before the scene, so that the reset and the start of physics come before the scene
    // is made.
    struct Fresh {
        Fresh() { Frame::Reset(), Physics::Start(); }
        ~Fresh() { Frame::Reset(), Physics::Stop(); }
    } fresh;
    Scene& scene = Scenes::New("Test");
    Ref<Rocket> rocket;
};
}

TEST(Rover, Explore) {
    for (const double gravity : {9.8, 1.62})
        for (const double slope : {0.0, 15.0}) {
            std::printf("== gravity %.2f slope %.0f\n", gravity, slope);
            Rover rover(gravity, slope);
            rover.Drive(0, 0, 5, true);
            rover.Drive(0, 1, 6, true);
            std::printf("turn\n");
            rover.Drive(1, 1, 6, true);
            std::printf("let go\n");
            rover.Drive(0, 0, 6, true);
            std::printf("back\n");
            rover.Drive(0, -1, 3, true);
        }
}
