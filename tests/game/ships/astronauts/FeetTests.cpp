/*
 * Measures how far a foot slides while it bears the walker, under three gravities. Events of the
 * animation tell which foot has come down and when the push ends its turn. In between, each frame
 * compares the lowest point of the sole with the same point one frame later. The horizontal ways
 * add up and, divided by the time the foot bore, give a mean sliding speed.
 */
#include <algorithm>

#include "game/ships/astronauts/animation/AnimationReceiver.h"
#include "game/ships/astronauts/figure/AstronautFigure.h"
#include "game/space/planets/Planet.h"
#include "tests/game/ships/astronauts/Outside.h"

using FeetTest = SavesTest;

namespace {
// Points along it, from heel to toe
std::vector<Double3> Sole(const Transform& foot) {
    std::vector<Double3> points;
    // 15 points, 2 cm apart, from z = -0.09 to 0.19.
    for (int i = 0; i <= 14; ++i) points.push_back(foot.PointToWorld({0, -0.1, -0.09 + i * 0.02}));
    return points;
}
}

// From the step to the push that ends it, the part of the sole that touches the ground stays where it is.
TEST_F(FeetTest, BearWithoutSliding) {
    const struct {
        const char* name;
        double gravity;
    } worlds[] = {{"Earth", 1}, {"Mars", 0.38}, {"Moon", 0.165}};
    for (const auto& [name, gravity] : worlds) {
        SCOPED_TRACE(name);
        Outside world;
        world.earth().gravity = 9.8 * gravity;
        world.earth().mass = world.earth().gravity * world.earth().radius * world.earth().radius;
        Astronaut_EVA& astronaut = world.PutOnGround();
        astronaut.input.direction = {0, 0, 1};
        world.Fly(3);
        const Transform* foot = nullptr;  // that bears
        Double3 slid;
        double seconds = 0;
        int steps = 0;
        AnimationReceiver& receiver = *astronaut.animator->animationReceiver;
        receiver.OnLowGStep.Add([&](bool right) {
            foot = &AstronautFigure::FindBone(*astronaut.bodyModel, right ? "footRight" : "footLeft")->transform;
            ++steps;
        });
        receiver.OnLowGWalkForce.Add([&] { foot = nullptr; });
        const Double3 up = astronaut.rb->transform().up();
        for (int i = 0; i < 300; ++i) {
            // An event during Fly may change foot, so the one that bore before is kept. A frame in
            // which it changes is left out below.
            const Transform* bears = foot;
            const std::vector<Double3> before = bears ? Sole(*bears) : std::vector<Double3>();
            const auto lowest =
                std::ranges::min_element(before, {}, [&](const Double3& at) { return Double3::Dot(at, up); }) -
                before.begin();
            world.Fly(1 / 60.0);
            if (!bears || bears != foot) continue;
            const Double3 way = Sole(*bears)[std::size_t(lowest)] - before[std::size_t(lowest)];
            // Takes out the part along up, so rising and sinking don't count. Ways are added as
            // vectors: trembling to and fro cancels out, steady sliding doesn't.
            slid += way - up * Double3::Dot(way, up);
            seconds += 1 / 60.0;
        }
        // Makes sure that the events came at all; without steps nothing would be measured.
        EXPECT_GT(steps, 4);
        EXPECT_LT(slid.magnitude() / seconds, 0.15);
    }
}
