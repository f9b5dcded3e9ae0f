/*
 * Sets up the map in the flight scene in two steps. AddTo creates the camera, inputs and managers
 * and leaves the first two in GameManager; Begin reads them from there to initialise the map, so
 * it has to run after AddTo. Begin also registers Remember and Restore with the save's events, and
 * these carry the view, the focus, the target and the map mode into a save and back.
 */
#include "game/screens/map/MapScene.h"

#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/PlayerAddress.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/Navigation.h"
#include "game/tools/core/scene/CameraDiagonalFov.h"
#include "game/tools/ui/screens/ScreenInputs.h"

namespace {
// With 10 km to a unit, the camera can come as near as 4 km and go as far as 120 million km.
constexpr double nearest = 0.4, farthest = 12e6;  // units from what it looks at

GameCamera& AddCamera(Scene& scene) {
    GameCamera& camera = GameCamera::AddTo(scene, "Map Camera");
    Camera& lens = *camera.cam;
    lens.layers = Layer::Mask(Layer::Map);
    lens.hasShadows = false;
    // The planes reach well past the zoom range on both sides: 0.01 is below the nearest distance
    // of 0.4, and 1e9 is beyond the farthest of 12e6.
    lens.nearPlane = 0.01;
    lens.farPlane = 1e9;
    lens.fieldOfView = 60.9;
    lens.SetEnabled(false);
    lens.object().Add<CameraDiagonalFov>();
    lens.object().Add<BloomColorGrading>([](BloomColorGrading& film) {
        film.bloomThreshold = 2.2f;
        film.bloomIntensity = 0.3f;
        film.exposure = 1.2f;
    });
    return camera;
}

// In the save

void Remember(GameSave& save) {
    const GameCamera& camera = *GameManager::main->mapCamera;
    save.mapMode = MapModeSwitcher::Mode();
    save.mapCamera = {ToEuler(camera.cameraHolder->transform.localRotation()), float(camera.distance)};
    save.mapFocusAddress = PlayerAddress::FromSelectable(MapFocusManager::main->focusTarget.Value().get());
    save.targetAddress = PlayerAddress::FromSelectable(Navigation::main->target.Value().get());
    const Player* player = PlayerController::ActivePlayer();
    // Without an active player, or with one that has no inputs, false is saved.
    save.isTargetRelative = player && player->inputs && player->inputs->isTargetRelativeSAS;
}

void Restore(const GameSave& save) {
    GameCamera& camera = *GameManager::main->mapCamera;
    camera.cameraHolder->transform.SetLocalRotation(FromEuler(Double3(save.mapCamera.rotation)));
    camera.distance = save.mapCamera.distance;
    const Player* player = PlayerController::ActivePlayer();
    // The planet handed over with the focus address is that of the active player, or the origin
    // planet when nobody is active. The target's address gets none.
    Planet* here = player ? player->location->planet : Planetarium::main->originPlanet;
    MapFocusManager::main->SetFocusTarget(PlayerAddress::ToSelectable(save.mapFocusAddress, here));
    Navigation::main->SetTarget(PlayerAddress::ToSelectable(save.targetAddress, nullptr));
    if (player && player->inputs) player->inputs->isTargetRelativeSAS = save.isTargetRelative;
    // The mode is set last, because its change makes the selection menu refresh, and that reads
    // the target restored above.
    MapModeSwitcher::main->mapMode = save.mapMode;
}
}

void MapScene::AddTo(Scene& scene, RectTransform& marks) {
    GameManager& game = *GameManager::main;
    game.mapCamera = AddCamera(scene);
    game.screenInputs_Map = scene.Add("Map Inputs").Add<ScreenInputs>();
    SceneObject& map = scene.Add("Map");
    map.Add<MapFocusManager>();
    map.Add<MapModeSwitcher>();
    map.AddChild("Solar System").Add<MapEnvironment>();
    marks.object().Add<MapTextDrawer>();
}

void MapScene::Begin() {
    GameManager& game = *GameManager::main;
    game.mapCamera->Initialize(*game.screenInputs_Map, -1, nearest, farthest, {25, 0, 0});
    MapEnvironment::main->CreateEnvironment(*game.mapCamera->cam);
    MapFocusManager::main->Initialize(*game.screenInputs_Map, Planetarium::main->originPlanet);
    // Remember and Restore are free functions, so the environment is the object that they are
    // registered with.
    GameSave::onCreate.Add(MapEnvironment::main.get(), Remember);
    GameSave::onLoad.Add(MapEnvironment::main.get(), Restore);
}
