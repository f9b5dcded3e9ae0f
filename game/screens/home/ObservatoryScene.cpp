/*
 * Shows the open world's solar system with the star in the middle, at the time of its save.
 * OnStart loads the save, places the planets and the view, and sets isOpen as its last step. From
 * then on OnFrame runs the clock, moves the view by the player's input, and brings the camera and
 * the environment up to date, in that order. The view location in WorldView holds the pan and the
 * zoom from one frame to the next.
 */
#include "game/screens/home/ObservatoryScene.h"

#include "engine/canvas/Canvas.h"
#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/world/WorldView.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(ObservatoryScene)

namespace {
constexpr double nearestCamera = 700, farthestCamera = 2500, firstDistance = 3;  // the last one in radii of the star
constexpr double closest = 1.1;                                                  // radii: never into the star
}

void ObservatoryScene::OnStart() {
    ScreenManager::main->Initialize(*mainScreen);
    GameCamera& camera = *cameras->worldCamera;
    // The first distance equals the nearest, so the camera begins as close as it may come.
    camera.Initialize(*screenInputs, nearestCamera, nearestCamera, farthestCamera, {90, 0, 0});
    camera.minVerticalAngle = 8;
    camera.maxVerticalAngle = 85;
    const auto save = PersistentSaves::main->TryLoadWorldPersistent(false);
    // Goes back to the title with the reason. isOpen stays false, so OnFrame leaves the half-made
    // scene alone until it is replaced.
    if (!save) return SceneLoader::main->LoadHomeScene(PersistentSaves::WhyNoFlight());
    clock.worldTime = save->worldTime;
    Planet& star = *Planetarium::main->rootPlanet;
    Planetarium::main->UpdatePlanetLocations_ForObservatory(clock.worldTime);
    // Three radii from the star's centre along -z. MoveView relies on z being negative.
    WorldView::main->SetViewLocation({clock.worldTime, &star, false, {0, 0, -firstDistance * star.radius}, {}});
    worldEnvironment->CreateEnvironment(*camera.cam, *cameras->scaledWorldCamera);
    worldEnvironment->ShowSunsFace();
    camera.cameraSpace->transform.SetRotation(FromEuler({270, 0, 0}));
    worldEnvironment->InstantLoadTerrain(WorldView::GetCameraSolarSystemPosition(camera.cam->transform().position()),
                                         [] {});
    isOpen = true;
}

void ObservatoryScene::OnFrame() {
    if (!isOpen) return;
    RunTime();
    MoveView();
    cameras->worldCamera->PositionCamera(false);
    worldEnvironment->UpdateEnvironment(cameras->worldCamera->cam->transform());
}

void ObservatoryScene::RunTime() {
    if (Input::WentDown(Key::Comma)) clock.DecelerateTime();
    if (Input::WentDown(Key::Period)) clock.AccelerateTime();
    clock.worldTime += clock.timewarpSpeed * Clock::frameStep;
    Planetarium::main->UpdatePlanetLocations_ForObservatory(clock.worldTime);
}

void ObservatoryScene::MoveView() {
    Location view = WorldView::main->viewLocation;
    const double radius = closest * view.planet->radius;
    // The distance is scaled by the zoom but held at 1.1 radii. From z = -3 radii a factor of 0.5
    // gives -1.5; the next would give -0.75 and is held at -1.1. As z alone keeps this distance,
    // no drag sideways can lead into the star.
    if (screenInputs->zoom) view.pos.z = -std::max(std::abs(view.pos.z * screenInputs->zoom->factor), radius);
    if (screenInputs->drag) {
        // A share of the screen's width and height together, so a drag does the same at any
        // resolution.
        const Vector2 moved = screenInputs->drag->delta / float(Screen::width() + Screen::height());
        // Scaled by the distance, so the view moves faster from farther out. At z = -3 radii a
        // share of 0.1 moves x by 2 * 3 * 0.1 = 0.6 radii.
        view.pos.x -= 2 * view.pos.z * moved.x;
        view.pos.y -= 2 * view.pos.z * moved.y;
    }
    // The view has to carry the same time as the planets, which RunTime has just moved.
    view.time = clock.worldTime;
    WorldView::main->SetViewLocation(view);
}

namespace {
void BuildObservatory(Scene& scene) {
    scene.Add("View").Add<WorldView>();
    ObservatoryScene& observatory = scene.Add("Observatory").Add<ObservatoryScene>();
    observatory.cameras = WorldCameras::AddTo(scene);
    observatory.worldEnvironment = scene.Add("Environment").Add<WorldEnvironment>();
    observatory.mainScreen = Make::Screen(Canvas::New(scene).rect(), "Observatory");
    observatory.mainScreen->pauseWhileOpen = false;
    observatory.screenInputs = scene.Add("Inputs").Add<ScreenInputs>();
    observatory.screenInputs->owner = observatory.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();
}

AT_START { SceneLoader::Register(SceneType::Observatory, BuildObservatory); };
}
