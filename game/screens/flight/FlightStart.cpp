// How a flight begins: the world as it was left, or a new rocket on the pad.
#include <algorithm>

#include "engine/log/Log.h"
#include "engine/particles/SpriteSheet.h"
#include "engine/tasks/Task.h"
#include "game/screens/flight/FlightShaders.h"
#include "game/screens/flight/FlightUI.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/GamePauseMenu.h"
#include "game/screens/flight/cameras/FreeCameraDebug.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/screens/map/FlightTrackerMenu.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapScene.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/LaunchRoom.h"
#include "game/ships/saves/LaunchedBuild.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/PlayerAddress.h"
#include "game/ships/saves/RevertBackups.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/TerrainColliderManager.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"
#include "game/space/world/places/SpaceCenter.h"
#include "game/space/world/places/StaticObject.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/screens/ScreenManager.h"

namespace {
constexpr double nearestCamera = 4, farthestCamera = 200000;  // metres from the rocket
constexpr double launchView = 4.5;                            // times the radius of the rocket that is looked at
// In metres. With 4.5 times the radius, rockets below a radius of about 6.7 get the nearest view
// and those above about 17.8 the farthest.
constexpr double nearestLaunchView = 30, farthestLaunchView = 80;

// For the pad; in flight, EnvironmentAudio chooses.
void StartMusic() {
    const Rocket* rocket = PlayerController::ActiveRocket();
    // Whatever played before stops in any case. Without an active rocket, or with one that has
    // already flown, nothing new starts here.
    MusicPlayer::StopMusic();
    if (rocket && !rocket->HasFlown()) MusicPlayer::PlayMusicPlaylist("launchPad");
}

// Whoever is to fly, but still waits in a rocket on another pad, changes over. Returns their names.
std::string FetchCrew(const BuildSave& build) {
    // A seat counts if its astronaut also has a seat in some part of the new build.
    const auto isToFly = [&](const CrewModule::Seat& seat) {
        return seat.HasAstronaut() &&
               std::ranges::any_of(build.parts, [&](const PartSave& part) { return part.Seats(seat.Astronaut); });
    };
    std::string names;
    for (const Rocket* rocket : WorldSimulation::main->rockets()) {
        // Crews of rockets that have flown are left where they are, even if the build names them.
        if (rocket->HasFlown()) continue;
        for (CrewModule* crew : rocket->GetModules<CrewModule>())
            for (CrewModule::Seat& seat : crew->seats) {
                if (!isToFly(seat)) continue;
                // The name is noted before the seat gives its astronaut up. Two of them give "A,
                // B"; nobody gives an empty string, which keeps Launch from showing a message.
                names += (names.empty() ? "" : ", ") + seat.Astronaut;
                seat.RemoveAstronaut();
            }
    }
    return names;
}

// Once the ground is there: before, the music tells its title.
Task<> TellWhoMoved(std::string names, std::string ship) {
    // Waits at least one frame, even when nothing is loading. The strings are parameters by value
    // because this goes on after Launch has returned and its own strings are gone.
    do co_await NextFrame();
    while (WorldEnvironment::IsLoading());
    MsgDrawer::ShowMsg(Loc::Moved_Astronaut_To().Inject(names, "name").Inject(ship, "place"));
}
}

// isOpen stays false until OpenWorld has come through, and OnFrame does nothing until then. An
// exception on the way is logged and leads to the home scene with its text, so OpenWorld may
// simply throw.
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

