// The scene that stays for the whole run: everything that outlives a change of scenes.
#include "engine/canvas/Canvas.h"
#include "engine/scene/Scene.h"
#include "game/app/SceneLoader.h"
#include "game/astronauts/AstronautManager.h"
#include "game/environment/PlanetLoader.h"
#include "game/icons/IconRenderer.h"
#include "game/paint/ColorPalettes.h"
#include "game/parts/PartsLoader.h"
#include "game/saves/PersistentSaves.h"
#include "game/saves/WorldSession.h"
#include "game/ui/dialogs/LoadingMenu.h"

namespace {
void BuildBaseScene(Scene& scene) {
    LoadingMenu::New(Canvas::New(scene).rect());
    scene.Add("Scenes").Add<SceneLoader>();
    SceneObject& parts = scene.Add("Parts");
    parts.Add<ColorPalettes>();
    parts.Add<PartsLoader>();
    parts.Add<IconRenderer>();
    scene.Add("Planets").Add<PlanetLoader>();
    SceneObject& worlds = scene.Add("Worlds");
    worlds.Add<PersistentSaves>();
    worlds.Add<WorldSession>();
    worlds.Add<AstronautManager>();
}

const bool known = (SceneLoader::Register(SceneType::Base, BuildBaseScene), true);
}
