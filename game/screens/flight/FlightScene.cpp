// What stands in the flight scene before it begins.
#include "engine/canvas/Canvas.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/screens/flight/FlightUI.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/cameras/FreeCameraDebug.h"
#include "game/screens/flight/cameras/SmoothMotion.h"
#include "game/screens/flight/cameras/UnderwaterEffect.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/screens/flight/readouts/FlightInstruments.h"
#include "game/screens/map/MapScene.h"
#include "game/ships/cameras/EnvironmentAudio.h"
#include "game/ships/cameras/InteriorView.h"
#include "game/ships/cameras/PostProcessPasses.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/effects/EffectManager.h"
#include "game/ships/effects/ExplosionManager.h"
#include "game/ships/effects/FlameTrenchSmoke.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/environment/site/LaunchSite.h"
#include "game/space/terrain/TerrainColliderManager.h"
#include "game/space/world/WorldView.h"
#include "game/space/world/places/SpaceCenter.h"
#include "game/space/world/places/StaticObject.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/scene/CameraDiagonalFov.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "game/tools/ui/screens/SteersBehindScreen.h"

COMPONENT(FlightInstruments)

namespace {
// Makes the space centre without a position. The WorldLocation sits on the place itself and the
// launch site hangs below its holder child; GameManager::PlaceSpaceCenter fills in the location
// when the flight opens.
SpaceCenter& AddSpaceCenter(Scene& scene) {
    SceneObject& place = scene.Add("Space Centre");
    SceneObject& holder = place.AddChild("Holder");
    WorldLocation& location = place.Add<WorldLocation>();
    // PlaceSpaceCenter finds the location through this StaticObject, so it has to be wired here.
    place.Add<StaticObject>([&](StaticObject& object) {
        object.location = location;
        object.holder = holder;
    });
    SpaceCenter& made = place.Add<SpaceCenter>();
    made.site = LaunchSite::AddToPlanet(holder, 0);
    return made;
}

// Needs a finished GameManager::main, because FlightUI::Build writes the part selection into it.
// Build also switches the map key off if there is no MapModeSwitcher by then, so the map is added
// before the flight screen.
void AddControls(Scene& scene, GameManager& manager) {
    RectTransform& canvas = Canvas::New(scene).rect();
    MapScene::AddTo(scene, Make::Area(canvas));
    manager.mainScreen = Make::Screen(canvas, "Flight");
    manager.mainScreen->pauseWhileOpen = false;
    manager.mainScreen->object().Add<SteersBehindScreen>();
    manager.ui = manager.mainScreen->object().Add<FlightUI>();
    manager.screenInputs_World = scene.Add("World Inputs").Add<ScreenInputs>();
    // Both inputs answer to the flight screen. screenInputs_Map isn't set in this function itself,
    // yet it must exist by this line.
    manager.screenInputs_World->owner = manager.screenInputs_Map->owner = manager.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();
}

// Makes the objects of the flight and ties them to the GameManager, but loads no world: that waits
// for GameManager::OnStart. Whatever is read through the manager further down has to be assigned
// first.
void BuildFlightScene(Scene& scene) {
    SceneObject& managers = scene.Add("Managers");
    managers.Add<WorldView>();
    managers.Add<WorldSimulation>();
    scene.Add("Solid ground").Add<TerrainColliderManager>();
    GameManager& manager = managers.Add<GameManager>();
    manager.instruments = managers.Add<FlightInstruments>();
    // Going from 1 to 5 plays the fast ticking, going from 5 to 1 the slow one.
    manager.instruments->timewarp.onSpeedChanged.Add([](double before, double now) {
        SoundPlayer::PlayUIClip({now > before ? "clockTickingFast" : "clockTickingSlow"});
    });
    // worldCamera() reads through this pointer, so the lens, the interior view and everything else
    // that asks for the camera come after it.
    manager.cameras = WorldCameras::AddTo(scene);
    manager.cameras->scaledWorldCamera->object().Add<CameraDiagonalFov>();
    SceneObject& lens = manager.worldCamera().cam->object();
    lens.Add<CameraDiagonalFov>();
    lens.Add<UnderwaterEffect>([&](UnderwaterEffect& water) { water.postProcess = lens.Get<PostProcessPasses>(); });
    InteriorView::eye = manager.worldCamera().cam;
    manager.gameCamerasManager = managers.Add<WorldCameraController>();
    managers.Add<SmoothMotion>();
    managers.Add<EnvironmentAudio>();
    managers.Add<FreeCameraDebug>();
    managers.Add<InteriorView>();
    manager.worldEnvironment = scene.Add("Environment").Add<WorldEnvironment>();
    manager.spaceCenter = AddSpaceCenter(scene);
    EffectManager::AddTo(scene).object().Add<ExplosionManager>();
    // The smoke is attached to the site that AddSpaceCenter has just made, so the order of these
    // lines matters.
    FlameTrenchSmoke::AddToPads(*manager.spaceCenter->site);
    AddControls(scene, manager);
}

// Only hands the builder over at program start; the scene is built when the loader wants one of
// type Game.
AT_START { SceneLoader::Register(SceneType::Game, BuildFlightScene); };
}
