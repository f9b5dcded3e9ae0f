/*
 * Checks that landing legs bring a ship to rest, lift it, hold it and stand on other ships. The
 * first tests use Lander, a tank with a ring of legs in a bare GearWorld, where gravity and slope
 * can be chosen freely. The last two launch whole rockets in a TestWorld, because they need a
 * moving view or a second ship. Rest is judged by the highest speed over a stretch of time, so
 * that trembling is noticed as well.
 */
#include <gtest/gtest.h>

#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"
#include "tests/game/ships/parts/GearRig.h"

namespace {
struct Landing {
    const char* name;
    int legs;
    float mass;  // tonnes
    double gravity, slope, speed;
};

// A tank that comes down upright on its legs
struct Lander : GearWorld {
    explicit Lander(const Landing& landing, bool out = true) : GearWorld(landing.gravity, landing.slope) {
        rig.AddPart("Short_Tank", {}, 0).mass = landing.mass;
        for (int i = 0; i < landing.legs; ++i) {
            // Spreads the legs evenly: three of them stand at 0, 120 and 240 degrees, each part
            // turned by the negative of its angle.
            const double turn = 360.0 * i / landing.legs;
            LandingLegModule& leg =
                *rig.AddPart("Small_Leg", {1.25 * std::cos(turn * degrees), 0.6, 1.25 * std::sin(turn * degrees)},
                             -turn)
                     .GetModule<LandingLegModule>();
            // A leg that is not out keeps the values it was made with, and the tank starts on its
            // hull at height 0.
            if (!out) continue;
            leg.SetValues({"1.5", "1"});
            leg.Initialize();
            leg.suspension->SetValues({"1", "1"});
        }
        // On a slope the uphill legs would start inside the ground, so the start is raised: at 8
        // degrees by 2.3 * 0.14, which gives about 1.37 instead of 1.05.
        Begin({0, out ? 1.05 + 2.3 * std::tan(landing.slope * degrees) : 0, 0}, 0);
        rocket().rb->SetVelocity({0, -landing.speed, 0});
    }
    // The highest within so many seconds
    double Speed(double seconds) {
        double highest = 0;
        // This moves the world on, so two calls in a row look at two different stretches of time.
        Run(seconds, [&] { highest = std::max(highest, rocket().rb->velocity().magnitude()); });
        return highest;
    }
    double Lean() { return AngleBetween(rocket().rb->transform().up(), Double3::up); }
};
}

TEST(Legs, BringALanderToRest) {
    const Landing landings[] = {
        {"a stool on Earth", 3, 3, 9.8, 0, 4},
        {"a light one on a slope of the Moon", 4, 0.5, 1.62, 8, 4},
        {"more weight than they bear", 3, 50, 9.8, 8, 1},
        {"many legs", 16, 10, 9.8, 8, 4},
        {"many legs on the Moon", 12, 3, 1.62, 0, 1},
    };
    for (const Landing& landing : landings) {
        SCOPED_TRACE(landing.name);
        Lander lander(landing);
        lander.Run(6);
        EXPECT_LT(lander.Speed(1), 0.001);
        // The lander should stand square to the ground, so its lean is compared with the slope and
        // not with zero.
        EXPECT_NEAR(lander.Lean(), landing.slope, 3);
    }
}

TEST(Legs, LiftWhatStandsOnTheGroundAndLetItDownGently) {
    Lander lander({"", 4, 3, 9.8, 0, 0}, false);
    lander.Run(1);
    const double before = lander.rocket().rb->transform().position().y;
    PartEventHolder holder;
    for (LandingLegModule* leg : lander.rocket().GetModules<LandingLegModule>()) leg->ExtendLeg(holder);
    // The same call lets the legs work for 4 seconds and checks that they never throw the tank
    // upwards or drop it.
    EXPECT_LT(lander.Speed(4), 1);
    EXPECT_GT(lander.rocket().rb->transform().position().y, before + 0.5);
    EXPECT_LT(lander.Speed(1), 0.001);

    for (LandingLegModule* leg : lander.rocket().GetModules<LandingLegModule>()) leg->Move(-1);
    EXPECT_LT(lander.Speed(4), 1);
    EXPECT_NEAR(lander.rocket().rb->transform().position().y, before, 0.02);
    EXPECT_LT(lander.Speed(1), 0.001);
}

// As when another one lifts off beside it: the view goes along, and the scene with it.
TEST(Legs, HoldAFallenLanderWhenTheSceneMovesAlongWithAnother) {
    for (const double lean : {100.0, 102.5, 105.0, 110.0}) {
        SCOPED_TRACE(lean);
        TestWorld world;
        world.earth().mass /= 6;  // as on the Moon
        Rocket& lander = world.Launch(LanderOnLegs());
        PlayerController::SetPlayer(nullptr);
        // Up is -z at the pad, so this is 4 above it.
        const Location above{world.time.worldTime, &world.earth(), true, world.padPosition() + Double3(0, 0, -4), {}};
        const Rotation fallen = FromEuler({270 + lean, 0, 0}) * FromEuler({0, 45, 0});
        lander.physics->SetLocationAndState(above, ToEuler(fallen), {}, PhysicsLoadState::Loaded_Physics);
        world.Fly(20);
        Location view = WorldView::main->viewLocation;
        // Moves the view far from the lander, which has come to rest by now and should not notice.
        view.pos.z -= 1100;
        WorldView::main->SetViewLocation(view);
        double fastest = 0;
        // The comma makes the condition false each time, so the flight lasts the full 0.5 seconds
        // and the condition only records the speed.
        world.FlyUntil([&] { return fastest = std::max(fastest, lander.rb->velocity().magnitude()), false; }, 0.5);
        EXPECT_LT(fastest, 0.05);
    }
}

TEST(Legs, StandOnTheDeckOfAnotherShip) {
    TestWorld world;
    HandBuilt deck("Plate");
    // Together with the first plate and the two added below, these six make a deck of three by
    // three, 2.5 from centre to centre.
    for (const int side : {-1, 1})
        for (const int end : {-1, 0, 1}) deck.Add("Plate", {2.5f * side, 0, 2.5f * end});
    for (const int end : {-1, 1}) deck.Add("Plate", {0, 0, 2.5f * end});
    Rocket& ship = world.Launch(deck);
    world.Fly(2);
    Rocket& lander = world.LaunchAt({0, 0, -3}, LanderOnLegs());
    // Down is +z here. The 3 is added to the velocity the lander already has, so that it sinks
    // towards the deck.
    lander.SetVelocity(lander.Velocity() + Double3(0, 0, 3));
    world.Fly(5);
    for (const LandingLegModule* leg : lander.GetModules<LandingLegModule>()) {
        const SuspensionContact* contact = leg->suspension->GetContact();
        // Touching something is not enough: the contact has to be with the body of the other ship,
        // not with the ground.
        EXPECT_TRUE(contact && contact->otherBody() == ship.rb.get());
    }
    EXPECT_LT(lander.location->vel.magnitude(), 0.01);
}
