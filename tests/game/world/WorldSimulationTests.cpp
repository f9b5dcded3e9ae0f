/*
 * Writes down the name of each step that the simulation reports and compares the whole order, as
 * later steps build on what earlier ones left.
 */
#include "game/world/WorldSimulation.h"

#include <gmock/gmock.h>

#include "game/environment/WorldEnvironment.h"
#include "tests/game/world/TestWorld.h"

using testing::ElementsAre;

TEST(WorldSimulation, KeepsItsOrderInEveryStepAndFrame) {
    TestWorld world;
    world.Launch("Orbit");
    world.Fly(0.1);
    std::vector<std::string> diary;
    WorldSimulation::onStep = [&](const char* step) { diary.push_back(step); };
    // Exactly one step long, so that the frame holds a single step.
    Frame::Run(Clock::stepLength);
    SceneObject& environment = world.scene.Add("environment");
    // Switched off, so that the environment only serves as a flag and does no work itself.
    environment.SetActive(false);
    GameManager::main->worldEnvironment = environment.Add<WorldEnvironment>();
    GameManager::main->worldEnvironment->isInstantLoading = true;
    Frame::Run(Clock::stepLength);  // nothing moves while the ground is loading
    // The listener is shared and refers to the local diary, so it must not outlive this test.
    WorldSimulation::onStep = nullptr;
    EXPECT_THAT(diary,
                ElementsAre("heat", "control", "modules", "parachutes and drag", "buoyancy", "mass",
                            "location and gravity", "velocity before impacts", "sun", "ground colliders",  // step
                            "clock", "planets", "docking", "modules and control on rails", "places",       // frame
                            "load states and origin", "checks on rails", "ground colliders in place"));
}
