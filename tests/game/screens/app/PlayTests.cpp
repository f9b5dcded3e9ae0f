/*
 * Plays the game three times in one process to check that a flight survives quitting and a damaged
 * save. Each GameRun starts the engine, gets through the loader and shuts down at the end of its
 * block. The runs share only the saving folder and the values kept outside the blocks, so their
 * order matters.
 */
#include "engine/animation/Animator.h"
#include "engine/graphics/Graphics.h"
#include "engine/physics/Physics.h"
#include "engine/window/Window.h"
#include "game/screens/app/Loader.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/WorldSession.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/scenes/SceneLoader.h"
#include "tests/engine/TestScene.h"

namespace {
// The game from its start to its end. The next one finds what this one left.
class GameRun {
public:
    GameRun() {
        Frame::Reset();
        Window::Open({.size = {64, 64}, .hidden = true});
        Graphics::Start();
        Physics::Start();
        Animator::Start();
        Frame::drawing = false;
        SceneLoader::Initialize();
        Loader::lastScene = SceneType::Game;
        Scenes::Load(SceneLoader::GetSceneName(SceneType::Loader));
        // Work is finished after each frame, so loading doesn't depend on the machine's speed.
        // After 100 frames it gives up, and the scene check in the test shows the failure.
        for (int i = 0; i < 100 && Scenes::Find("Loader"); ++i) Frame::Run(1 / 60.0), Tasks::FinishWork();
    }
    ~GameRun() {
        // Quitting is asked for before the reset, while the game's scene still stands.
        Frame::AskToQuit();
        // The handlers are static and would otherwise pile up from run to run.
        Scenes::onLoaded.Clear();
        Frame::Reset();
        Physics::Stop();
    }
    void Fly(double seconds) {
        for (double flown = 0; flown < seconds; flown += 1 / 60.0) Frame::Run(1 / 60.0);
    }
    // Throws if the active player is something other than a rocket.
    Rocket& rocket() { return dynamic_cast<Rocket&>(*PlayerController::ActivePlayer()); }
};
}

TEST(Play, WhoQuitsInTheAirIsThereAgainAndABrokenSaveIsSetAside) {
    StorageRoots::GetSavingFolder().DeleteFolder();
    double time = 0, height = 0, speed = 0;
    std::size_t stages = 0;
    // Optional because the path is known only once the first run has a session, yet it is needed
    // after that run has ended.
    std::optional<FilePath> save;
    {
        GameRun first;
        ASSERT_EQ(SceneLoader::CurrentScene(), SceneType::Game);
        save = WorldSession::main->reference->GetGamePersistentPath();
        EXPECT_EQ(JsonWrapper::TryLoad<GameSave>(*save)->rocketSaves.size(), 1u) << "at once";
        first.Fly(1);
        EXPECT_LT(first.rocket().location->vel.magnitude(), 0.1);
        // The throttle is set before staging, so the engines start at full power.
        first.rocket().throttle.throttlePercent = 1;
        first.rocket().staging->TriggerStage();
        first.Fly(15);
        time = TimewarpManager::main->worldTime;
        height = first.rocket().location->Height();
        speed = first.rocket().location->VerticalVelocity();
        stages = first.rocket().staging->data.stages.size();
        EXPECT_GT(height, 200);
    }
    {
        GameRun second;
        ASSERT_EQ(SceneLoader::CurrentScene(), SceneType::Game);
        const double later = TimewarpManager::main->worldTime - time;
        EXPECT_LT(later, 1);
        // The rocket flies on between the two readings. At height 500, speed 100 and 0.5 s later,
        // 550 is expected, give or take 5.
        EXPECT_NEAR(second.rocket().location->Height(), height + speed * later, speed * 0.04 + 1);
        EXPECT_EQ(second.rocket().staging->data.stages.size(), stages);
    }
    // Cuts the save off in the middle of a key, with no run alive that could write over it.
    save->WriteText("{\"worldTime\": 12, \"rocketS");
    {
        GameRun third;  // goes on from the save before
        EXPECT_EQ(SceneLoader::CurrentScene(), SceneType::Game);
        EXPECT_GT(third.rocket().location->Height(), 10);
    }
    const FilePath broken = save->GetParentFolder().GetFile("Game_Persistent broken.json");
    EXPECT_EQ(broken.ReadText(), "{\"worldTime\": 12, \"rocketS");
    StorageRoots::GetSavingFolder().DeleteFolder();
}
