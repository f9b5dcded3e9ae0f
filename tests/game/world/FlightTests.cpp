/*
 * Flies a whole rocket in a test world, once left standing on its pad and once through two stages,
 * and checks parts, speed and height against known numbers.
 */
#include "tests/game/world/TestWorld.h"

TEST(Launch, TheOrbitRocketStandsOnItsPad) {
    TestWorld world;
    Rocket& rocket = world.Launch("Orbit");
    EXPECT_EQ(rocket.jointGroup.parts.size(), 23u);
    EXPECT_EQ(rocket.staging->data.stages.size(), 4u);
    EXPECT_TRUE(rocket.hasControl);
    EXPECT_NEAR(rocket.rb->mass(), 38.42, 0.5);
    world.Fly(10);
    EXPECT_LT(rocket.rb->velocity().magnitude(), 0.001);
    EXPECT_LT(rocket.location->Height(), 8);
    EXPECT_EQ(rocket.jointGroup.parts.size(), 23u);
}

TEST(Launch, ItLiftsOffAndDropsItsBoosters) {
    TestWorld world;
    Rocket& rocket = world.Launch("Orbit");
    world.Fly(1);
    rocket.throttle.throttlePercent = 1;
    rocket.staging->TriggerStage();
    // Asserted, because dropping the boosters means nothing if the rocket never got up.
    ASSERT_TRUE(world.FlyUntil([&] { return rocket.location->Height() > 1000; }, 60));
    rocket.staging->TriggerStage();
    EXPECT_EQ(rocket.jointGroup.parts.size(), 21u);
    world.Fly(1);
    // Two of the 23 parts came off, each now a rocket of its own beside the main one.
    EXPECT_EQ(WorldSimulation::main->rockets().size(), 3u);
}
