/*
 * Drives the flight frame by frame and handles leaving it. Each frame reads the keys first, then
 * moves the world, then shows it, and only then updates readouts, HUD, reentry and sound, which
 * therefore see the state after the move. The view location links these steps: it is worked out
 * from the player or the free camera between the two halves of the simulation. Nothing runs before
 * OpenWorld has set isOpen, and while the terrain loads, presses are only noted. It also listens
 * for a change of player and for loaded saves, to bring the HUD and its clocks up to date.
 */
#include "game/screens/flight/GameManager.h"

#include "engine/frame/Clock.h"
#include "engine/graphics/shaders/Programs.h"
#include "engine/input/LatePresses.h"
#include "game/screens/flight/FlightUI.h"
#include "game/screens/flight/WorldPartSelection.h"
#include "game/screens/flight/cameras/FreeCameraDebug.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/screens/flight/readouts/FlightInstruments.h"
#include "game/screens/map/MapFrame.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/burns/MapManeuvers.h"
#include "game/ships/aero/reentry/ReentryColliders.h"
#include "game/ships/aero/reentry/ReentryManager.h"
#include "game/ships/cameras/EnvironmentAudio.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/cameras/InteriorView.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/parts/menu/PartPicker.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/terrain/scatter/GroundObjectsManager.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/DevelopmentMode.h"
#include "game/tools/settings/ShadowSettings.h"
#include "game/tools/settings/menu/SettingsMenu.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(GameManager)

namespace {
constexpr double autosaveTime = 15;  // seconds between two ways back

LatePresses latePresses;  // while the loading screen hides the flight

// Presses noted during loading are delivered just before the HUD reads its keys, so they count as
// pressed in this frame. If the screen doesn't take keys then, they are dropped and can't take
// effect later.
void ReadKeys(const MenuScreen& screen, FlightUI& ui) {
    if (!screen.TakesKeys()) return latePresses.Forget();
    latePresses.Deliver();
    ui.ProcessInputs();
}
}

// The handlers are in place before the scene has given this object its ui, cameras and
// instruments. That is why OnPlayerChanged and BeginClocksAnew check their pointers.
GameManager::GameManager() {
    main = this;
    SceneState::gameManager = this;
    PlayerController::onPlayerChanged.Add(this, &GameManager::OnPlayerChanged);
    GameSave::onLoad.Add(this, &GameManager::BeginClocksAnew);
    SettingsMenu::beforeSceneReopens.Add(this, [] { SavePersistent(); });
}
GameManager::~GameManager() {
    ReentryColliders::ClearMeshCache();
    // Takes back what FlightShaders::MakeReady switched on for the flight.
    Programs::lampsMayChange = false;
}

GameCamera& GameManager::worldCamera() const { return *cameras->worldCamera; }

// A frame

void GameManager::OnFrame() {
    if (!isOpen) return;
    // The world stands still meanwhile; ReadKeys hands these presses on in the first frame after
    // loading.
    if (WorldEnvironment::IsLoading()) return latePresses.Note();
    if (ui) ReadKeys(*mainScreen, *ui);
    if (DevelopmentMode::isOn() && FreeCameraDebug::main) {
        FreeCameraDebug::main->Debug_Inputs();
        FreeCameraDebug::main->Debug_CinematicShotsUpdate();
    }
    // If the ground for the new view is missing, the rest of the frame is skipped: no picture
    // update, no autosave, no pause menu. The keys have been read by then.
    if (!MoveWorld() || !cameras) return;
    ShowWorld();
    if (MapModeSwitcher::Mode()) MapFrame::RunUpdate();
    MapManeuvers::RunUpdate();  // burns that are done leave the plan before the next one is worked out anew
    Maneuvers::RefreshNextOfPlayer();
    instruments->navigation.RunUpdate();
    ui->RunUpdate();
    ReentryManager::RunReentry(MapModeSwitcher::Mode());
    ReentryManager::RunReentryAudio();
    EnvironmentAudio::main->RunUpdate(worldCamera().cam->transform().position());
    RunRevertAutosave();
    ui->OpenPauseMenuOnBackButton();
}

