/*
 * Runs the space centre: a camera that slowly turns over the launch site, and a menu that leads on
 * to building, flying or the title. BuildHub makes the scene and calls AddMenu, which has to come
 * before OnStart because it sets mainScreen and the resume button. OnStart then starts
 * LookWhoFlies, which waits for the world to be read and corrects that button. Exit leaves for the
 * title, after a question if something is unsaved.
 */
#include "game/screens/home/HubScreen.h"

#include "engine/canvas/Canvas.h"
#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/screens/home/ShowcaseRocket.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/OpeningSaves.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/SaveAlarm.h"
#include "game/ships/saves/WorldSession.h"
#include "game/space/environment/light/Daylight.h"
#include "game/space/environment/site/LaunchSite.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/core/scene/CameraDiagonalFov.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/menu/SettingsMenu.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/Shelf.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(HubScreen)

HubScreen::HubScreen() {
    main = this;
    SceneState::hubScreen = this;
}

void HubScreen::AddMenu(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Hub");
    screen.pauseWhileOpen = false;
    mainScreen = screen;
    Shelf& shelf = Shelf::New(Make::SafeFrame(Make::Content(screen)));
    UIButton& build = shelf.Add("build-bay", Loc::Build_New_Rocket, Make::Main);
    build.onClick.Add([] { SceneLoader::main->LoadBuildScene(true); });
    resume = shelf.Add("flight", Loc::Resume_Flight);
    // A first answer, before the saved flight has been looked at; LookWhoFlies sets it again.
    resume->SetEnabled(OpeningSaves::IsFlightLeft());
    resume->onClick.Add([] { OpeningSaves::GoToFlight(); });
    // Resuming is preselected if there is a flight to resume, otherwise building a new rocket, so
    // the selection never starts on a disabled button.
    screen.SelectButton((resume->ButtonEnabled() ? *resume : build).object());
    shelf.Add("settings", Loc::Settings).onClick.Add([] { SettingsMenu::main->Open(); });
    shelf.Add("exit", Loc::Exit).onClick.Add(&HubScreen::Exit);
}

void HubScreen::OnStart() {
    ScreenManager::main->Initialize(*mainScreen);
    MusicPlayer::PlayMusicPlaylist("building");
    // Reading the world may take several frames. As a task it lets the menu appear and work
    // meanwhile.
    Start(LookWhoFlies());
}

// The flight itself knows best: what is written beside it may be damaged.
Task<> HubScreen::LookWhoFlies() {
    PersistentSaves& saves = *PersistentSaves::main;  // stays as long as we do
    while (!saves.IsWorldRead()) co_await NextFrame();
    const auto flight = saves.TryLoadWorldPersistent(false);
    // Without a flight the player is told why, and both the button and hasPlayers stay as they
    // were.
    if (!flight) co_return TextPopupMenu::ShowText(PersistentSaves::WhyNoFlight());
    saves.TellOfBrokenFlight();
    // Taken from the loaded flight itself, and before the button is set anew.
    WorldSession::main->state.hasPlayers = flight->HasPlayers();
    resume->SetEnabled(OpeningSaves::IsFlightLeft());
}

void HubScreen::OnFrame() {
    Transform& view = cam->transform();
    // Multiplied on the left, the turn is about the world's vertical, so the camera keeps its 4
    // degrees of downward tilt. At -2 degrees a second it comes round in 180 seconds.
    view.SetRotation(AngleAxis(horizontalRotationSpeed * Clock::frameStep, Double3::up) * view.rotation());
}

// A flight that isn't on the disk would be gone.
void HubScreen::Exit() {
    // Leaving is kept in one function because it happens either at once or later, when SaveAlarm's
    // question has been answered.
    const auto leave = [] { SceneLoader::main->LoadScene(SceneType::Home, {.alternativeMusic = true}); };
    if (!SaveAlarm::AskIfUnsaved(leave)) leave();
}

namespace {
// It begins with a rocket on its pad, the hall behind it, and turns past all of the site.
void AddCamera(Scene& scene, HubScreen& hub) {
    SceneObject& camera = scene.Add("Camera");
    camera.transform.SetPose({735, 42, -235}, FromEuler({4, 297, 0}));
    hub.cam = camera.Add<Camera>([](Camera& made) { made.farPlane = 20000; });
    camera.Add<CameraDiagonalFov>();
    camera.Add<BloomColorGrading>([](BloomColorGrading& film) {
        film.bloomThreshold = 2.2f;
        film.bloomIntensity = 0.3f;
    });
}

void BuildHub(Scene& scene) {
    HubScreen& hub = scene.Add("Hub").Add<HubScreen>();
    // Sets hub.cam, which OnFrame uses without a check.
    AddCamera(scene, hub);
    ShowcaseRocket::StandOn(LaunchSite::AddToHub(scene), {640, 8, -165});
    Daylight::AddTo(scene).Set(Daylight::Outdoors, 90, 26);
    RectTransform& canvas = Canvas::New(scene).rect();
    hub.AddMenu(canvas);
    MsgDrawer::AddTo(canvas, {Corner::top, {0, MsgDrawer::belowTop}, {0, 0}},
                     {Corner::top, {0, MsgDrawer::belowTopUpright}, {0, 0}});
    hub.screenInputs = scene.Add("Inputs").Add<ScreenInputs>();
    // AddMenu has set mainScreen by now; before it there would be no owner to give.
    hub.screenInputs->owner = hub.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();
}

AT_START { SceneLoader::Register(SceneType::Hub, BuildHub); };
}
