#include "game/space/environment/WorldEnvironment.h"
#include "tests/game/space/world/TestWorld.h"

TEST(WorldSteps, NothingMovesWhileTheGroundIsLoading) {
    TestWorld world;
    world.Launch("First orbit");
    SceneObject& environment = world.scene.Add("environment");
    environment.SetActive(false);
    GameManager::main->worldEnvironment = environment.Add<WorldEnvironment>();
    GameManager::main->worldEnvironment->isInstantLoading = true;
    const int steps = WorldSimulation::PhysicsFrame;
    const double time = TimewarpManager::WorldTime();
    world.Fly(0.1);
    EXPECT_EQ(WorldSimulation::PhysicsFrame, steps);
    EXPECT_EQ(TimewarpManager::WorldTime(), time);
}
