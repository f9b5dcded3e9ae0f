// Takes the player from one scene to the next. Lives in the base scene, which stays for the whole run.
//
//   AT_START { SceneLoader::Register(SceneType::Game, BuildFlightScene); };  // a scene announces itself
//   SceneLoader::main->LoadHomeScene("The world could not be read.");
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/scene/ComponentType.h"
#include "engine/scene/Event.h"
#include "engine/tasks/Task.h"
#include "game/tools/core/Platform.h"
#include "game/tools/core/scene/Journey.h"

class Scene;

enum class SceneType { Home, Hub, Observatory, TerrainDemoHome, TerrainDemo, Build, Game, Loader, Base };

class SceneLoader : public Component {
public:
    static inline Ref<SceneLoader> main;
    SceneLoader() { main = this; }

    // Going somewhere. One journey at a time: a second request is refused, but a scene that was just opened may send
    // the player on. Throws for a scene that there is no way to. One that fails to open leads home.
    void LoadScene(SceneType type, Journey journey = {});
    void LoadHomeScene(std::string reason = "");  // leaves the open world; the reason is shown there
    void LoadHubScene() { LoadScene(SceneType::Hub); }
    void LoadBuildScene(bool askNew);
    // The first one: the scene that asks stays until the journey ends.
    Routine OpenFirstScene(SceneType type, Journey journey);
    static const Journey& CurrentJourney() { return currentJourney; }  // for the scene that starts

    static SceneType CurrentScene() { return currentScene; }  // opened last
    bool isLoading = false;
    Event<SceneType> OnSceneLoaded;                 // CurrentScene is still the one before
    static inline Event<SceneType> onOldSceneGone;  // tells which one opens next

    // Names: "Game_Mobile"
    static void Register(SceneType type, const std::function<void(Scene&)>& build);  // for every platform
    static std::string GetSceneSuffix(PlatformType platform);
    static std::string GetSceneName(SceneType type);
    static SceneType GetSceneFromName(std::string_view name);  // throws std::out_of_range
    static std::optional<SceneType> FindScene(std::string_view name);

    static void Initialize();  // before the first scene

private:
    struct Request {
        SceneType type;
        Journey journey;
        bool isFirst = false;
    };
    Task<> Travel();
    Task<> PerformSceneLoad(SceneType type, bool isFirst);
    Task<> LeaveOldScene();
    Task<> OpenScene(SceneType type);

    static inline SceneType currentScene = SceneType::Home;
    static inline Journey currentJourney;
    std::optional<Request> next;
    bool isOpening = false;  // the new scene is there: it may ask for another one
};
