/*
 * Checks that neither bodies, the step counter nor the world's time advance while terrain is being
 * loaded, and that the flight goes on afterwards.
 */
#include "game/space/environment/WorldEnvironment.h"
#include "tests/game/ships/TestWorld.h"

TEST(WorldSteps, NothingMovesWhileTheGroundIsLoading) {
    TestWorld world;
    const Rocket& rocket = world.Launch("First orbit");
    SceneObject& environment = world.scene.Add("environment");
    environment.SetActive(false);
    GameManager::main->worldEnvironment = environment.Add<WorldEnvironment>();
    // At 100 m/s the rocket would move 8 m in the 0.08 s flown below, so an unchanged place proves
    // that the steps were held back.
    rocket.rb->SetVelocity({0, 0, 100});
    const int steps = WorldSimulation::PhysicsFrame;
    const double time = TimewarpManager::WorldTime();
    const Double3 place = rocket.rb->transform().position();
    GameManager::main->worldEnvironment->InstantLoadTerrain(Double3(), {});
    world.Fly(0.08);  // its screen shows longer
    EXPECT_EQ(WorldSimulation::PhysicsFrame, steps);
    EXPECT_EQ(TimewarpManager::WorldTime(), time);
    EXPECT_EQ(rocket.rb->transform().position(), place);
    world.Fly(0.2);
    EXPECT_NE(rocket.rb->transform().position(), place) << "and then it flies on";
}
