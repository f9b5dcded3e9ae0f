// Rockets and rovers as players build them, by pointer: do they fly, do they drive?
#include "game/ships/parts/engines/BoosterModule.h"
#include "tests/game/screens/build/TestBay.h"
#include "tests/game/ships/TestWorld.h"

namespace {
// Without "on" it is the first part, set down at a fixed place. {"Small_Leg", "Short_Tank",
// nullptr, 4, 0.3} means four legs around the tank, 0.3 above its foot.
struct Step {
    const char *part, *on = nullptr, *point = nullptr;  // no point: its side
    int copies = 1;
    double height = 0, aside = 0;  // there: above its foot, and so far to the right, in its radius
};
using Steps = std::vector<Step>;

// The first list comes by value, so the shared ones below stay as they are when something is added
// to them.
Steps operator+(Steps first, const Steps& then) {
    first.insert(first.end(), then.begin(), then.end());
    return first;
}

const Steps oneStage = {{"Capsule"}, {"Medium_Tank", "Capsule", "N:1"}, {"Main_Engine", "Medium_Tank", "N:1"}},
            fromBelow = {{"Main_Engine"}, {"Medium_Tank", "Main_Engine", "N:0"}, {"Capsule", "Medium_Tank", "N:0"}},
            withProbe = {{"Probe_Core"}, {"Medium_Tank", "Probe_Core", "N:1"}, {"Main_Engine", "Medium_Tank", "N:1"}},
            lowerStage = {{"Medium_Tank", "Interstage", "N:1"}, {"Main_Engine", "Medium_Tank", "N:1"}};
// The lower stage hangs on an Interstage, so the steps before it must end with one. The lists it
// is made of have to stand above it, as they are set up in the order in which they are written.
const Steps twoStages = Steps{{"Capsule"},
                              {"Separator", "Capsule", "N:1"},
                              {"Short_Tank", "Separator", "N:1"},
                              {"Vacuum_Engine", "Short_Tank", "N:1"},
                              {"Interstage", "Vacuum_Engine", "N:1"}} +
                        lowerStage;
const Steps lander = Steps{{"Lander_Cabin"},
                           {"Short_Tank", "Lander_Cabin", "N:1"},
                           {"Lander_Engine", "Short_Tank", "N:1"},
                           {"Small_Leg", "Short_Tank", nullptr, 4, 0.3},
                           {"Interstage", "Lander_Engine", "N:1"}} +
                     lowerStage;
const Steps liquidBoosters = {{"Side_Separator", "Medium_Tank", nullptr, 2, 1.25},
                              {"Short_Tank", "Side_Separator", nullptr, 2},
                              {"Main_Engine", "Short_Tank", "N:1", 2}};
const Steps roverUnderLander = {{"Capsule"},
                                {"Medium_Tank", "Capsule", "N:1"},
                                {"Plate", "Medium_Tank", "N:1"},
                                {"Lander_Engine", "Plate", "N:2", 4},
                                {"Separator", "Plate", "N:1"},
                                {"Probe_Core", "Separator", "N:1"}};

// A ring of separators and as many boosters on them. Two calls with aside -0.7 and 0.7 put two
// rings next to each other on the same tank.
Steps Boosters(int copies, double aside = 0, const char* on = "Medium_Tank", double height = 1.25) {
    return {{"Side_Separator", on, nullptr, copies, height, aside}, {"Booster", "Side_Separator", nullptr, copies}};
}

// The one that carries nothing yet, if there are several
const Part& Target(const TestBay& bay, const std::string& name) {
    // The first of that name is taken, then replaced by any later one without children. When the
    // second Side_Separator has just been placed and the first has its booster, the next booster
    // goes to the second. There must be at least one of that name, as the result is used
    // unchecked.
    const Part* found = nullptr;
    for (const BuildNode* node : bay.builder().build_Holder.nodes())
        if (node->part->object().name == name && (!found || node->children.empty())) found = node->part;
    return *found;
}

void Build(TestBay& bay, const Steps& steps) {
    for (const auto& [name, on, point, copies, height, aside] : steps) {
        // Set for every step, so that the copies of one do not carry over to the next.
        bay.symmetry().SetConfiguration(SymmetryMode::Radial, copies, false);
        if (!on) bay.Pull(name, {900, 500});
        else if (point) bay.Attach(name, on, point);
        else {
            // Sideways as the camera sees it, not as the part is turned. With aside 0.7 that is
            // 0.875 from the axis, still on the tank of radius 1.25 but round its side.
            const Double3 right = bay.manager().camera().cam->transform().right() * (1.25 * aside);
            bay.Pull(name, bay.OnScreen(Target(bay, on).transform().PointToWorld({0, height, 0}) + right));
        }
        bay.Run(0.3);  // the camera follows
    }
}
}

