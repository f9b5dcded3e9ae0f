/*
 * Checks fuel use, thrust and direction by stepping the modules by hand and comparing mass and
 * velocity with figures that can be worked out on paper. Three of the tests build a small rocket
 * and call Finish before using its modules. Where motion counts, physics is started first, the
 * body gets a collider and a round mass, and each pass applies the forces before Frame::Run moves
 * the scene on by one step. The mirror test needs neither rocket nor physics.
 */
#include "engine/physics/Collider.h"
#include "game/ships/parts/engines/RcsModule.h"
#include "tests/game/ships/parts/TestRocket.h"

using PropulsionTest = SceneTest;

TEST_F(PropulsionTest, BoostersBurnTheirOwnFuelAndGoOut) {
    TestRocket rocket(scene);
    BoosterModule& booster = rocket.Add().object().Add<BoosterModule>([](BoosterModule& booster) {
        booster.thrust = 90;
        booster.fullWetMass = 10;
        booster.efficiency_Isp = 180;  // 0.5 t/s of 9 t: 18 s
    });
    rocket.Finish();
    PartEventHolder holder;
    booster.IgniteBooster(holder);
    // With 50 steps to the second this is 9 s at 0.5 t/s, so 4.5 t are gone and 10 t have become
    // 5.5 t.
    for (int step = 0; step < 9 * 50; ++step) booster.RunFixedUpdate(0);
    EXPECT_NEAR(booster.part->mass, 5.5, 1e-4);
    // Stops after 899 of the 900 steps that the fuel lasts, so 0.01 t is left. The two steps that
    // follow, rather than one, leave room for rounding in the sum.
    for (int step = 0; step < 9 * 50 - 1; ++step) booster.RunFixedUpdate(0);
    EXPECT_TRUE(booster.boosterOn);
    for (int step = 0; step < 2; ++step) booster.RunFixedUpdate(0);
    EXPECT_FALSE(booster.boosterOn);
    EXPECT_FLOAT_EQ(booster.part->mass, 1);
}

TEST_F(PropulsionTest, EnginesPushWhereTheirBellPoints) {
    Physics::Start();
    TestRocket rocket(scene);
    Part& engine = rocket.AddEngine(10, 200);
    rocket.Join(rocket.AddTank(5), engine);
    rocket.Finish();
    rocket.object.Add<SphereCollider>();
    rocket.rocket.rb->SetMass(20);
    engine.transform().SetLocalRotation(AngleAxis(-90, Double3::forward));  // up becomes right
    engine.GetModule<EngineModule>()->engineOn = true;
    engine.GetModule<EngineModule>()->throttleLimit = 0.5;
    for (int step = 0; step < 51; ++step) {  // the first step lights it
        rocket.Burn();
        Frame::Run(Clock::stepLength);
    }
    const Double3 velocity = rocket.rocket.rb->velocity();
    // Half of a thrust of 10 t is 49 kN, which on 20 t gives 2.45 m/s after the 50 steps that
    // push.
    EXPECT_NEAR(velocity.x, 10 * 9.8 * 0.5 / 20, 1e-3);  // after a second
    EXPECT_NEAR(velocity.y, 0, 1e-6);
}

TEST_F(PropulsionTest, NozzlesPushAgainstTheirExhaustInMirrorImagesToo) {
    SceneObject& part = scene.Add("part");
    Thruster nozzle;
    nozzle.position = {1, 0, 2};
    nozzle.direction = {0, 0, 1};
    nozzle.effect = part.AddChild("jet").Add<FlameModule>();
    // The negative scale mirrors the part, so the force must turn from -1 to 1. It keeps the
    // length 1 although the scale is 1.25, while the position does grow with the scale, from 2 to
    // 2.5.
    for (const double side : {1.25, -1.25}) {
        part.transform.SetLocalScale({1.25, 1.25, side});
        EXPECT_NEAR(nozzle.WorldForceDirection().z, side > 0 ? -1 : 1, 1e-9);
        EXPECT_NEAR(nozzle.WorldPosition().z, 2 * side, 1e-9);
    }
}

TEST_F(PropulsionTest, ThrustersGetTheForceTheyPaidFor) {
    Physics::Start();
    TestRocket rocket(scene);
    Part &block = rocket.Add(), &full = rocket.AddTank(1, ResourceType::RCS_Fuel);
    Part& empty = rocket.AddTank(1, ResourceType::RCS_Fuel);
    FlowModule& consumer = block.object().Add<FlowModule>();
    consumer.resourceType = ResourceType::RCS_Fuel;
    consumer.consumptionType = ConsumptionType::Global;
    RcsModule& thrusters = block.object().Add<RcsModule>([&](RcsModule& made) {
        made.thrust = 1;
        made.efficiency_Isp = 100;
        made.consumer = consumer;
        made.thrusters.resize(1);
        made.thrusters[0].direction = {0, -1, 0};
        made.thrusters[0].effect = block.object().AddChild("jet").Add<FlameModule>();
    });
    rocket.Finish();
    // With one tank empty the fuel can come only from the other, so the loss of that one tank is
    // all that was burnt.
    empty.GetModule<ResourceModule>()->SetResourcePercent(0);
    rocket.object.Add<SphereCollider>();
    rocket.rocket.rb->SetMass(1);
    for (int step = 0; step < 50; ++step) {
        // The throttle is set before the flow runs and the force is applied after it, so that each
        // push can match the fuel drawn in the same step.
        thrusters.thrusters[0].throttle = 0.3f;
        rocket.fuel().RunFlow({}, {}, {&thrusters});
        thrusters.RunFixedUpdate(*rocket.rocket.rb, 0);
        Frame::Run(Clock::stepLength);
    }
    const double burnt = 1 - full.mass;
    EXPECT_GT(burnt, 0);
    EXPECT_NEAR(rocket.rocket.rb->velocity().y, burnt * 100 * 9.8, 1e-3);  // tonnes × seconds × 9.8, on 1 t
}
