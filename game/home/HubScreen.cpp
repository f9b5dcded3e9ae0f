/*
 * Builds and runs the hub, a view of the launch site from a turning camera with a menu over it.
 * BuildHub puts the scene together and fills in the camera, main screen and inputs of the one
 * HubScreen. Once the scene starts, OnStart opens that main screen and begins the music, and
 * OnFrame turns the camera. The buttons lead on to the build scene, the flight, the settings or
 * back home.
 */
#include "game/home/HubScreen.h"

#include "engine/canvas/Canvas.h"
#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/effects/BloomColorGrading.h"
#include "engine/scene/Scene.h"
#include "game/audio/MusicPlayer.h"
#include "game/core/scene/CameraDiagonalFov.h"
#include "game/core/scene/SceneState.h"
#include "game/environment/light/Daylight.h"
#include "game/environment/site/LaunchSite.h"
#include "game/home/ShowcaseRocket.h"
#include "game/localisation/Loc.h"
#include "game/saves/WorldSession.h"
#include "game/scenes/SceneLoader.h"
#include "game/settings/menu/SettingsMenu.h"
#include "game/ui/Shelf.h"
#include "game/ui/screens/ScreenInputs.h"
#include "game/ui/screens/ScreenManager.h"

COMPONENT(HubScreen)

HubScreen::HubScreen() {
    // A newly made hub takes the place of any earlier one in both of these.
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
    UIButton& resume = shelf.Add("flight", Loc::Resume_Flight);
    // Read once, while the menu is built: if the state of the world gains players later, this
    // button doesn't notice.
    resume.SetEnabled(WorldSession::main->state.hasPlayers);
    resume.onClick.Add([] { SceneLoader::main->LoadGameScene(); });
    // With a flight to go back to, resuming is selected first; in a world without players that
    // button is off, so building is selected instead.
    screen.SelectButton((resume.ButtonEnabled() ? resume : build).object());
    shelf.Add("settings", Loc::Settings).onClick.Add([] { SettingsMenu::main->Open(); });
    shelf.Add("exit", Loc::Exit).onClick.Add(&HubScreen::Exit);
}

void HubScreen::OnStart() {
    // Relies on AddMenu having set mainScreen and on BuildHub having added a ScreenManager;
    // neither is checked here.
    ScreenManager::main->Initialize(*mainScreen);
    MusicPlayer::PlayMusicPlaylist("building");
}

void HubScreen::OnFrame() {
    Transform& view = cam->transform();
    // The turn stands on the left, so it goes about the world's upright axis and the camera keeps
    // its tilt. On the right it would go about the camera's own tilted axis, and the horizon would
    // begin to lean. The frame step keeps the speed the same at any frame rate.
    view.SetRotation(AngleAxis(horizontalRotationSpeed * Clock::frameStep, Double3::up) * view.rotation());
}

void HubScreen::Exit() { SceneLoader::main->LoadScene(SceneType::Home, {.alternativeMusic = true}); }

namespace {
// It begins with a rocket on its pad, the hall behind it, and turns past all of the site.
void AddCamera(Scene& scene, HubScreen& hub) {
    SceneObject& camera = scene.Add("Camera");
    // Chosen together with the place of the rocket in BuildHub, {640, 8, -165}: that is 95 and 70
    // units off along the ground, so about 118 away, and 34 lower. Move one and the opening
    // picture changes.
    camera.transform.SetPose({735, 42, -235}, FromEuler({4, 297, 0}));
    // OnFrame uses this camera without a check, so it has to be set before the first frame.
    hub.cam = camera.Add<Camera>([](Camera& made) { made.farPlane = 20000; });
    camera.Add<CameraDiagonalFov>();
    camera.Add<BloomColorGrading>([](BloomColorGrading& film) {
        film.bloomThreshold = 2.2f;
        film.bloomIntensity = 0.3f;
    });
}

void BuildHub(Scene& scene) {
    HubScreen& hub = scene.Add("Hub").Add<HubScreen>();
    AddCamera(scene, hub);
    ShowcaseRocket::StandOn(LaunchSite::AddToHub(scene), {640, 8, -165});
    Daylight::AddTo(scene).Set(Daylight::Outdoors, 90, 26);
    // Comes before the inputs, whose owner is the main screen made here.
    hub.AddMenu(Canvas::New(scene).rect());
    hub.screenInputs = scene.Add("Inputs").Add<ScreenInputs>();
    hub.screenInputs->owner = hub.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();
}

// The comma runs the registration while static objects are being initialised; the bool is only
// there to give that call a place.
const bool known = (SceneLoader::Register(SceneType::Hub, BuildHub), true);
}
