/*
 * Sends the scene loader on journeys between small made-up scenes and looks at where it arrives.
 * The fixture builds a lasting Base scene with the loader, the session and the loading screen;
 * SceneWith registers a scene whose Probe reports its start and its end. A test asks for a journey
 * and then calls Travel, which runs frames until the loader is done.
 */
#include "game/tools/scenes/SceneLoader.h"

#include "engine/canvas/Canvas.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/WorldSession.h"
#include "game/tools/ui/dialogs/LoadingMenu.h"
#include "tests/engine/TestScene.h"

namespace {
// Hands the start and the end of its scene to functions of the test; an empty function is skipped.
class Probe : public Component {
public:
    std::function<void()> onStart, onDestroyed;
    void OnStart() override {
        if (onStart) onStart();
    }
    void OnDestroyed() override {
        if (onDestroyed) onDestroyed();
    }
};
}

class SceneLoaderTest : public SceneTest {
protected:
    SceneLoaderTest() {
        Frame::drawing = false;
        SceneLoader::Initialize();
        Scene& base = Scenes::New(SceneLoader::GetSceneName(SceneType::Base));
        base.Add("worlds").Add<PersistentSaves>();
        base.Add("session").Add<WorldSession>();
        base.Add("scenes").Add<SceneLoader>();
        LoadingMenu::New(Canvas::New(base).rect());
        Scenes::SetActive(scene);
        // Home is registered for each test, because failed journeys end there too.
        SceneWith(SceneType::Home, {});
    }
    // The handlers are static and would otherwise still be called in the next test.
    ~SceneLoaderTest() override { Scenes::onLoaded.Clear(); }
    static void SceneWith(SceneType type, std::function<void()> onStart, std::function<void()> onDestroyed = {}) {
        // Registering a type again replaces its earlier content, which lets a test put its own
        // Home over the fixture's. The functions are copied into the maker, since it runs long
        // after SceneWith has returned.
        SceneLoader::Register(type, [=](Scene& made) {
            made.Add("probe").Add<Probe>([&](Probe& probe) {
                probe.onStart = onStart;
                probe.onDestroyed = onDestroyed;
            });
        });
    }
    void Travel() {
        // Gives up after 50 frames, so a journey that never ends fails the next check instead of
        // hanging.
        for (int i = 0; i < 50 && loader().isLoading; ++i) RunFrames(1);
        EXPECT_FALSE(loader().isLoading);
        // Base stays throughout and the other one is the place of arrival, so the scene left
        // behind must be gone.
        EXPECT_EQ(Scenes::All().size(), 2u);
    }
    static SceneLoader& loader() { return *SceneLoader::main; }
};

TEST_F(SceneLoaderTest, OneJourneyAtATime) {
    SceneWith(SceneType::Hub, {});
    SceneWith(SceneType::Observatory, {});
    loader().LoadScene(SceneType::Hub);
    loader().LoadScene(SceneType::Observatory);  // refused
    Travel();
    EXPECT_EQ(SceneLoader::CurrentScene(), SceneType::Hub);
    // Base is no destination. The refusal must also leave the loader free for the next journey.
    EXPECT_THROW(loader().LoadScene(SceneType::Base), std::out_of_range);
    EXPECT_FALSE(loader().isLoading);
}

TEST_F(SceneLoaderTest, ANewSceneMaySendThePlayerOn) {
    std::vector<std::string> luggage;
    const auto unpack = [&] { luggage.push_back(SceneLoader::CurrentJourney().reasonForHome); };
    // The journey home is requested while the Observatory is still starting. It is accepted, but
    // CurrentJourney goes on showing "rain" for the unpack that follows and changes to "no
    // telescope" by the time Home starts.
    SceneWith(SceneType::Observatory, [=] {
        SceneLoader::main->LoadHomeScene("no telescope");
        unpack();
    });
    SceneWith(SceneType::Home, unpack);
    loader().LoadScene(SceneType::Observatory, {.reasonForHome = "rain"});
    loader().LoadHomeScene("refused");
    Travel();
    EXPECT_EQ(SceneLoader::CurrentScene(), SceneType::Home);
    EXPECT_EQ(luggage, (std::vector<std::string>{"rain", "no telescope"}));
    EXPECT_EQ(SceneLoader::CurrentJourney().reasonForHome, "") << "ends with the arrival";
}

TEST_F(SceneLoaderTest, ASceneThatFailsLeadsHome) {
    SceneLoader::Register(SceneType::Observatory, [](Scene&) { throw std::runtime_error("no telescope"); });
    loader().LoadScene(SceneType::Observatory);
    Travel();
    EXPECT_EQ(SceneLoader::CurrentScene(), SceneType::Home);
}

TEST_F(SceneLoaderTest, TheWorldIsOpenUntilItsSceneIsGone) {
    // Stays empty if the Hub is never destroyed, which a plain bool could not tell from a closed
    // world.
    std::optional<bool> wasOpen;
    SceneWith(SceneType::Hub, {}, [&] { wasOpen = WorldSession::main->IsInsideWorld(); });
    WorldSession::main->EnterWorld("Test", false);
    Travel();
    loader().LoadHomeScene();
    Travel();
    EXPECT_EQ(wasOpen, true);
    EXPECT_FALSE(WorldSession::main->IsInsideWorld());
}
