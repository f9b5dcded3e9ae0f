/*
 * Flies the ready rockets through the lower air and checks that ordinary and hasty handling leaves
 * them as they should be. A Newcomer does the climbing in the first part of each test, up to a
 * given height. After that the tests lean the ship over, fire its stages in a row or close the
 * throttle, and look at what is left.
 */
#include <gtest/gtest.h>

#include "game/ships/parts/gear/ParachuteModule.h"
#include "tests/game/ships/rockets/Newcomer.h"

TEST(Ascent, ANewcomersKeysBringEachReadyRocketThroughTheThickAir) {
    for (const char* name : readyRockets)
        for (const bool isResumed : {false, true}) {
            SCOPED_TRACE(testing::Message() << name << (isResumed ? ", resumed" : ""));
            TestWorld world(true);
            Newcomer flight(world, name, isResumed);
            flight.ClimbUntil([&] { return flight.height() > 400; }, 60);
            flight.LeanOver(12);
            double spin = 0;
            flight.ClimbUntil(
                [&] {
                    spin = std::max(spin, flight.spin());
                    return flight.height() > 12000;
                },
                200);
            // ClimbUntil also ends when its 200 s are over, so the height has to be checked again
            // here.
            EXPECT_GT(flight.height(), 12000);
            EXPECT_TRUE(flight.isWhole);
            EXPECT_EQ(flight.timesAsked, 0);
            EXPECT_LT(spin, 0.2);
        }
}

// Every stage at once: the ship comes apart in the wind, and its capsule is slower than all the rest.
TEST(Ascent, WhoGivesUpInTheClimbLeavesItInOnePiece) {
    const struct {
        double height, pause;  // metres, seconds from key to key
        bool burns;
    } cases[] = {{300, 0.25, false}, {3000, 0.25, false}, {5000, 0.8, true}, {6000, 0.45, true}};
    for (const char* name : {"First orbit", "Moon lander", "Mars explorer", "Station visitor"})
        for (const auto& [height, pause, burns] : cases) {
            SCOPED_TRACE(testing::Message() << name << " at " << height << " m");
            TestWorld world(true);
            Newcomer flight(world, name, false);
            flight.rocket->throttle.throttlePercent = 1;
            flight.ClimbUntil([&] { return flight.height() > height; }, 60);
            flight.rocket->throttle.throttleOn = burns;
            // Kept from before the first stage goes, so the loop follows the staging of this one
            // ship and ends when that is gone or has no stages left.
            const Ref<RocketStaging> staging = flight.rocket->staging;
            while (staging && !staging->data.stages.empty()) {
                staging->TriggerStage();
                world.Fly(pause);
            }
            // Time for the loose pieces to run into the capsule, if they are going to.
            world.Fly(8);
            // Asked anew, since the stages may have left the player in a different piece than the
            // one launched.
            const Rocket* capsule = PlayerController::ActiveRocket();
            ASSERT_TRUE(capsule);
            EXPECT_EQ(capsule->worth(), Rocket::Worth::Crewed);
            EXPECT_FALSE(capsule->GetModules<ParachuteModule>().empty());
        }
}

TEST(Ascent, AStageThatWasLetGoBurnsNoLongerThanTheShipWantsThrust) {
    TestWorld world(true);
    Newcomer flight(world, "First orbit", false);
    flight.ClimbUntil([&] { return flight.height() > 1000; }, 60);
    for (int stage = 0; stage < 2; ++stage) flight.rocket->staging->TriggerStage(), world.Fly(0.2);  // in a hurry
    // Looks at engines on rockets other than the player's, which are the stages already let go.
    const auto pushesOn = [&] {
        return std::ranges::any_of(WorldSimulation::main->rockets(), [](const Rocket* stage) {
            return !stage->IsPlayer() && std::ranges::any_of(stage->GetModules<EngineModule>(), &EngineModule::isOn);
        });
    };
    // Without a let-go stage that still burns, the check after closing the throttle would prove
    // nothing.
    EXPECT_TRUE(pushesOn());
    flight.rocket->throttle.throttlePercent = 0;
    world.Fly(0.1);
    EXPECT_FALSE(pushesOn());
}
