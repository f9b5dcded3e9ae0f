// How a flight begins: the world as it was left, or a new rocket on the pad.
#include <algorithm>

#include "engine/log/Log.h"
#include "game/astronauts/EVASpawner.h"
#include "game/audio/MusicPlayer.h"
#include "game/environment/WorldEnvironment.h"
#include "game/flight/FlightShaders.h"
#include "game/flight/FlightUI.h"
#include "game/flight/GameManager.h"
#include "game/flight/cameras/FreeCameraDebug.h"
#include "game/flight/cameras/WorldCameraController.h"
#include "game/flight/cameras/WorldCameras.h"
#include "game/localisation/Loc.h"
#include "game/map/FlightTrackerMenu.h"
#include "game/map/MapFocusManager.h"
#include "game/map/MapScene.h"
#include "game/planets/Planetarium.h"
#include "game/rockets/Rocket.h"
#include "game/rockets/RocketAssembly.h"
#include "game/saves/GameSave.h"
#include "game/saves/LaunchedBuild.h"
#include "game/saves/PersistentSaves.h"
#include "game/saves/PlayerAddress.h"
#include "game/saves/RevertBackups.h"
#include "game/scenes/SceneLoader.h"
#include "game/terrain/TerrainColliderManager.h"
#include "game/time/TimewarpManager.h"
#include "game/ui/dialogs/TextPopupMenu.h"
#include "game/ui/screens/ScreenManager.h"
#include "game/world/DestroyReason.h"
#include "game/world/PlayerController.h"
#include "game/world/WorldSimulation.h"
#include "game/world/WorldView.h"
#include "game/world/places/SpaceCenter.h"
#include "game/world/places/StaticObject.h"

namespace {
constexpr double nearestCamera = 4, farthestCamera = 200000;  // metres from the rocket
constexpr double launchView = 4.5;                            // times the radius of the rocket that is looked at
constexpr double nearestLaunchView = 30, farthestLaunchView = 80;
constexpr double freeAroundLaunch = 5;  // metres that a launch needs beside others
constexpr double freeAroundPeople = 20;

// For the pad; in flight, EnvironmentAudio chooses.
void StartMusic() {
    // The old music stops in either case; the launch pad list follows only for a rocket that
    // hasn't flown yet.
    const Rocket* rocket = PlayerController::ActiveRocket();
    MusicPlayer::StopMusic();
    if (rocket && !rocket->HasFlown()) MusicPlayer::PlayMusicPlaylist("launchPad");
}
}

// isOpen turns true only after OpenWorld has returned. An exception on the way is logged, the
// flight screen is hidden, and the home scene opens with the text of the problem.
void GameManager::OnStart() {
    if (!cameras) return;
    isOpen = false;
    try {
        OpenWorld();
        isOpen = true;
    } catch (const std::exception& problem) {
        Log::Error(std::string("flight: ") + problem.what());
        mainScreen->object().SetActive(false);  // it would look for a world
        SceneLoader::main->LoadHomeScene(problem.what());
    }
}

// The order matters. The camera handlers are registered before the save is loaded, the space
// centre has its location before SurroundView positions static objects, and a launch comes after
// loading because it clears the pad of vessels that the save brought in. Each throw here ends in
// the catch of OnStart.
void GameManager::OpenWorld() {
    if (!ui->problem.empty()) throw std::runtime_error(ui->problem);
    const Journey& journey = SceneLoader::CurrentJourney();
    ScreenManager::main->Initialize(*mainScreen);
    SetUpCameras();
    FlightShaders::MakeReady();
    auto save = PersistentSaves::main->TryLoadWorldPersistent(journey.launch);
    if (!save) throw std::runtime_error(Loc::World_Not_Loaded().ToString());
    // Must come before the player's location is read from the save below, so that a launch doesn't
    // start from the old view.
    if (journey.launch) save->ResetView();
    PlaceSpaceCenter();
    SurroundView(PlayerAddress::GetPlayerLocation(*save, {}));
    FreeCameraDebug::main->LoadViewMode();
    MapScene::Begin();
    GameSave::Load(*save, false);
    if (journey.launch) LaunchFromPad(*save, journey.launchLocationId);
    // True for a world that is resumed with no player named in its save. The tracker then opens
    // once the terrain is there, but only if the world holds someone to choose. The flag is
    // captured by value, so the callback doesn't depend on this call's locals.
    const bool isNobodyFlown = !journey.launch && !PlayerAddress::IsPlayerAddress(save->playerAddress);
    worldEnvironment->InstantLoadTerrain({}, [isNobodyFlown] {
        if (isNobodyFlown && WorldSimulation::main->GetAllPlayerCount() > 0) FlightTrackerMenu::main->Open(false);
        PersistentSaves::main->TellOfBrokenFlight();
    });
    StartMusic();
}

