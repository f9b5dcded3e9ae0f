// The scene that stays for the whole run: everything that outlives a change of scenes.
#include "engine/canvas/Canvas.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/astronauts/AstronautManager.h"
#include "game/audio/MusicPlayer.h"
#include "game/audio/SoundPlayer.h"
#include "game/developer/DebugConsole.h"
#include "game/developer/PerformanceOverlay.h"
#include "game/environment/PlanetLoader.h"
#include "game/flight/cheats/CheatsMenu.h"
#include "game/flight/cheats/TeleportMenu.h"
#include "game/icons/IconRenderer.h"
#include "game/map/PlanetSelectMenu.h"
#include "game/online/Online.h"
#include "game/paint/ColorPalettes.h"
#include "game/parts/PartsLoader.h"
#include "game/saves/PersistentSaves.h"
#include "game/saves/SaveAlarm.h"
#include "game/saves/WorldSession.h"
#include "game/scenes/SceneLoader.h"
#include "game/settings/menu/SettingsMenu.h"
#include "game/ui/dialogs/LoadingMenu.h"

namespace {
// Builds one canvas that holds the shared menus and overlays, then plain scene objects that carry
// the components for sound, scene changes, parts, planets and saved worlds. Components are added
// in the order written, so one that looks for another while it is being constructed has to come
// after it. The function is not called from here: it is handed to SceneLoader under the Base type,
// which runs it when that scene is built.
void BuildBaseScene(Scene& scene) {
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
    SceneObject& worlds = scene.Add("Worlds");
    worlds.Add<PersistentSaves>();
    worlds.Add<WorldSession>();
    worlds.Add<SaveAlarm>();
    worlds.Add<AstronautManager>();
    Online::AddTo(scene);
}

// The builder is private to this file, so this registration is the one way to reach it.
AT_START { SceneLoader::Register(SceneType::Base, BuildBaseScene); };
}