// Part 1 comes before the view is worked out, so the view follows where the player is now. Part 2
// gets the old and the new view and is left out when there is no ground for the new one; the
// caller then shows nothing new either.
bool GameManager::MoveWorld() {
    WorldSimulation::main->RunUpdate_Part1();
    PlayerController::RunUpdate_DampSwitchOffset();
    const Location before = WorldView::main->viewLocation, now = GetViewLocation(before);
    if (worldEnvironment && !worldEnvironment->HasGroundFor(now)) return false;
    WorldSimulation::main->RunUpdate_Part2(before, now);
    return true;
}

// In map mode the world camera still follows the view location but takes no input and no clicks.
// Shadows, environment and ground objects are kept up in both modes.
void GameManager::ShowWorld() {
    if (MapModeSwitcher::Mode()) {
        worldCamera().focusPoint = WorldView::FromPlanet_Pos(WorldView::main->viewLocation.pos);
        worldCamera().PositionCamera(false);
    } else {
        gameCamerasManager->ProcessWorldCameraInputs();
        if (gameSelect) gameSelect->ProcessClicking();
    }
    ShadowSettings::SetGameShadows(worldCamera().distance, WorldView::main->viewLocation.surfaceRelative);
    worldEnvironment->UpdateEnvironment(worldCamera().cam->transform());
    GroundObjectsManager::RunUpdate();
}

// Runs after each loaded save, so a world just loaded isn't saved again at once but only after a
// full interval.
void GameManager::BeginClocksAnew() {
    lastRevertSaveTime = Clock::time;
    if (ui) ui->ResetCountdown();
}

// Who looks at the place of his crash keeps the ways back to the flight before it.
void GameManager::RunRevertAutosave() {
    // After a save at 100 seconds, a frame at exactly 115 still waits and the next one saves.
    if (Clock::time <= lastRevertSaveTime + autosaveTime) return;
    lastRevertSaveTime = Clock::time;
    const Player* player = PlayerController::ActivePlayer();
    const bool isFlying = player && player->hasControl;
    // The running world is saved even without a player or without control; only the additional way
    // back is left out then.
    if (PersistentSaves::main) PersistentSaves::main->SaveRunningWorld({.addRevertBackup = isFlying});
}

// Without a player and without the free camera the fallback is returned as it is, with its old
// time. The free camera takes precedence over the player and starts from the fallback; a player
// without physics is found by his stored location.
Location GameManager::GetViewLocation(const Location& fallback) {
    const Player* player = PlayerController::ActivePlayer();
    const bool isFree = FreeCameraDebug::IsOn();
    if (!player && !isFree) return fallback;
    Location place = fallback;
    if (isFree) FreeCameraDebug::main->ApplyFreeView(place);
    else place = player->physics ? player->physics->GetLocation() : player->location->Value();
    // MoveWorld has damped this offset just before, so after a change of player the view glides
    // over instead of jumping.
    place.pos += Double3(PlayerController::SwitchOffset());
    // Close to a planet the view is expressed relative to its turning surface, further out it
    // isn't. With a radius of 1000 and a threshold of 100, a distance of 1050 from the centre is
    // low, while exactly 1100 no longer is.
    const bool low = place.pos.IsShorterThan(place.planet->radius + Planet::surfaceRelative_Threshold);
    Location view = place.ToTargetRelative(low);
    view.time = TimewarpManager::WorldTime();
    return view;
}

// What others ask for

void GameManager::SavePersistent() {
    if (PersistentSaves::main) PersistentSaves::main->SaveRunningWorld({.keep = true});
}

// The world is saved first, while the flight is still there to be read; ExitToSpaceCenter keeps
// the same order.
void GameManager::ExitToBuild(bool askBuildNew) {
    SavePersistent();
    SceneLoader::main->LoadBuildScene(askBuildNew);
}

void GameManager::ExitToSpaceCenter() {
    SavePersistent();
    SceneLoader::main->LoadHubScene();
}

// The new player may be null, and the HUD accepts that. Menus, timewarp, navigation target and
// window view belonged to the previous player, so none of them is carried over unchecked.
void GameManager::OnPlayerChanged(Player*, Player* now) {
    PartPicker::Close();
    if (ui) ui->SetTarget(now);
    PartSelection::UpdateOwnership();
    if (TimewarpManager::main) TimewarpManager::main->CheckStopTimewarp_ForChangePlayer();
    if (instruments) instruments->navigation.SetTarget(nullptr);
    InteriorView::interiorView = false;  // whoever looked out of the old one's window is outside again
}
