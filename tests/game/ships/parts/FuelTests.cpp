/*
 * Checks how fuel gets from tanks to engines and between tanks. The tests add parts to a
 * TestRocket, join them, and call Finish before they read or change the fuel. Burn or RunFlow then
 * moves the fuel step by step, and the checks compare what was burnt or moved with what was there.
 * Tanks of one kind that are joined form a group, which an engine draws on as a whole.
 */
#include "tests/game/ships/parts/TestRocket.h"

using FuelTest = SceneTest;

namespace {
// Runs the engines until all are off. Returns the push of all of them together, in tonnes-force times seconds.
double BurnOut(TestRocket& test) {
    for (EngineModule* engine : test.rocket.GetModules<EngineModule>()) engine->engineOn = true;
    double push = 0;
    // The limit ends the loop if an engine does not go off, so a mistake in the flow shows up as a
    // wrong push instead of a test that hangs.
    for (int step = 0; step < 1e6; ++step) {
        test.Burn();
        bool anyOn = false;
        for (const EngineModule* engine : test.rocket.GetModules<EngineModule>()) {
            anyOn |= engine->engineOn;
            // The push counts by the share of its full flow that the engine got: at 0.5 it adds
            // half its thrust for this step.
            if (engine->isOn) push += engine->thrust * engine->consumer->flowPercentage * Clock::stepLength;
            EXPECT_LE(engine->consumer->flowPercentage, 1);
        }
        if (!anyOn) break;
    }
    return push;
}
}

TEST_F(FuelTest, EveryDropGivesItsImpulse) {
    struct Layout {
        const char* name;
        std::function<void(TestRocket&)> build;
    };
    const Layout layouts[] = {
        {"tank and engine", [](TestRocket& rocket) { rocket.Join(rocket.AddTank(1.013f), rocket.AddEngine(10, 200)); }},
        {"engine between a full and a nearly empty group",
         [](TestRocket& rocket) {
             // The small group runs dry long before the full one. The thrust falls then, but the
             // remaining fuel must still give its whole impulse.
             Part& engine = rocket.AddEngine(10, 200);
             rocket.Join(rocket.AddTank(1), engine);
             rocket.Join(engine, rocket.AddTank(0.1f));
         }},
        {"two tanks on two engines, crosswise",
         [](TestRocket& rocket) {
             Part &one = rocket.AddTank(0.7f), &other = rocket.AddTank(0.4f);
             Part &strong = rocket.AddEngine(30, 200), &weak = rocket.AddEngine(2, 200);
             rocket.Join(one, strong), rocket.Join(one, weak), rocket.Join(other, strong);
         }},
        {"one group, reached through two of its tanks",
         [](TestRocket& rocket) {
             // The engine touches both tanks, but they are one group, which must not be counted
             // twice.
             Part &one = rocket.AddTank(1), &other = rocket.AddTank(2), &engine = rocket.AddEngine(50, 200);
             rocket.Join(one, other), rocket.Join(one, engine), rocket.Join(other, engine);
         }},
    };
    for (const Layout& layout : layouts) {
        SCOPED_TRACE(layout.name);
        TestRocket rocket(scene);
        layout.build(rocket);
        rocket.Finish();
        const double fuel = rocket.FuelLeft();
        // An engine gives 200 tonne-seconds for each tonne, so the first layout with 1.013 t has
        // to give 202.6, within about 0.0001.
        EXPECT_NEAR(BurnOut(rocket), fuel * 200, fuel * 1e-4);
        EXPECT_EQ(rocket.FuelLeft(), 0);
    }
}

TEST_F(FuelTest, OneEmptyGroupOfTwoLeavesHalfTheThrust) {
    TestRocket rocket(scene);
    Part &engine = rocket.AddEngine(10, 200), &empty = rocket.AddTank(5);
    rocket.Join(rocket.AddTank(5), engine);
    rocket.Join(empty, engine);
    rocket.Finish();
    // The engine expects half its flow from each of its two groups, so with this one empty 0.5 is
    // left, and the full tank does not make up for it.
    empty.GetModule<ResourceModule>()->SetResourcePercent(0);
    engine.GetModule<EngineModule>()->engineOn = true;
    for (int i = 0; i < 2; ++i) rocket.Burn();
    FlowModule* consumer = engine.GetModule<FlowModule>();
    EXPECT_DOUBLE_EQ(consumer->flowPercentage, 0.5);
    const auto gauges = rocket.fuel().GetResourcePercentages({consumer});
    ASSERT_EQ(gauges.size(), 2u);
    EXPECT_NEAR(gauges[0], 1, 1e-3);
    EXPECT_EQ(gauges[1], 0);
}

// A thruster tank on top of a fuel tank, as on nearly every upper stage.
TEST_F(FuelTest, TanksOfBothKindsServeSideBySide) {
    TestRocket rocket(scene);
    Part &thrusterTank = rocket.AddTank(1, ResourceType::RCS_Fuel), &tank = rocket.AddTank(1);
    Part &adapter = rocket.Add(), &above = rocket.AddTank(1), &engine = rocket.AddEngine(10, 200);
    // The chain from the top is tank, adapter, thruster tank, tank, engine. The adapter parts the
    // upper tank from the rest and the two lower tanks differ in kind, which makes three groups.
    rocket.Join(above, adapter), rocket.Join(adapter, thrusterTank), rocket.Join(thrusterTank, tank);
    rocket.Join(tank, engine);
    rocket.Finish();
    EXPECT_EQ(rocket.fuel().groups().size(), 3u);
    BurnOut(rocket);
    EXPECT_EQ(tank.GetModule<ResourceModule>()->resourcePercent, 0);
    EXPECT_EQ(above.GetModule<ResourceModule>()->resourcePercent, 1);  // cut off by the adapter
    EXPECT_EQ(thrusterTank.GetModule<ResourceModule>()->resourcePercent, 1);
}

TEST_F(FuelTest, TransferMovesHalfATonneASecondAndLosesNothing) {
    TestRocket rocket(scene);
    Part &full = rocket.AddTank(4), &small = rocket.AddTank(3), &other = rocket.AddTank(3, ResourceType::RCS_Fuel);
    rocket.Finish();
    small.GetModule<ResourceModule>()->SetResourcePercent(0);
    const auto toggle = [&](Part& part) { rocket.fuel().ToggleFuelTransfer(*part.GetModule<ResourceModule>()); };

    // No tank is joined to another here, so a transfer needs no joint between them.
    toggle(other), toggle(full), toggle(small);  // the thruster fuel stays where it is
    for (int i = 0; i < 100; ++i) rocket.fuel().RunFlow({}, {}, {});
    // 100 steps bring 1 t. The next 500 could bring 5 t more, but the small tank holds 3 t, so the
    // flow ends there and the full one keeps 4 - 3 = 1 t.
    EXPECT_NEAR(small.mass, 1, 1e-5);
    for (int i = 0; i < 500; ++i) rocket.fuel().RunFlow({}, {}, {});
    EXPECT_NEAR(small.mass, 3, 1e-6);
    EXPECT_NEAR(full.mass, 1, 1e-6);
    EXPECT_EQ(other.mass, 3);
    // The sum counts both kinds of fuel: 4 t in the full tank and 3 t for the thrusters at the
    // start.
    EXPECT_NEAR(rocket.FuelLeft(), 7, 1e-12);
    EXPECT_TRUE(rocket.fuel().fuelTransfers().empty())
        << "what the small one burns next would come out of the full one";
}
