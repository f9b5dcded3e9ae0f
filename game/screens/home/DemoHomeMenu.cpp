/*
 * Runs the home screen of the terrain demonstration: a menu in front of a live view from the Moon.
 * BuildDemoHome creates the objects and fills in the references that OnStart and OnFrame use
 * without checking, so it has to finish before either runs. OnStart fixes the time of day and sets
 * up camera and environment; OnFrame then renews the view from the same viewpoint.
 */
#include "game/screens/home/DemoHomeMenu.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/screens/home/DemoView.h"
#include "game/screens/home/StorePage.h"
#include "game/screens/home/TitleFrame.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/TeleportTarget.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/DevToggles.h"
#include "game/tools/settings/DevelopmentMode.h"
#include "game/tools/settings/menu/SettingsMenu.h"
#include "game/tools/ui/Shelf.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(DemoHomeMenu)

namespace {
constexpr double viewDistance = 1, earthLooksLarger = 12;
// Degrees and hours: 16.65 is 16:39 at the viewpoint. DemoView::From counts degrees downwards, so
// upwards is passed to it with a minus.
constexpr double heading = 118, upwards = 15, hour = 16.65;  // the sun shines from the right

// A plain before crater walls, over which the Earth stands
TeleportTarget Viewpoint() {
    return {.planet = &Planetarium::main->GetPlanet("Moon"), .latitude = 60, .longitude = 48, .surfaceHeight = 6};
}
}

void DemoHomeMenu::OnStart() {
    ScreenManager::main->Initialize(*mainScreen);
    GameCamera& camera = *cameras->worldCamera;
    camera.Initialize(*screenInputs, viewDistance, viewDistance, viewDistance, {});
    // The order matters: the time is derived from the wanted hour, the planets are moved to that
    // time, and only then is the viewpoint's location taken. This class doesn't advance the clock
    // afterwards, so the light stays as chosen.
    clock.worldTime = DemoView::TimeOfHour(*Viewpoint().planet, Viewpoint().SurfaceDirection(), hour);
    Planetarium::main->UpdatePlanetLocations(clock.worldTime);
    DemoView::From(camera, Viewpoint().GetLocation(clock.worldTime, 0), heading, -upwards);
    worldEnvironment->CreateEnvironment(*camera.cam, *cameras->scaledWorldCamera);
    worldEnvironment->Enlarge("Earth", earthLooksLarger);
    MusicPlayer::PlayMusicPlaylist("homeReturn");
}

void DemoHomeMenu::OnFrame() {
    // Its ground may only have come now.
    DemoView::From(*cameras->worldCamera, Viewpoint().GetLocation(clock.worldTime, 0), heading, -upwards);
    cameras->worldCamera->PositionCamera(false);
    // Comes after the camera has been placed, since the environment is updated from its transform.
    worldEnvironment->UpdateEnvironment(cameras->worldCamera->cam->transform());
}

void DemoHomeMenu::Play() {
    SceneLoader::main->LoadScene(SceneType::TerrainDemo, {.loadingText = "Loading scene...."});
}

void DemoHomeMenu::SwitchDevelopmentMode() {
    DevelopmentMode::isOn() = !DevelopmentMode::isOn();
    // Reads the mode after the switch above, so the frame statistics show exactly while
    // development mode is on.
    DevToggles::frameStatistics.SetValue(DevelopmentMode::isOn());
}

namespace {
void AddMenu(RectTransform& canvas, DemoHomeMenu& home) {
    MenuScreen& screen = Make::Screen(canvas, "Home");
    screen.pauseWhileOpen = false;
    // BuildDemoHome hands this screen to the inputs as their owner, and OnStart gives it to the
    // ScreenManager.
    home.mainScreen = screen;
    Shelf& shelf = Shelf::New(TitleFrame::AddTo(screen));
    UIButton& play = shelf.Add("play", "Play", Make::Main);
    play.onClick.Add(&home, &DemoHomeMenu::Play);
    screen.SelectButton(play.object());
    UIButton& wishlist = shelf.Add("link", "Wishlist game");
    // Without an address for the store page the button stays visible but can't be pressed.
    wishlist.SetEnabled(!StorePage::Address().empty());
    wishlist.onClick.Add([] { StorePage::Open(); });
    shelf.Add("settings", "Settings").onClick.Add([] { SettingsMenu::main->Open(); });
    shelf.Add("developer", "Development mode").onClick.Add(&home, &DemoHomeMenu::SwitchDevelopmentMode);
}

void BuildDemoHome(Scene& scene) {
    scene.Add("View").Add<WorldView>();
    DemoHomeMenu& home = scene.Add("Home").Add<DemoHomeMenu>();
    home.cameras = WorldCameras::AddTo(scene);
    home.worldEnvironment = scene.Add("Environment").Add<WorldEnvironment>();
    // Must come before the inputs are given their owner, because mainScreen is set in there.
    AddMenu(Canvas::New(scene).rect(), home);
    home.screenInputs = scene.Add("Inputs").Add<ScreenInputs>();
    home.screenInputs->owner = home.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();
}

// Only registers the builder at program start; the scene itself is built when the loader is asked
// for this type.
AT_START { SceneLoader::Register(SceneType::TerrainDemoHome, BuildDemoHome); };
}
