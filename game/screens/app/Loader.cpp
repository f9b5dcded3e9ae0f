/*
 * Builds the loading screen and brings the game up behind it: base scene, origin planet, parts,
 * then the scene in lastScene. OnStart begins LoadingRoutine, which runs LoadEverything and
 * catches what it throws. Before each stage Show puts up its name and lets a frame pass. The
 * stages can't change places freely, as the later ones use what the base scene and the planetarium
 * provide.
 */
#include "game/screens/app/Loader.h"

#include "engine/log/Log.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/screens/app/PlainScreen.h"
#include "game/screens/developer/MemoryBar.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/ReadyRockets.h"
#include "game/ships/saves/WorldSession.h"
#include "game/space/environment/PlanetLoader.h"
#include "game/space/planets/Planetarium.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/settings/DevelopmentMode.h"

COMPONENT(Loader)

namespace {
void Place(Graphic& element, Vector2 fromCentre, Vector2 size) {
    element.rect().SetSizeDelta(size);
    element.rect().SetAnchoredPosition(fromCentre);
}

void BuildLoaderScene(Scene& scene) {
    PlainScreen screen(scene);
    Loader& loader = scene.Add("Loader").Add<Loader>();
    Place(screen.AddImage(Sprite::Icon("emblem")), {0, 40}, {200, 200});
    // The faint track has the place and size of the bar that is laid on it, so the unfilled part
    // stays visible. At 0.3 the bar covers 168 of the 560 units.
    Place(screen.AddImage(Sprite::Box(4), 0.15f), {0, -110}, {560, 8});
    loader.loadingBar = screen.AddImage(Sprite::Box(4));
    Place(*loader.loadingBar, {0, -110}, {560, 8});
    loader.loadingText = screen.AddText("", 26);
    Place(*loader.loadingText, {0, -150}, {1400, 40});
    if (!DevelopmentMode::isOn()) return;
    MemoryBar& memory = loader.object().Add<MemoryBar>();
    memory.allocatedMemoryBar = screen.AddImage(Sprite::Box(4));
    memory.allocatedMemoryText = screen.AddText("", 22);
    Place(*memory.allocatedMemoryBar, {0, -210}, {560, 8});
    Place(*memory.allocatedMemoryText, {0, -240}, {560, 40});
}

AT_START { SceneLoader::Register(SceneType::Loader, BuildLoaderScene); };

// Who asks for a scene inside a world gets the first one; a flight begins on the pad where nothing flies yet.
Journey EnterWorldFor(SceneType scene) {
    using enum SceneType;
    // Other scenes, such as Home, enter no world and get a Journey with its defaults.
    if (scene != Game && scene != Hub && scene != Build && scene != Observatory) return {};
    WorldSession::main->EnterFirstWorld();
    if (scene != Game) return {};
    const auto world = PersistentSaves::main->TryLoadWorldPersistent(false);
    // One rocket or one astronaut outside is enough to prevent a launch, and so is a world that
    // couldn't be loaded.
    return {.launch = world && world->rocketSaves.empty() && world->astronauts_EVA.empty()};
}
}

Task<> Loader::LoadingRoutine() {
    try {
        co_await LoadEverything();
    } catch (const std::exception& problem) {
        // Unloading this scene is the last step of LoadEverything, so after a problem the screen
        // stays and the text can be read.
        Log::Exception(problem, "start of the game");
        loadingText->text = problem.what();  // nothing can begin, but the player knows why
    }
}

Task<> Loader::LoadEverything() {
    co_await Show(Loc::Loading_Base_Scene(), 0);
    Scenes::Load(SceneLoader::GetSceneName(SceneType::Base));
    co_await Show(Loc::Loading_Origin_Planet(), 0.1f);
    // Has to come before the next line, which asks Planetarium::main for the origin planet.
    WorldSession::main->StartPlanetarium();
    co_await PlanetLoader::main->LoadAsync(*Planetarium::main->originPlanet, false);
    co_await Show(Loc::Loading_Parts(), 0.3f);
    PartsLoader::main->LoadAllPartsNow();
    ReadyRockets::PutOut();
    co_await Show(Loc::Loading_World(), 1);
    // EnterWorldFor is an argument, so the world is entered before OpenFirstScene begins.
    co_await SceneLoader::main->OpenFirstScene(lastScene, EnterWorldFor(lastScene));
    // The callback captures nothing, because this Loader goes with its scene; the event is static
    // and outlives it.
    Scenes::Unload(object().scene(), [] { onLoaderFinished(); });
}

// A frame with the news is drawn before the work begins.
Task<> Loader::Show(std::string step, float progress) {
    loadingText->text = std::move(step);
    loadingBar->fillAmount = progress;
    // The first wait reaches a new frame, the second the end of it. With the first alone, heavy
    // work could hold up the very frame that shows the news.
    co_await NextFrame();
    co_await EndOfFrame();
}