TEST_F(BuildTest, WhatAPlayerBuildsLiftsOffAndDropsItsBoosters) {
    // Only solid boosters are counted. Side tanks with a Main_Engine therefore stand at 0, as do
    // boosters without separators, which have nothing to let them go.
    const struct {
        const char* name;
        Steps steps;
        std::size_t dropped;  // boosters, by the second press
    } rockets[] = {
        {"two boosters", oneStage + Boosters(2), 2},
        {"built from below", fromBelow + Boosters(2), 2},
        {"two stages", twoStages + Boosters(2), 2},
        {"a lander on top", lander + Boosters(2), 2},
        {"a probe", withProbe + Boosters(2), 2},
        {"four boosters", oneStage + Boosters(4), 4},
        {"two rings on one tank", oneStage + Boosters(2, -0.7) + Boosters(2, 0.7), 4},
        {"boosters on boosters", oneStage + Boosters(2) + Boosters(2, 0, "Booster"), 4},
        {"boosters one by one", oneStage + Boosters(1, -0.9) + Boosters(1, 0.9), 2},
        {"boosters without separators", oneStage + Steps{{"Booster", "Medium_Tank", nullptr, 2, 1.25}}, 0},
        {"boosters on the upper stage", twoStages + Boosters(2, 0, "Short_Tank", 0.6), 2},
        {"a lander without boosters", lander, 0},
        {"tanks with engines at the sides", oneStage + liquidBoosters, 0},
        {"a load on the nose", oneStage + Steps{{"Separator", "Capsule", "N:0"}, {"RCS_Tank", "Separator", "N:0"}}, 0},
        {"a rover under a lander", roverUnderLander, 0},
    };
    for (const auto& [name, steps, dropped] : rockets) {
        SCOPED_TRACE(name);
        // Kept outside the block, because the bay has to be gone before the world for the flight
        // is set up.
        BuildSave build;
        {
            TestBay bay;
            Build(bay, steps);
            build = BuildInBay::Create({});
        }
        TestWorld world;
        Rocket& rocket = world.Launch(build);
        world.Fly(3);  // until it rests
        // Throttle first: the engines are to have full thrust from the moment the first press
        // lights them.
        rocket.throttle.throttlePercent = 1;
        // Measured once the rocket rests, so that settling on the pad does not count as a climb.
        const double before = rocket.location->Height();
        rocket.staging->TriggerStage();
        // It has to gain 50 before the limit of 15 is up; a rocket too heavy for its engines stays
        // below that.
        EXPECT_TRUE(world.FlyUntil([&] { return rocket.location->Height() > before + 50; }, 15));
        // Counted before the second press, so the difference is what that press alone removed.
        // Boosters lost earlier would be missing from it and show up as too few.
        const std::size_t boosters = rocket.GetModules<BoosterModule>().size();
        rocket.staging->TriggerStage();
        EXPECT_EQ(boosters - rocket.GetModules<BoosterModule>().size(), dropped);
    }
}

TEST_F(BuildTest, ARoverOnFourWheelsStandsStillUntilItIsDriven) {
    BuildSave build;
    {
        TestBay bay;
        Build(bay, {{"Probe_Core"}, {"Short_Tank", "Probe_Core", "N:1"}, {"Wheel", "Short_Tank", nullptr, 4, 0.1}});
        build = BuildInBay::Create({});
    }
    // The probe, the tank and four wheels. If a wheel had not found the tank, the test would go on
    // with another vehicle.
    ASSERT_EQ(build.parts.size(), 6u);
    TestWorld world;
    Rocket& rover = world.Launch(build);
    world.Fly(4);  // until it rests
    // Both distances are measured from here: hardly any while nobody drives, and a clear one
    // afterwards.
    const Double3 start = rover.location->pos;
    world.Fly(5);
    EXPECT_LT((rover.location->pos - start).magnitude(), 0.05);
    // Only now does the rover get a driver and input, so the movement that follows comes from
    // driving it.
    PlayerController::SetPlayer(&rover);
    rover.rotation->control_Mode = Control_Mode::Rover;
    rover.rotation->inputAxis_Rover.y = 1;
    world.Fly(4);
    EXPECT_GT((rover.location->pos - start).magnitude(), 3);
}