// Opens the journey in an order that later steps rely on: cameras listen before the save is
// loaded, the surroundings stand before ships appear, and a launch comes after the load because it
// clears the pad of ships that are already in the world.
void GameManager::OpenWorld() {
    // FlightUI keeps a failure of its construction as text instead of throwing it; here it ends
    // the opening.
    if (!ui->problem.empty()) throw std::runtime_error(ui->problem);
    const Journey& journey = SceneLoader::CurrentJourney();
    ScreenManager::main->Initialize(*mainScreen);
    // Subscribes RestoreCameras to GameSave::onLoad. After GameSave::Load it would be too late for
    // this save.
    SetUpCameras();
    FlightShaders::MakeReady();
    SpriteSheet::Get();  // paints it: else that would hold up the first smoke
    auto save = PersistentSaves::main->TryLoadWorldPersistent(journey.launch);
    if (!save) throw std::runtime_error(PersistentSaves::WhyNoFlight());
    if (journey.launch) save->ResetView();
    // Before SurroundView, which positions the static objects, the space centre among them.
    PlaceSpaceCenter();
    SurroundView(PlayerAddress::GetPlayerLocation(*save, {}));
    FreeCameraDebug::main->LoadViewMode();
    MapScene::Begin();
    GameSave::Load(*save, false);
    if (journey.launch) LaunchFromPad(*save, journey.launchLocationId);
    // A launch brings its own player, so only a world that is resumed can be without one.
    const bool isNobodyFlown = !journey.launch && !PlayerAddress::IsPlayerAddress(save->playerAddress);
    // The flag is copied into the callback, which therefore doesn't depend on the save, a local of
    // this function.
    worldEnvironment->InstantLoadTerrain({}, [this, isNobodyFlown] {
        if (isNobodyFlown && !FreeCameraDebug::IsOn()) OfferSomebody();
        PersistentSaves::main->TellOfBrokenFlight();
    });
    StartMusic();
}

// The ways back, and in front of them whoever there is to fly.
void GameManager::OfferSomebody() {
    ui->gamePauseMenu->Open();
    const auto isWreck = [](const Player* player) { return player->Kind() == PlayerType::Debri; };
    // all_of is also true for an empty list, so the tracker stays shut both when only wrecks are
    // left and when there is nothing at all. The pause menu is open in either case.
    if (!std::ranges::all_of(WorldSimulation::main->players(), isWreck)) FlightTrackerMenu::main->Open();
}

// From here on the camera's state is written into each save that is created and taken back from
// each one that is loaded.
void GameManager::SetUpCameras() {
    worldCamera().Initialize(*screenInputs_World, -1, nearestCamera, farthestCamera, {25, 0, 0});
    GameSave::onCreate.Add(this, &GameManager::RememberCameras);
    GameSave::onLoad.Add(this, &GameManager::RestoreCameras);
}

// Folds two turns into one: the holder's own rotation and the turn its camera space has made since
// the start. With 30 degrees on the holder and 15 on the space, y is saved as 45. RestoreCameras
// relies on this and puts the whole turn on the holder.
void GameManager::RememberCameras(GameSave& save) {
    const GameCamera& camera = worldCamera();
    Double3 turn = ToEuler(camera.cameraHolder->transform.localRotation());
    turn.y += gameCamerasManager->TurnSinceStart(camera.cameraSpace->transform);
    save.worldCamera = {turn, float(camera.distance)};
    save.worldCameraFraming = camera.framingCenter;
}

void GameManager::RestoreCameras(const GameSave& save) {
    GameCamera& camera = worldCamera();
    // The saved rotation already contains the turn of the space, which would otherwise count
    // twice.
    camera.cameraSpace->transform.SetRotation(NoRotation());
    camera.cameraHolder->transform.SetLocalRotation(FromEuler(Double3(save.worldCamera.rotation)));
    camera.distance = save.worldCamera.distance;
    // Current and target centre are set together, so the framing has no way left to go after
    // loading.
    camera.framingCenter = camera.targetFramingCenter = save.worldCameraFraming;
    gameCamerasManager->FixCameraRotation();
}

void GameManager::PlaceSpaceCenter() {
    Planet& home = *Planetarium::main->originPlanet;
    WorldLocation& place = *spaceCenter->object().Get<StaticObject>()->location;
    // Positions are measured from the planet's centre, so this point lies on the sphere of its
    // radius, on the negative z axis: a radius of 1000 gives {0, 0, -1000}. It is relative to the
    // surface and so turns with the planet.
    place.SetValue({0, &home, true, {0, 0, -home.radius}, {}});
}

