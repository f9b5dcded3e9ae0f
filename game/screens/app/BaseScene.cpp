// The scene that stays for the whole run: everything that outlives a change of scenes.
#include "engine/canvas/Canvas.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/screens/developer/DebugConsole.h"
#include "game/screens/developer/PerformanceOverlay.h"
#include "game/screens/flight/cheats/CheatsMenu.h"
#include "game/screens/flight/cheats/TeleportMenu.h"
#include "game/screens/map/PlanetSelectMenu.h"
#include "game/screens/online/Online.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/SaveAlarm.h"
#include "game/ships/saves/WorldSession.h"
#include "game/space/environment/PlanetLoader.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/paint/ColorPalettes.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/menu/SettingsMenu.h"
#include "game/tools/ui/dialogs/LoadingMenu.h"

namespace {
// Loader loads this scene before anything else, because its next steps go through
// WorldSession::main, PlanetLoader::main, PartsLoader::main and SceneLoader::main. Whoever takes
// one of these components out breaks the start of the game.
void BuildBaseScene(Scene& scene) {
    // The menus share this one canvas; the objects further down only carry components and show
    // nothing on it themselves.
    RectTransform& canvas = Canvas::New(scene).rect();
    SettingsMenu::AddTo(canvas);
    CheatsMenu::AddTo(canvas);
    TeleportMenu::AddTo(canvas);
    PlanetSelectMenu::AddTo(canvas);
    LoadingMenu::New(canvas);
    PerformanceOverlay::AddTo(canvas);
    DebugConsole::AddTo(canvas);
    SceneObject& sound = scene.Add("Sound");
    sound.Add<SoundPlayer>();
    sound.Add<MusicPlayer>();
    scene.Add("Scenes").Add<SceneLoader>();
    SceneObject& parts = scene.Add("Parts");
    parts.Add<ColorPalettes>();
    parts.Add<PartsLoader>();
    parts.Add<IconRenderer>();
    scene.Add("Planets").Add<PlanetLoader>();
    // Loader starts the planetarium and enters the first world through WorldSession, then reads
    // that world through PersistentSaves, so both must be here by then.
    SceneObject& worlds = scene.Add("Worlds");
    worlds.Add<PersistentSaves>();
    worlds.Add<WorldSession>();
    worlds.Add<SaveAlarm>();
    worlds.Add<AstronautManager>();
    Online::AddTo(scene);
}

// Only registers the builder when the program starts. The objects come into being when the Base
// scene is loaded, by Loader or, for a scene that SceneLoader doesn't know, by OpenFirstScene.
AT_START { SceneLoader::Register(SceneType::Base, BuildBaseScene); };
}