void GameManager::SetUpCameras() {
    worldCamera().Initialize(*screenInputs_World, -1, nearestCamera, farthestCamera, {25, 0, 0});
    GameSave::onCreate.Add(this, &GameManager::RememberCameras);
    GameSave::onLoad.Add(this, &GameManager::RestoreCameras);
}

// Counterpart of RestoreCameras: rotation goes out as Euler angles and comes back through
// FromEuler, so a change to one needs the same change in the other.
void GameManager::RememberCameras(GameSave& save) {
    const GameCamera& camera = worldCamera();
    save.worldCamera = {ToEuler(camera.cameraHolder->transform.localRotation()), float(camera.distance)};
    save.worldCameraFraming = camera.framingCenter;
}

void GameManager::RestoreCameras(const GameSave& save) {
    GameCamera& camera = worldCamera();
    camera.cameraHolder->transform.SetLocalRotation(FromEuler(Double3(save.worldCamera.rotation)));
    camera.distance = save.worldCamera.distance;
    // Both centres are set, so no gap between the present and the wanted framing is left over from
    // before the load.
    camera.framingCenter = camera.targetFramingCenter = save.worldCameraFraming;
    gameCamerasManager->FixCameraRotation();
}

void GameManager::PlaceSpaceCenter() {
    Planet& home = *Planetarium::main->originPlanet;
    WorldLocation& place = *spaceCenter->object().Get<StaticObject>()->location;
    // The position counts from the planet's centre: one radius along negative z, which puts the
    // site at the height of the nominal radius, with no velocity.
    place.SetValue({0, &home, true, {0, 0, -home.radius}, {}});
}

// The view location is set first; environment, static objects and terrain colliders are then
// prepared around that same view.
void GameManager::SurroundView(const Location& view) {
    WorldView::main->SetViewLocation(view);
    worldEnvironment->CreateEnvironment(*worldCamera().cam, *cameras->scaledWorldCamera);
    worldEnvironment->PositionStaticObjects(view);
    TerrainColliderManager::UpdatePlanet(*view.planet);
}

// A build that can't be loaded becomes an empty BuildSave. The revert point is written only after
// a successful launch, and it holds the world as passed in together with the build and its pad, so
// the same launch can be repeated.
void GameManager::LaunchFromPad(const GameSave& world, LaunchLocationId place) {
    const auto build = PersistentSaves::main->TryLoadBuildPersistent();
    const LaunchedBuild launched{build ? *build : BuildSave(), place};
    if (!Launch(launched)) return;
    PersistentSaves::main->SaveRevertToLaunch(world, launched);
    RevertBackups::ClearStack();  // they lead into earlier flights
}

void GameManager::ClearLaunchPad(const LaunchLocation& launch) {
    const Double3 place = WorldView::ToPlanet_Pos(launch.position);
    const Location& view = WorldView::main->viewLocation;
    // Positions are brought into the frame of the view before the distance is taken, and a vessel
    // at another planet never counts as near.
    const auto isWithin = [&](const Player& player, double reach) {
        const Double3 way = player.location->ToTargetRelative_Pos(view.surfaceRelative) - place;
        return player.location->planet == view.planet && way.IsShorterThan(reach);
    };
    for (Rocket* rocket : WorldSimulation::main->rockets()) {
        // The rocket's own radius is added to the margin: one with a radius of 8 m is removed when
        // its location is less than 13 m from the launch position.
        if (!isWithin(*rocket, rocket->radius + freeAroundLaunch)) continue;
        RocketAssembly::DestroyRocket(*rocket, DestroyReason::Intentional, Crew::GoesHome);
    }
    for (Astronaut_EVA* astronaut : WorldSimulation::main->astronauts())
        if (isWithin(*astronaut, freeAroundPeople)) EVASpawner::DestroyAstronaut(*astronaut, false);  // he goes home
}

// The pad is cleared before the new rocket exists, since it would otherwise stand within reach
// itself. When no rocket can be made the result is false: player, camera and map focus stay as
// they were, but the pad has already been cleared.
bool GameManager::Launch(const LaunchedBuild& launched) {
    const LaunchLocation place = spaceCenter->GetLaunchLocation(launched.launchLocationId);
    ClearLaunchPad(place);
    Rocket* rocket = RocketAssembly::CreateRocketFromBlueprint(launched.build, place);
    if (!rocket) return false;
    PlayerController::SetPlayer(rocket);
    // A radius of 5 m gives 22.5 and is raised to 30, 10 m gives 45, and 20 m gives 90 and is cut
    // to 80.
    worldCamera().distance = std::clamp(rocket->radius * launchView, nearestLaunchView, farthestLaunchView);
    gameCamerasManager->FixCameraRotation();
    MapFocusManager::main->SetFocusTarget(rocket);
    return true;
}
