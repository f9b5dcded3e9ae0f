/*
 * Carries the player between scenes with a coroutine that runs over many frames. LoadScene and
 * OpenFirstScene leave a request in next, and Travel takes up such requests one by one: the active
 * scene is unloaded, the new one opened, and events tell of both moments. isLoading covers the
 * whole journey, isOpening the stretch in which the scene being opened may ask for another one.
 * Initialize has to come before the first load, because leaving a scene relies on the active one
 * being the scene opened last.
 */
#include "game/tools/scenes/SceneLoader.h"

#include <stdexcept>

#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/scene/Scene.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/driving/GameState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/LoadingMenu.h"

COMPONENT(SceneLoader)

namespace {
using enum SceneType;
// Indexed by the number of a SceneType, so the order has to stay that of the enum.
constexpr const char* names[] = {"Home", "Hub",    "Observatory", "TerrainDemoHome", "TerrainDemo", "Build",
                                 "Game", "Loader", "Base"};

bool IsLasting(const Scene& scene) {
    return scene.name == SceneLoader::GetSceneName(Base) || scene.name == SceneLoader::GetSceneName(Loader);
}

// For scripts: plain names, and "Loader" on the way.
std::string WhereWeAre() {
    // Without a loader component main is null, and the active scene alone gives the answer.
    if (SceneLoader::main && SceneLoader::main->isLoading) return names[int(Loader)];
    const std::string& name = Scenes::Active().name;
    const auto type = SceneLoader::FindScene(name);
    return type ? names[int(*type)] : name;
}

// Flights turn with the phone, menus stand upright, the building bay stays as it is held.
void TurnScreen(SceneType type) {
    if (type == Build) return;
    const bool turns = type == Game || type == TerrainDemo;
    Screen::Request(turns ? Screen::Orientation::Automatic : Screen::Orientation::Portrait);
}
}

// Names

std::string SceneLoader::GetSceneSuffix(PlatformType platform) {
    switch (platform) {
        case PlatformType::Mobile: return "_Mobile";
        case PlatformType::Steam_PC: return "_PC";
        // Both share one suffix, so Register reaches the Steam Deck by naming the Switch.
        case PlatformType::Steam_SteamDeck:
        case PlatformType::Switch: return "_Handheld";
    }
    return "";
}

std::string SceneLoader::GetSceneName(SceneType type) {
    return names[int(type)] + (type == Loader ? "" : GetSceneSuffix(Platform::Current()));
}

SceneType SceneLoader::GetSceneFromName(std::string_view name) {
    if (const auto type = FindScene(name)) return *type;
    throw std::out_of_range("no scene of the game is called " + std::string(name));
}

std::optional<SceneType> SceneLoader::FindScene(std::string_view name) {
    const std::string suffix = GetSceneSuffix(Platform::Current());
    // On a phone "Game_Mobile" and "Game" both lead to Game, but "Game_PC" keeps its ending and is
    // not found.
    const std::string_view plain = name.ends_with(suffix) ? name.substr(0, name.size() - suffix.size()) : name;
    // Base is left out, so GetSceneFromName throws for it.
    for (const SceneType type : {Home, Hub, Observatory, TerrainDemoHome, TerrainDemo, Build, Game, Loader})
        if (plain == names[int(type)]) return type;
    return {};
}

void SceneLoader::Register(SceneType type, const std::function<void(Scene&)>& build) {
    if (type == Loader) return Scenes::Register(names[int(type)], build);
    for (const auto platform : {PlatformType::Mobile, PlatformType::Steam_PC, PlatformType::Switch})
        Scenes::Register(names[int(type)] + GetSceneSuffix(platform), build);
}

void SceneLoader::Initialize() {
    Scenes::onLoaded.Add([](Scene& scene) {
        // LeaveOldScene unloads whatever is active, so the base scene must not take that place
        // when it loads.
        if (scene.name != GetSceneName(Base)) Scenes::SetActive(scene);
    });
    GameState::Add("scene", [](Json& answer) { json::Write(answer, WhereWeAre()); });
}

// Going somewhere

void SceneLoader::LoadScene(SceneType type, Journey journey) {
    const std::string name = GetSceneName(type);
    // Checked before isLoading, so a wrong target throws even in the middle of a journey.
    if (type == Loader || type == Base || !Scenes::IsKnown(name)) throw std::out_of_range("no way leads to " + name);
    if (isLoading && !isOpening) return Log::Error("Already loading a scene. Aborting...");
    next = {type, std::move(journey)};
    // While a scene opens, Travel is still running and finds next in its loop; starting it again
    // would put two journeys side by side.
    if (!isLoading) Start(Travel());
}

void SceneLoader::LoadHomeScene(std::string reason) { LoadScene(Home, {.reasonForHome = std::move(reason)}); }
void SceneLoader::LoadBuildScene(bool askNew) { LoadScene(Build, {.askBuildNew = askNew}); }

Routine SceneLoader::OpenFirstScene(SceneType type, Journey journey) {
    next = {type, std::move(journey), true};
    return Start(Travel());
}

Task<> SceneLoader::Travel() {
    isLoading = true;
    while (next) {
        // Emptied before the load, so that what is in next afterwards was asked for by the scene
        // just opened.
        Request request = *std::exchange(next, std::nullopt);
        currentJourney = std::move(request.journey);
        try {
            co_await PerformSceneLoad(request.type, request.isFirst);
        } catch (const std::exception& problem) {
            Log::Exception(problem, GetSceneName(request.type));
            // This replaces a request the failed scene may have made. A failing Home is not tried
            // again, which would go round forever.
            if (request.type != Home) next = {Home, {.reasonForHome = problem.what()}};
        }
        isOpening = false;
    }
    currentJourney = {};
    isLoading = false;
}

Task<> SceneLoader::PerformSceneLoad(SceneType type, bool isFirst) {
    std::optional<ShownTask> overlay;
    if (!isFirst) {
        // The backdrop is captured before the loading task is shown over it.
        co_await LoadingMenu::main->CaptureBackdropAsync();
        const std::string& text = currentJourney.loadingText;
        overlay.emplace(LoadingMenu::Task{.name = text.empty() ? std::string(Loc::Loading()) : text});
        SoundPlayer::StopAllSFX();
        co_await LeaveOldScene();
    }
    // Once more, for sounds that began while the old scene was going.
    SoundPlayer::StopAllSFX();
    TurnScreen(type);
    onOldSceneGone(type);
    co_await OpenScene(type);
    OnSceneLoaded(type);
    currentScene = type;
}

Task<> SceneLoader::LeaveOldScene() {
    Scene& old = Scenes::Active();
    if (IsLasting(old)) co_return;
    // The callback holds its own share of the flag, so it does not depend on the coroutine's
    // frame.
    const auto gone = std::make_shared<bool>(false);
    Scenes::Unload(old, [gone] { *gone = true; });
    while (!*gone) co_await NextFrame();
}

Task<> SceneLoader::OpenScene(SceneType type) {
    const auto load = Scenes::LoadInBackground(GetSceneName(type));
    // From here on LoadScene accepts a request instead of refusing it; Travel ends this after
    // success and failure alike.
    isOpening = true;
    while (!load->IsDone()) {
        // Travel catches this and hands the text to Home as the reason.
        if (!load->problem().empty()) throw std::runtime_error(load->problem());
        co_await NextFrame();
    }
}
