/*
 * Drops a tank on legs onto a floor and prints how it comes to rest. Lander builds the whole scene
 * from one Landing, down to the speed of the fall. Explore goes through a grid of landings and
 * prints those that end badly, while Trace prints every step of a single one. Neither holds an
 * expectation: the output is there to be read.
 */
#include <gtest/gtest.h>

#include "engine/frame/Frame.h"
#include "game/parts/heat/HeatManager.h"
#include "tests/game/parts/GearRig.h"

namespace {
struct Landing {
    int legs;
    float mass;  // tonnes
    double gravity, slope, speed;
};

struct Lander {
    explicit Lander(const Landing& landing) {
        scene.Add("parts").Add<PartsLoader>().LoadAllPartsNow();
        GearRig::AddFloor(scene, landing.slope);
        TestRocket rig(scene);
        GearRig::AddPart(rig, "Short_Tank", {}, 0).mass = landing.mass;
        for (int i = 0; i < landing.legs; ++i) {
            // Spreads the legs evenly: four stand at 0, 90, 180 and 270 degrees.
            const double turn = 360.0 * i / landing.legs;
            // On a circle of 1.25 around the tank. The part turns by the negative angle because a
            // turn about the vertical runs against the angle from x to z; so each leg has the same
            // side facing outwards.
            Part& part = GearRig::AddPart(
                rig, "Small_Leg", {1.25 * std::cos(turn * degrees), 0.6, 1.25 * std::sin(turn * degrees)}, -turn);
            LandingLegModule& leg = *part.GetModule<LandingLegModule>();
            leg.animationTime = 1.5f, leg.animationSpeed = 1;
            leg.Initialize();
            leg.suspension->SetValues({"1", "1"});
        }
        rocket = rig.rocket;
        rocket->heatManager = rig.object.Add<HeatManager>();
        rocket->UpdateCenterOfMass();
        // Starts higher on a slope, to keep the uphill legs out of the floor: 1.05 on level
        // ground, 1.05 + 2.3 * tan(8) = 1.37 at eight degrees.
        rig.object.transform.SetPosition({0, 1.05 + 2.3 * std::tan(landing.slope * degrees), 0});
        rocket->rb->SetVelocity({0, -landing.speed, 0});
        GearRig& driver = rig.object.Add<GearRig>();
        driver.rocket = rocket;
        driver.gravity = landing.gravity;
    }
    void Run(double seconds) {
        for (double time = 0; time < seconds; time += 0.02) Frame::Run(0.02);
    }

    // Comes before the scene, so that physics is running when the first collider is made.
    struct Fresh {
        Fresh() { Frame::Reset(), Physics::Start(); }
        ~Fresh() { Frame::Reset(), Physics::Stop(); }
    } fresh;
    Scene& scene = Scenes::New("Test");
    Ref<Rocket> rocket;
};
}

TEST(Legs, Explore) {
    // 2 * 6 * 4 * 2 * 2 = 192 landings, each of 350 steps or seven seconds of game time.
    for (const double gravity : {9.8, 1.62})
        for (const int legs : {3, 4, 6, 8, 12, 16})
            for (const float mass : {0.5f, 3.f, 10.f, 50.f})
                for (const double slope : {0.0, 8.0})
                    for (const double speed : {1.0, 4.0}) {
                        const Landing one{legs, mass, gravity, slope, speed};
                        Lander lander(one);
                        Rocket& rocket = *lander.rocket;
                        // Printed and flushed before the run, so if one landing hangs or crashes,
                        // the last line names it.
                        if (getenv("EACH"))
                            std::printf("legs %d mass %4.1f g %.2f slope %.0f speed %.0f\n", legs, mass, gravity, slope,
                                        speed),
                                std::fflush(stdout);
                        double highest = 0;
                        // Six seconds to settle. The greatest upward speed in them shows how hard
                        // it bounced.
                        for (int i = 0; i < 300; ++i) {
                            Frame::Run(0.02);
                            highest = std::max(highest, rocket.rb->velocity().y);
                        }
                        const Double3 at = rocket.rb->transform().position();
                        double worst = 0;
                        // One more second, in which a lander at rest should hardly move; the
                        // fastest moment counts.
                        for (int i = 0; i < 50; ++i) {
                            Frame::Run(0.02);
                            worst = std::max(worst, rocket.rb->velocity().magnitude());
                        }
                        const double lean = AngleBetween(rocket.rb->transform().up(), Double3::up);
                        // Reported when it still moves faster than 1 mm/s, leans more than 12
                        // degrees or sits too low. On the slope of eight degrees, that leaves four
                        // for uneven legs.
                        if (worst > 0.001 || lean > 12 || at.y < 0.2)
                            std::printf(
                                "legs %d mass %4.1f g %.2f slope %.0f speed %.0f: %.5f m/s, lean %.1f, height %.2f, up "
                                "%.2f\n",
                                legs, mass, gravity, slope, speed, worst, lean, at.y, highest);
                    }
}

TEST(Legs, Trace) {
    // Four legs, three tonnes, level ground, one metre per second.
    Lander lander({4, 3, 9.8, 0, 1});
    Rocket& rocket = *lander.rocket;
    // 60 steps are 1.2 s: the touchdown and the first swing of the springs.
    for (int i = 0; i < 60; ++i) {
        Frame::Run(0.02);
        std::fflush(stdout);
        std::printf("%d y %.3f v %.3f w %.3f mass %.2f", i, rocket.rb->transform().position().y,
                    rocket.rb->velocity().y, rocket.rb->angularVelocity().magnitude(), rocket.rb->mass());
        // For each foot, 1 while it touches something, then how far its spring is pressed.
        for (SuspensionModule* foot : rocket.GetModules<SuspensionModule>())
            std::printf(" | %d %.3f", foot->GetContact() != nullptr, foot->springCompression);
        std::printf("\n");
        std::fflush(stdout);
    }
}