// The view location comes first, since converting between scene and planet positions depends on
// it. The view must name a planet: it is dereferenced here.
void GameManager::SurroundView(const Location& view) {
    WorldView::main->SetViewLocation(view);
    worldEnvironment->CreateEnvironment(*worldCamera().cam, *cameras->scaledWorldCamera);
    worldEnvironment->PositionStaticObjects(view);
    TerrainColliderManager::main->UpdatePlanet(*view.planet);
}

// Without a readable build an empty one is tried. If no rocket comes of it, neither the way back
// to the launch nor the running world is saved.
void GameManager::LaunchFromPad(const GameSave& world, LaunchLocationId place) {
    const auto build = PersistentSaves::main->TryLoadBuildPersistent();
    LaunchedBuild launched{build ? *build : BuildSave(), place};
    if (!Launch(launched)) return;
    // Launch has made the new rocket the active one, so its name can be read only now.
    launched.name = PlayerController::ActiveRocket()->GetCustomOrDisplayName();
    // The world goes in as it was read from the save, without the new rocket; SaveRunningWorld
    // below then stores the world with it.
    PersistentSaves::main->SaveRevertToLaunch(world, launched);
    RevertBackups::ClearStack();  // they lead into earlier flights
    PersistentSaves::main->SaveRunningWorld({});
}

namespace {
// Debris, and whatever else nobody comes back for, unless it stands on a hill or still climbs
bool MayFallDown(const Rocket& ship) {
    // Debris qualifies at once, whatever else holds. Any other ship must be neither flyable nor
    // left behind, off the ground and without a burning engine.
    const bool isWanted = ship.IsPlayer() || ship.IsLeftBehind();
    return ship.IsDebri() || !(isWanted || ship.physics->IsOnGround() || ship.HasBurningEngines());
}
}

// Removes what would be in the new rocket's way and sends the crews home. Ships go if they are
// inside the room around the pad, or below it if MayFallDown holds; astronauts on foot go only if
// they are inside.
void GameManager::ClearLaunchPad(const LaunchLocation& launch) {
    // Planet and motion come from the view, only the position is the pad's. SurroundView must
    // therefore have set the view already.
    Location place = WorldView::main->viewLocation;
    place.pos = WorldView::ToPlanet_Pos(launch.position);
    const LaunchRoom room(place.GetPos_TargetRelative(true));
    const double time = TimewarpManager::WorldTime();
    for (Rocket* rocket : WorldSimulation::main->rockets()) {
        const RocketSave there(*rocket);
        if (room.Holds(there, time) || (MayFallDown(*rocket) && room.IsUnder(there, time)))
            rocket->Leave(Crew::GoesHome);
    }
    for (Astronaut_EVA* astronaut : WorldSimulation::main->astronauts())
        if (room.Holds(Astronaut_EVA_Save(*astronaut), time)) astronaut->Leave(Crew::GoesHome);
}

// Clearing the pad and fetching the crew both come before the rocket is made. Afterwards FetchCrew
// would find the new rocket too, which hasn't flown either, and empty its seats. If this returns
// false, those two steps have still happened.
bool GameManager::Launch(const LaunchedBuild& launched) {
    const LaunchLocation place = spaceCenter->GetLaunchLocation(launched.launchLocationId);
    ClearLaunchPad(place);
    const std::string movedHere = FetchCrew(launched.build);
    Rocket* rocket = RocketAssembly::CreateRocketFromBlueprint(launched.build, place);
    if (!rocket) return false;
    PlayerController::SetPlayer(rocket);
    // A radius of 10 gives 45 metres, a radius of 5 is raised from 22.5 to 30, and a radius of 20
    // is cut from 90 to 80.
    worldCamera().distance = std::clamp(rocket->radius * launchView, nearestLaunchView, farthestLaunchView);
    gameCamerasManager->FixCameraRotation();
    MapFocusManager::main->SetFocusTarget(rocket);
    // Only started here: the message itself waits until the terrain has loaded.
    if (!movedHere.empty()) Start(TellWhoMoved(movedHere, rocket->GetCustomOrDisplayName()));
    return true;
}
